import * as v from "valibot";
import { kioskMethods, punchDirections } from "./shared-lists";
import { code, id, instant, nullableId, nullableInstant, nullableText, record, whole } from "./values";

export const punchSources = ["device", "mobile", "kiosk", "qr", "manual", "correction"] as const;
/** The road that a device's punch took. */
export const punchChannels = ["adms", "agent", "file"] as const;
export const consentKinds = ["location", "selfie"] as const;

/** What the server found odd about a punch. */
export const punchIntegrityFlags = [
  "device_clock_skew",
  "clock_changed",
  "clock_unverified",
  "no_time_anchor",
  "future_time",
  "late_sync",
  "mock_location",
  "outside_geofence",
  "low_accuracy",
  "no_location",
  "no_selfie",
  "device_not_allowed",
] as const;

export const Punch = record({
  id,
  employeeId: id,
  punchedAt: instant, // the time that it counts at
  deviceTime: nullableInstant, // by the device's own clock
  receivedAt: instant,
  source: code(punchSources),
  channel: v.nullable(code(punchChannels)),
  direction: v.nullable(code(punchDirections)),
  attendanceDeviceId: nullableId,
  stationId: nullableId,
  locationId: nullableId,
  kioskMethod: v.nullable(code(kioskMethods)),
  flags: v.array(code(punchIntegrityFlags)),
  distanceM: v.nullable(whole), // from the work location
  latitude: v.optional(nullableText),
  longitude: v.optional(nullableText),
  accuracyM: v.optional(v.nullable(whole)),
  selfieFileId: v.optional(nullableId),
  voidsPunchId: nullableId,
  voided: v.boolean(),
  correctionId: nullableId, // the correction that made it
  branchId: nullableId,
  departmentId: nullableId,
});
export type Punch = v.InferOutput<typeof Punch>;

const consent = v.nullable(record({ accepted: v.boolean(), textVersion: v.string(), at: instant }));
/** What the user said to being located and photographed; null: not asked yet. */
export const PunchConsents = record({ location: consent, selfie: consent });
export type PunchConsents = v.InferOutput<typeof PunchConsents>;
