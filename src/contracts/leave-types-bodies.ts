import * as v from "valibot";
import { boolean, changeOf, decimalInput, decimalWhere, flag, listFrom, nameChange, wholeFrom } from "./body";
import { countBases, leaveUnits } from "./leave-types";
import { genders, leaveApprovalStepKinds } from "./shared-lists";
import { day, matching, oneOf, record, wrong } from "./values";

const days = decimalWhere((text) => Number(text) > 0, "INVALID_VALUE", /^\d{1,6}(\.\d{1,4})?$/);

const entitlement = v.variant(
  "kind",
  [
    record({ kind: v.literal("accrual_annual") }),
    record({ kind: v.literal("yearly_allowance"), days }),
    record({
      kind: v.literal("per_event"),
      days: v.array(days, wrong("INVALID_VALUE")),
      maxOccurrences: v.nullable(wholeFrom(1, Infinity)),
    }),
    record({
      kind: v.literal("from_type"),
      leaveTypeCode: v.pipe(v.string(wrong("INVALID_VALUE")), v.minLength(1, "INVALID_VALUE")),
    }),
    record({ kind: v.literal("unlimited"), maxDaysPerYear: v.nullable(days) }),
    record({ kind: v.literal("credit_only") }),
  ],
  wrong("INVALID_VALUE"),
);

const payTiers = v.pipe(
  listFrom(
    1,
    Infinity,
    record({ fromDay: wholeFrom(1, Infinity), rate: matching(/^(0(\.\d{1,4})?|1(\.0{1,4})?)$/, "INVALID_DECIMAL") }),
  ),
  v.check((tiers) => {
    const days = tiers.map(({ fromDay }) => fromDay);
    return days.every((day, index) => day > (days[index - 1] ?? 0)) && (days[0] ?? 1) === 1;
  }, "INVALID_VALUE"),
);

const leaveType = {
  ...nameChange,
  unit: oneOf(leaveUnits),
  countBasis: v.optional(oneOf(countBases)),
  entitlement,
  payTiers,
  approvalSteps: v.pipe(
    v.array(oneOf(leaveApprovalStepKinds), wrong("INVALID_VALUE")),
    v.check((steps) => ["manager", "hr", "manager,hr"].includes(steps.join()), "INVALID_VALUE"),
  ),
  eligibleGender: v.optional(oneOf(genders)),
  requiresAttachmentAfterDays: v.nullish(wholeFrom(0, 366)),
  maxHoursPerMonth: v.nullish(decimalInput),
  active: v.optional(boolean),
};

export const CreateLeaveType = record({ code: matching(/^custom_[a-z0-9_]{1,40}$/), ...leaveType });
export type CreateLeaveType = v.InferInput<typeof CreateLeaveType>;
export const ChangeLeaveType = changeOf(leaveType);
export type ChangeLeaveType = v.InferInput<typeof ChangeLeaveType>;

export const LeaveTypeListQuery = record({ includeArchived: v.optional(flag) });
export type LeaveTypeListQuery = v.InferInput<typeof LeaveTypeListQuery>;

export const ChangeLeaveSettings = changeOf({
  leaveTrackingStartsOn: day,
  teamAbsenceWarnPercent: wholeFrom(1, 100),
  leaveTypeVisibleToColleaguesDefault: boolean,
});
export type ChangeLeaveSettings = v.InferInput<typeof ChangeLeaveSettings>;
