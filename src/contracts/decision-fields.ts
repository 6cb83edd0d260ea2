import * as v from "valibot";
import { boolean, decimalFromZero, decimalWhere, listFrom, PositiveMoney, positiveDecimal, trimmed } from "./body";
import { salaryBases } from "./letters";
import { disbursementMethods } from "./shared-lists";
import { day, id, month, oneOf, record } from "./values";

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
export const OvertimeDecisionFields = record({ approvedQuantity: v.optional(decimalFromZero) });
export type OvertimeDecisionFields = v.InferInput<typeof OvertimeDecisionFields>;

export const noticeWaiver = { noticeWaived: v.optional(boolean), noticeWaiverReason: v.optional(trimmed(500)) };
/** For a resignation. */
export const LastWorkingDayInput = record({ lastWorkingDay: day, ...noticeWaiver });
export type LastWorkingDayInput = v.InferInput<typeof LastWorkingDayInput>;

export const disciplineDays = decimalWhere((text) => Number(text) > 0 && Number(text) <= 30, "INVALID_VALUE");
const value = { valueDays: v.optional(disciplineDays), valueAmount: v.optional(PositiveMoney) };

/** How hard a penalty is. */
export const penaltyValue = {
  ...value,
  executionPlan: v.optional(
    listFrom(0, 12, record({ month, days: v.optional(disciplineDays), amount: v.optional(positiveDecimal) })),
  ),
  deferralUntil: v.optional(day),
};

export const PenaltyDecision = record({ penaltyId: id, ...penaltyValue });
export type PenaltyDecision = v.InferInput<typeof PenaltyDecision>;

export const appealOutcomes = ["upheld", "modified", "overturned"] as const;
export const AppealDecision = record({
  outcome: oneOf(appealOutcomes),
  penaltyId: v.optional(id),
  ...value,
});
export type AppealDecision = v.InferInput<typeof AppealDecision>;
