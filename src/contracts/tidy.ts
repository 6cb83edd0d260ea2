import * as v from "valibot";
import { code, id, listOf, nullableInstant, nullableText, record, stored, whole } from "./values";

/** What the server looks for in files and records; `tidy-rules.ts` says who is shown what. */
export const tidyRuleKeys = [
  "employee.requiredDocumentMissing",
  "employee.documentExpired",
  "employee.documentExpiringSoon",
  "employee.contractMissing",
  "employee.contractUnsigned",
  "employee.probationReviewOverdue",
  "employee.insuranceUndecided",
  "employee.payProfileMissing",
  "employee.paymentAccountPending",
  "employee.requiredCustomFieldMissing",
  "employee.custodyUnacknowledged",
  "employee.attendanceMissingPunch",
  "employee.attendanceCorrectionPending",
  "employee.overtimePending",
  "employee.suspiciousPunch",
  "employee.rosterMissing",
  "employee.shiftSwapPending",
  "employee.repeatedLateness",
  "employee.repeatedAbsence",
  "employee.devicePinMissing",
  "employee.leaveOpeningBalanceMissing",
  "employee.leaveBirthDateMissing",
  "employee.leaveBalanceNegative",
  "employee.leaveCarriedExpiringSoon",
  "employee.leaveAttachmentMissing",
  "request.overdueApprovals",
  "request.queueEmpty",
  "request.stepUnassigned",
  "employee.missionReturnUnconfirmed",
  "employee.letterRenderFailed",
  "user.noWorkingSignIn",
  "employee.disciplineAwaitingAcknowledgement",
  "employee.investigationOverdue",
  "employee.disciplineRenderFailed",
  "employee.leaverClearanceOpen",
  "vacancy.hiringManagerLeft",
  "jobOffer.acceptedNotConverted",
  "vacancy.publicCapReached",
] as const;
export type TidyRuleKey = (typeof tidyRuleKeys)[number];
export const tidySeverities = ["warning", "info"] as const;

export const TidyItem = record({
  ruleKey: code(tidyRuleKeys),
  employeeId: id,
  entityType: v.string(),
  entityId: v.string(),
  fingerprint: v.string(), // changes when something about the item changes, which brings a dismissed one back
  params: v.record(v.string(), v.nullable(v.union([v.string(), v.number()]))),
  severity: code(tidySeverities),
  dismissed: v.boolean(),
  dismissal: v.nullable(record({ id, version: whole })),
});
export type TidyItem = v.InferOutput<typeof TidyItem>;
export const TidyItemList = listOf(TidyItem);

export const TidyDismissal = record({
  ...stored,
  ruleKey: code(tidyRuleKeys),
  employeeId: id,
  fingerprint: v.string(),
  reasonCode: nullableText,
  reason: nullableText,
  restoredAt: nullableInstant,
});
export type TidyDismissal = v.InferOutput<typeof TidyDismissal>;
