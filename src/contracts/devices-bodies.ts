import * as v from "valibot";
import { boolean, changeOf, flag, listFrom, optionalText, pageQuery, rawText, trimmed, wholeFrom } from "./body";
import { deviceConnections, deviceReaches, deviceStatuses } from "./devices";
import { day, id, matching, oneOf, record, wrong } from "./values";

const device = {
  serialNumber: v.pipe(
    v.string(wrong("INVALID_FORMAT")),
    v.trim(),
    v.toUpperCase(),
    v.regex(/^[A-Z0-9]{6,32}$/, "INVALID_FORMAT"),
  ),
  nameAr: trimmed(200),
  nameEn: optionalText(200),
  branchId: id,
  locationId: v.nullish(id),
  connection: oneOf(deviceConnections),
  deviceAgentId: v.nullish(id),
  networkHost: optionalText(253),
  networkPort: v.nullish(wholeFrom(1, 65_535)),
  commKey: v.nullish(rawText(64)),
  timezone: v.nullish(rawText(64)),
  openTo: v.optional(oneOf(deviceReaches)),
  acceptFrom: v.optional(day),
  syncClock: v.optional(boolean),
  allowedIpCidrs: v.nullish(listFrom(0, 50, matching(/^[\da-f.:]+\/\d{1,3}$/i))),
};

export const AttendanceDeviceBody = record(device);
export type AttendanceDeviceBody = v.InferInput<typeof AttendanceDeviceBody>;
export const ChangeAttendanceDevice = changeOf(device);
export type ChangeAttendanceDevice = v.InferInput<typeof ChangeAttendanceDevice>;

export const AttendanceDeviceListQuery = record({
  ...pageQuery,
  branchId: v.optional(id),
  locationId: v.optional(id),
  status: v.optional(oneOf(deviceStatuses)),
  connection: v.optional(oneOf(deviceConnections)),
  includeArchived: v.optional(flag),
});
export type AttendanceDeviceListQuery = v.InferInput<typeof AttendanceDeviceListQuery>;

export const DeviceAgentBody = record({ nameAr: trimmed(200), nameEn: optionalText(200), branchId: v.nullish(id) });
export type DeviceAgentBody = v.InferInput<typeof DeviceAgentBody>;

export const PunchImportBody = record({ fileId: id });
export type PunchImportBody = v.InferInput<typeof PunchImportBody>;
