import * as v from "valibot";
import { currency, dated, id, nullableId, record } from "./values";

/** A pay component that is computed for one employee instead of fixed. */
export const PayFormula = record({
  ...dated,
  employeeId: id,
  payComponentId: id,
  formula: v.string(),
  currency,
  createdBy: nullableId,
});
export type PayFormula = v.InferOutput<typeof PayFormula>;
