import * as v from "valibot";
import {
  lateModes,
  missingPunchAtCloseRules,
  overtimeApprovalModes,
  overtimeRoundingSteps,
} from "./attendance-policies";
import { boolean, pageQuery, reasonFields, wholeFrom } from "./body";
import { day, id, oneOf, record, timeOfDay, wrong } from "./values";

export const AttendancePolicyBody = record({
  validFrom: day,
  branchId: v.nullish(id),
  graceLateMinutes: v.optional(wholeFrom(0, 60)),
  graceEarlyMinutes: v.optional(wholeFrom(0, 60)),
  lateMode: v.optional(oneOf(lateModes)),
  countEarlyArrival: v.optional(boolean),
  overtimeMinMinutes: v.optional(wholeFrom(0, 120)),
  overtimeRoundingMinutes: v.optional(v.picklist(overtimeRoundingSteps, wrong("INVALID_VALUE"))),
  overtimeApproval: v.optional(oneOf(overtimeApprovalModes)),
  missingPunchAtClose: v.optional(oneOf(missingPunchAtCloseRules)),
  missionOvertime: v.optional(boolean),
  nightStart: v.optional(timeOfDay),
  nightEnd: v.optional(timeOfDay),
  minRestBetweenShiftsMinutes: v.nullish(wholeFrom(0, 1440)),
  ...reasonFields,
});
export type AttendancePolicyBody = v.InferInput<typeof AttendancePolicyBody>;

export const AttendancePolicyListQuery = record({ ...pageQuery, branchId: v.optional(id) });
export type AttendancePolicyListQuery = v.InferInput<typeof AttendancePolicyListQuery>;
