import * as v from "valibot";
import { devicePinPattern } from "./device-pins";
import { day, id, matching, record } from "./values";

export const DevicePinBody = record({
  employeeId: id,
  attendanceDeviceId: v.nullish(id),
  pin: matching(devicePinPattern),
  effectiveFrom: day,
});
export type DevicePinBody = v.InferInput<typeof DevicePinBody>;

export const EndDevicePin = record({ validTo: day });
export type EndDevicePin = v.InferInput<typeof EndDevicePin>;
