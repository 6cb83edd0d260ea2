import * as v from "valibot";
import { kioskMethods, punchDirections } from "./shared-lists";
import { id, instant, matching, oneOf, record, wrong } from "./values";

// Screens check a punch before they queue it: one that the server would refuse must not wait there.

const text = (longest: number) =>
  v.pipe(v.string(wrong("INVALID_VALUE")), v.minLength(1, "INVALID_VALUE"), v.maxLength(longest, "INVALID_VALUE"));
const measure = v.pipe(v.number(wrong("INVALID_VALUE")), v.minValue(0, "TOO_SMALL"));
const boolean = v.boolean(wrong("INVALID_VALUE"));
const coordinate = matching(/^-?\d{1,3}(\.\d{1,8})?$/, "INVALID_DECIMAL");

const reading = {
  deviceTime: instant, // the wall clock, which the user may have changed
  elapsedMs: v.nullable(measure), // since the phone was started, which the user cannot change
  bootId: v.nullable(text(100)), // that start
};

/** What the device knows of the time. The anchor is its reading when it last learnt the server's time. */
export const ClockReading = record({ ...reading, anchor: v.nullable(record({ serverTime: instant, ...reading })) });
export type ClockReading = v.InferInput<typeof ClockReading>;

const punch = {
  id, // made by the client: the server knows a punch that comes twice by it
  direction: v.nullable(oneOf(punchDirections)),
  clock: ClockReading,
  client: record({ platform: oneOf(["pwa", "apk"]), appVersion: text(40) }),
};

export const PunchBody = record({
  ...punch,
  geo: v.nullable(record({ lat: coordinate, lng: coordinate, accuracyM: measure })),
  geoUnavailable: v.nullable(oneOf(["denied", "no_consent", "timeout", "unsupported"])),
  mockLocation: v.nullable(boolean),
  // The scanned code of a station.
  qr: v.nullable(record({ stationId: id, slot: matching(/^\d{1,15}$/), mac: text(64) })),
  selfiePending: boolean, // it follows by itself
});
export type PunchBody = v.InferInput<typeof PunchBody>;

/** A punch at a kiosk. */
export const StationPunchBody = record({ ...punch, employeeId: id, kioskMethod: oneOf(kioskMethods) });
export type StationPunchBody = v.InferInput<typeof StationPunchBody>;
