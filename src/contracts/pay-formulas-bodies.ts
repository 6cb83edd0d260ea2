import * as v from "valibot";
import { reasonFields, trimmed } from "./body";
import { currency, day, id, record } from "./values";

export const CreatePayFormula = record({
  payComponentId: id,
  formula: trimmed(2000),
  currency,
  validFrom: day,
  validTo: v.nullish(day),
  ...reasonFields,
});
export type CreatePayFormula = v.InferInput<typeof CreatePayFormula>;
