import * as v from "valibot";
import { genders, leaveApprovalStepKinds } from "./shared-lists";
import { code, decimal, names, nullableDay, nullableInstant, record, stored, whole } from "./values";

export const leaveUnits = ["day", "hour"] as const;
export const countBases = ["working_days", "calendar_days", "as_pay_divisor"] as const;

/** Where the days of a leave come from. */
export const LeaveEntitlement = v.variant("kind", [
  record({ kind: v.literal("accrual_annual") }), // grows as the law says
  record({ kind: v.literal("yearly_allowance"), days: decimal }),
  // The first number is for the first occasion, the second for the second; the last one repeats.
  record({ kind: v.literal("per_event"), days: v.array(decimal), maxOccurrences: v.nullable(whole) }),
  record({ kind: v.literal("from_type"), leaveTypeCode: v.string() }), // uses up another type's balance
  record({ kind: v.literal("unlimited"), maxDaysPerYear: v.nullable(decimal) }),
  record({ kind: v.literal("credit_only") }), // days credited for work on days off
]);
export type LeaveEntitlement = v.InferOutput<typeof LeaveEntitlement>;

/** Whether the type keeps a balance that can be opened with. */
export const isAccruingEntitlement = ({ kind }: Pick<LeaveEntitlement, "kind">) =>
  kind === "accrual_annual" || kind === "yearly_allowance" || kind === "credit_only";

export const LeaveType = record({
  ...stored,
  code: v.string(),
  ...names,
  unit: code(leaveUnits),
  countBasis: v.nullable(code(countBases)),
  entitlement: LeaveEntitlement,
  payTiers: v.array(record({ fromDay: whole, rate: decimal })), // the share of pay from that day of the leave on
  approvalSteps: v.array(code(leaveApprovalStepKinds)),
  eligibleGender: v.nullable(code(genders)),
  requiresAttachmentAfterDays: v.nullable(whole), // null: never; 0: always
  maxHoursPerMonth: v.nullable(decimal),
  isSystem: v.boolean(),
  active: v.boolean(), // otherwise it takes no new requests
  archivedAt: nullableInstant,
});
export type LeaveType = v.InferOutput<typeof LeaveType>;

export const LeaveSettings = record({
  leaveTrackingStartsOn: nullableDay,
  leaveTrackingLocked: v.boolean(), // the start can no longer change
  teamAbsenceWarnPercent: whole,
  leaveTypeVisibleToColleaguesDefault: v.boolean(),
  version: whole,
});
export type LeaveSettings = v.InferOutput<typeof LeaveSettings>;
