import * as v from "valibot";
import { decimalInput, trimmed } from "./body";
import { salaryBases } from "./letters";
import { disbursementMethods } from "./shared-lists";
import { day, oneOf, record } from "./values";

// What some types of request want to know from those who approve them: the `fields` of the decision.

const text = v.optional(trimmed(20_000));
export const LetterDecisionFields = record({
  salaryBasis: v.optional(oneOf(salaryBases)),
  addressee: v.optional(trimmed(200)),
  bodyOverride: v.optional(record({ ar: text, en: text })),
});
export type LetterDecisionFields = v.InferInput<typeof LetterDecisionFields>;

export const AdvanceDisbursement = record({ disbursementMethod: oneOf(disbursementMethods), disbursedOn: day });
export type AdvanceDisbursement = v.InferInput<typeof AdvanceDisbursement>;

/** Less than was asked for. */
export const OvertimeDecisionFields = record({ approvedQuantity: v.optional(decimalInput) });
export type OvertimeDecisionFields = v.InferInput<typeof OvertimeDecisionFields>;
