import * as v from "valibot";
import { currency, day, id, instant, nullableDay, nullableId, nullableInstant, record } from "./values";

/** A pay component that is computed for one employee instead of fixed. */
export const PayFormula = record({
  id,
  employeeId: id,
  payComponentId: id,
  formula: v.string(),
  currency,
  validFrom: day,
  validTo: nullableDay,
  voidedAt: nullableInstant,
  createdAt: instant,
  createdBy: nullableId,
});
export type PayFormula = v.InferOutput<typeof PayFormula>;
