import * as v from "valibot";
import { code, id, names, nullableDay, record, stored } from "./values";

export const dependantRelations = ["spouse", "child", "parent", "other"] as const;

export const Dependant = record({
  ...stored,
  employeeId: id,
  relation: code(dependantRelations),
  ...names,
  birthDate: nullableDay,
  isWorking: v.nullable(v.boolean()),
});
export type Dependant = v.InferOutput<typeof Dependant>;
