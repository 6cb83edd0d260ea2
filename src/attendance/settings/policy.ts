/*
 * Picks the policy that holds on a day and converts policies between their stored form and the
 * text of the editor. Numbers go out as text through policyForm and come back through
 * bodyOfPolicy, with checkPolicy in between.
 */
import type { FormErrors } from "../../client/kit/use-form";
import type { AttendancePolicy, PolicyValues } from "../../contracts/attendance-policies";
import type { AttendancePolicyBody } from "../../contracts/attendance-policies-bodies";

/** A branch's own policy on a day, or with null the company's. Of several rows the latest to begin holds. */
export function policyInForce(rows: AttendancePolicy[], branchId: string | null, day: string) {
  // Days are ISO texts, so comparing them as text compares the dates, and both ends count.
  // Filtering makes a new array, so the sort leaves the caller's rows in their order.
  const [row] = rows
    .filter((each) => each.branchId === branchId && !each.voidedAt)
    .filter(({ validFrom, validTo }) => validFrom <= day && (validTo === null || validTo >= day))
    .sort((one, other) => other.validFrom.localeCompare(one.validFrom));
  // Times may come with seconds: 21:00:00 is cut to 21:00. Without a match the result is
  // undefined.
  return row && { ...row, nightStart: row.nightStart.slice(0, 5), nightEnd: row.nightEnd.slice(0, 5) };
}

/** Numbers as they are typed. */
export const policyForm = (policy: PolicyValues, validFrom: string) => ({
  validFrom,
  graceLateMinutes: String(policy.graceLateMinutes),
  graceEarlyMinutes: String(policy.graceEarlyMinutes),
  lateMode: policy.lateMode,
  countEarlyArrival: policy.countEarlyArrival,
  overtimeMinMinutes: String(policy.overtimeMinMinutes),
  overtimeRoundingMinutes: String(policy.overtimeRoundingMinutes),
  overtimeApproval: policy.overtimeApproval,
  missingPunchAtClose: policy.missingPunchAtClose,
  missionOvertime: policy.missionOvertime,
  nightStart: policy.nightStart,
  nightEnd: policy.nightEnd,
  minRestBetweenShiftsMinutes: String(policy.minRestBetweenShiftsMinutes ?? ""),
});
export type PolicyForm = ReturnType<typeof policyForm>;

export const checkPolicy = ({ validFrom, nightStart, nightEnd }: PolicyForm): FormErrors<PolicyForm> => ({
  validFrom: !validFrom && "attendance.form.required",
  nightStart: !nightStart && "attendance.form.required",
  nightEnd: !nightEnd && "attendance.form.required",
});

/**
 * The company's policy is sent without a branchId at all, not with null. An emptied grace becomes
 * 0, as Number("") is 0, while an empty rest between shifts becomes null, which is off; a typed
 * "0" stays 0.
 */
export const bodyOfPolicy = (form: PolicyForm, branchId: string | null): AttendancePolicyBody => ({
  ...form,
  ...(branchId && { branchId }),
  graceLateMinutes: Number(form.graceLateMinutes),
  graceEarlyMinutes: Number(form.graceEarlyMinutes),
  overtimeMinMinutes: Number(form.overtimeMinMinutes),
  overtimeRoundingMinutes: Number(form.overtimeRoundingMinutes) as AttendancePolicyBody["overtimeRoundingMinutes"],
  minRestBetweenShiftsMinutes: form.minRestBetweenShiftsMinutes ? Number(form.minRestBetweenShiftsMinutes) : null,
});
