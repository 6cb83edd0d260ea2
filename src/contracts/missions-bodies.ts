import * as v from "valibot";
import { employeeFilters, listFrom, pageQuery, trimmed } from "./body";
import { governorates, missionReportMaxLength, missionStatuses, missionTransports } from "./missions";
import { missionScopes } from "./shared-lists";
import { day, id, matching, oneOf, record, timeOfDay } from "./values";

/** The `data` of a mission's request. */
export const MissionInput = record({
  scope: oneOf(missionScopes),
  governorate: v.optional(oneOf(governorates)),
  country: v.optional(matching(/^[A-Z]{2}$/)),
  city: v.optional(trimmed(100)),
  purpose: trimmed(500),
  fromDate: day,
  toDate: day,
  fromTime: v.optional(timeOfDay),
  toTime: v.optional(timeOfDay),
  transport: v.optional(oneOf(missionTransports)),
  accommodation: v.optional(trimmed(200)),
  companionEmployeeIds: v.optional(listFrom(0, 10, id)),
});
export type MissionInput = v.InferInput<typeof MissionInput>;

export const MissionReturnInput = record({
  actualToDate: day,
  report: v.optional(trimmed(missionReportMaxLength)),
});
export type MissionReturnInput = v.InferInput<typeof MissionReturnInput>;

export const MissionListQuery = record({
  ...pageQuery,
  ...employeeFilters,
  status: v.optional(oneOf(missionStatuses)),
});
export type MissionListQuery = v.InferInput<typeof MissionListQuery>;
