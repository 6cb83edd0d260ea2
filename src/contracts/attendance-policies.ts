import * as v from "valibot";
import { code, dated, nullableId, record, whole } from "./values";

/** Once the grace is passed: only the minutes beyond it count as late, or all of them. */
export const lateModes = ["excess", "full"] as const;
export const overtimeApprovalModes = ["required", "auto"] as const;
/** How a day without its last punch counts when the month is closed. */
export const missingPunchAtCloseRules = ["scheduled", "absent", "half_absent"] as const;
/** In minutes. */
export const overtimeRoundingSteps = [1, 5, 10, 15, 30, 60] as const;

export const AttendancePolicy = record({
  ...dated,
  branchId: nullableId, // null: the whole company
  graceLateMinutes: whole,
  graceEarlyMinutes: whole,
  lateMode: code(lateModes),
  countEarlyArrival: v.boolean(), // as overtime
  overtimeMinMinutes: whole,
  overtimeRoundingMinutes: whole,
  overtimeApproval: code(overtimeApprovalModes),
  missingPunchAtClose: code(missingPunchAtCloseRules),
  missionOvertime: v.boolean(),
  nightStart: v.string(),
  nightEnd: v.string(),
  minRestBetweenShiftsMinutes: v.nullable(whole),
});
export type AttendancePolicy = v.InferOutput<typeof AttendancePolicy>;

/** What a policy decides, without whom and when it holds for. */
export type PolicyValues = Omit<
  AttendancePolicy,
  "id" | "branchId" | "validFrom" | "validTo" | "voidedAt" | "createdAt"
>;

/** What holds where nothing was decided. */
export const defaultPolicy: PolicyValues = {
  graceLateMinutes: 10,
  graceEarlyMinutes: 0,
  lateMode: "excess",
  countEarlyArrival: false,
  overtimeMinMinutes: 30,
  overtimeRoundingMinutes: 15,
  overtimeApproval: "required",
  missingPunchAtClose: "scheduled",
  missionOvertime: false,
  nightStart: "22:00",
  nightEnd: "06:00",
  minRestBetweenShiftsMinutes: null,
};
