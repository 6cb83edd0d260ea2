import * as v from "valibot";
import { code, day, id, instant, nullableId, nullableInstant, nullableText, record, stored, whole } from "./values";

export const admsDefaultPort = 4370;

/** The device pushes its logs, an agent on the company's network reads them, or somebody copies the files. */
export const deviceConnections = ["adms", "agent", "file"] as const;
/** Whose punches it takes: those of its branch's employees, or everybody's. */
export const deviceReaches = ["branch", "all"] as const;
export const deviceStatuses = ["pending", "online", "offline", "file"] as const;

/** A fingerprint device. */
export const AttendanceDevice = record({
  ...stored,
  serialNumber: v.string(),
  nameAr: v.string(),
  nameEn: nullableText,
  branchId: id,
  locationId: nullableId,
  connection: code(deviceConnections),
  deviceAgentId: nullableId, // the agent that reads it, at the next two
  networkHost: nullableText,
  networkPort: v.nullable(whole),
  hasCommKey: v.boolean(),
  hasPushKey: v.boolean(),
  timezone: nullableText,
  openTo: code(deviceReaches),
  acceptFrom: day, // earlier punches are kept but do not count
  syncClock: v.boolean(),
  allowedIpCidrs: v.nullable(v.array(v.string())),
  status: code(deviceStatuses),
  agentOffline: v.boolean(),
  clock: code(["ok", "skewed", "unknown"]),
  clockOffsetSeconds: v.nullable(whole), // ahead of the server
  secure: v.nullable(v.boolean()),
  lastContactAt: nullableInstant,
  lastLogAt: nullableInstant,
  // Why the server last refused what the device pushed.
  lastRejectionCode: v.nullable(code(["ip_not_allowed", "push_key_mismatch", "host_mismatch", "payload_invalid"])),
  lastRejectionAt: nullableInstant,
  reported: v.record(v.string(), v.unknown()), // by the device about itself
  unmatchedPinCount: whole, // PINs that belong to no employee
  archivedAt: nullableInstant,
});
export type AttendanceDevice = v.InferOutput<typeof AttendanceDevice>;

export const DeviceStatusCounts = record({
  online: whole,
  offline: whole,
  pending: whole,
  clockSkewed: whole,
  insecure: whole,
});
export type DeviceStatusCounts = v.InferOutput<typeof DeviceStatusCounts>;

/** Somebody enrolled on a device. */
export const DeviceUser = record({
  pin: v.string(),
  nameOnDevice: nullableText,
  isDeviceAdmin: v.nullable(v.boolean()),
  lastSeenAt: instant,
  employeeId: nullableId,
  unmatchedCount: whole, // punches under a PIN that belongs to no employee
  suggestedEmployeeId: nullableId,
});
export type DeviceUser = v.InferOutput<typeof DeviceUser>;

const agent = {
  ...stored,
  nameAr: v.string(),
  nameEn: nullableText,
  branchId: nullableId,
  tokenHint: v.string(),
  revokedAt: nullableInstant,
  status: code(["pending", "online", "offline"]),
  lastContactAt: nullableInstant,
  agentVersion: nullableText,
  archivedAt: nullableInstant,
};
/** A program on the company's network that reads devices. */
export const DeviceAgent = record(agent);
export type DeviceAgent = v.InferOutput<typeof DeviceAgent>;
/** The only time that the token is seen. */
export const DeviceAgentWithToken = record({ ...agent, token: v.string() });
export type DeviceAgentWithToken = v.InferOutput<typeof DeviceAgentWithToken>;

/** A log file copied from a device: read first, and written when the user says so. */
export const PunchImport = record({
  ...stored,
  attendanceDeviceId: id,
  fileId: id,
  format: code(["attlog_dat", "glog_txt"]),
  status: code(["previewed", "committed", "cancelled"]),
  summary: record({
    lines: whole,
    valid: whole,
    invalid: whole,
    existing: whole,
    new: whole,
    earliest: nullableText, // by the device's own clock
    latest: nullableText,
    unmatchedPins: whole,
    acceptFrom: v.optional(day),
    beforeAcceptFrom: v.optional(whole),
  }),
  committedAt: nullableInstant,
  deviceLogBatchId: nullableId,
});
export type PunchImport = v.InferOutput<typeof PunchImport>;
