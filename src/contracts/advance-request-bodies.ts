import * as v from "valibot";
import { positiveDecimal, trimmed } from "./body";
import { advancePurposes } from "./shared-lists";
import { currency, id, month, oneOf, record } from "./values";

/** The `data` of an advance's request. */
export const AdvanceRequestInput = record({
  amount: positiveDecimal,
  installmentAmount: positiveDecimal,
  currency,
  firstMonth: month, // of paying back
  purpose: v.optional(oneOf(advancePurposes), "salary"),
  missionId: v.optional(id),
  note: v.optional(trimmed(500)),
});
export type AdvanceRequestInput = v.InferInput<typeof AdvanceRequestInput>;
