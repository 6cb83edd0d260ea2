import * as v from "valibot";
import {
  bothNames,
  code,
  day,
  id,
  nullableDay,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

export const terminationReasons = [
  "resignation",
  "employer_termination",
  "dismissal",
  "contract_end",
  "probation_not_confirmed",
  "retirement",
  "death",
  "mutual_agreement",
] as const;
export type TerminationReason = (typeof terminationReasons)[number];
/** Those for which HR opens a case. The others come from a resignation or a penalty. */
export const employerTerminationTypes = [
  "employer_termination",
  "contract_end",
  "probation_not_confirmed",
  "retirement",
  "death",
  "mutual_agreement",
] as const;
export const terminationStatuses = [
  "pending_approval",
  "rejected",
  "withdrawn",
  "approved",
  "cleared",
  "settled",
  "closed",
  "cancelled",
] as const;
export const resignationReasons = [
  "better_offer",
  "relocation",
  "studies",
  "family",
  "career_change",
  "retirement",
  "other",
] as const;
export const clearanceItemStatuses = ["pending", "cleared", "waived"] as const;
export const settlementStates = ["waiting_clearance", "in_payroll", "settled", "not_applicable"] as const;

/** Whose notice holds. The company sets its days for each kind; `none` has none. */
export function noticePeriodKind(reason: TerminationReason) {
  if (reason === "resignation") return "resignation";
  return reason === "employer_termination" || reason === "retirement" ? "employer" : "none";
}

const clearanceItem = {
  code: v.string(),
  ...bothNames,
  status: code(clearanceItemStatuses),
};

export const ClearanceItem = record({
  id,
  ...clearanceItem,
  note: nullableText,
  decidedAt: nullableInstant,
  decidedBy: nullableId,
  workItemId: nullableId, // the task of whoever signs it
});
export type ClearanceItem = v.InferOutput<typeof ClearanceItem>;

/** The end of an employment, from its request to its last paper. */
export const Termination = record({
  ...stored,
  employeeId: id,
  reason: code(terminationReasons),
  requestId: nullableId,
  disciplinaryActionId: nullableId, // of a dismissal
  noticeDate: day,
  noticeDays: whole,
  noticeWaived: v.boolean(),
  noticeWaiverReason: nullableText,
  lastWorkingDay: day,
  leavingReasonCode: nullableText, // the leaver's own reason
  note: v.optional(nullableText),
  status: code(terminationStatuses),
  approvedAt: nullableInstant,
  employmentEndedAt: nullableInstant,
  clearedAt: nullableInstant,
  settledAt: nullableInstant,
  closedAt: nullableInstant,
  insuranceDeregisteredOn: nullableDay,
  insured: v.boolean(),
  cancelledAt: nullableInstant,
  cancelReasonCode: nullableText,
  clearance: v.array(ClearanceItem),
  openCustody: v.array(record({ id, itemNameAr: nullableText, itemNameEn: nullableText, status: v.string() })),
  settlement: code(settlementStates),
});
export type Termination = v.InferOutput<typeof Termination>;

/** What leavers see of their own case: null while there is none. */
export const MyExit = v.pipe(
  record({
    data: v.nullable(
      record({
        id,
        status: code(terminationStatuses),
        lastWorkingDay: day,
        clearance: v.array(record(clearanceItem)),
        openCustodyCount: whole,
        settlement: code(settlementStates),
      }),
    ),
  }),
  v.transform((answer) => answer.data),
);
export type MyExit = v.InferOutput<typeof MyExit>;
