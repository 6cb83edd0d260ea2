import * as v from "valibot";
import { day, id, instant, nullableDay, nullableId, nullableInstant, record } from "./values";

export const devicePinPattern = /^[0-9A-Za-z]{1,24}$/;

/** The number under which fingerprint devices know an employee. */
export const DevicePin = record({
  id,
  employeeId: id,
  attendanceDeviceId: nullableId, // null: on all devices
  pin: v.string(),
  validFrom: day,
  validTo: nullableDay, // the last day that it counts on; other dated rows end the day before theirs
  voidedAt: nullableInstant,
  createdAt: instant,
});
export type DevicePin = v.InferOutput<typeof DevicePin>;
