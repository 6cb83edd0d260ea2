import * as v from "valibot";
import { missionScopes } from "./shared-lists";
import { code, day, id, nullableDay, nullableId, nullableText, record, stored } from "./values";

export const missionOrigins = ["requested", "assigned"] as const;
export const missionStatuses = [
  "pending",
  "approved",
  "return_reported",
  "confirmed",
  "settled",
  "rejected",
  "cancelled",
] as const;
export const missionTransports = ["company_car", "public", "flight", "other"] as const;
export const governorates = [
  "damascus",
  "rural_damascus",
  "aleppo",
  "homs",
  "hama",
  "latakia",
  "tartus",
  "idlib",
  "deir_ez_zor",
  "raqqa",
  "hasakah",
  "daraa",
  "as_suwayda",
  "quneitra",
] as const;

/** Of what the employee tells after the return. */
export const missionReportMaxLength = 1000;

/** A trip for work. */
export const Mission = record({
  ...stored,
  requestId: id,
  employeeId: id,
  origin: code(missionOrigins), // assigned: HR's idea
  scope: code(missionScopes),
  governorate: v.nullable(code(governorates)),
  country: nullableText,
  city: nullableText,
  purpose: v.string(),
  fromDate: day,
  toDate: day,
  fromTime: nullableText,
  toTime: nullableText,
  transport: nullableText,
  accommodation: nullableText,
  companionEmployeeIds: v.array(id),
  status: code(missionStatuses),
  actualToDate: nullableDay,
  report: nullableText,
  attendanceMissionId: nullableId,
});
export type Mission = v.InferOutput<typeof Mission>;
