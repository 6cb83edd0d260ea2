import * as v from "valibot";
import { expect, test } from "vitest";
import { DevicePinBody } from "./device-pins-bodies";
import { AttendanceDeviceBody, ChangeAttendanceDevice } from "./devices-bodies";
import { failures } from "./failures";
import { PunchBody } from "./punch-body";
import { PunchBatchBody } from "./punches-bodies";
import { StationPairAnswer } from "./stations";
import { StationPairBody } from "./stations-bodies";

const id = "00000000-0000-0000-0000-000000000000";
const at = "2026-03-01T07:30:00.000Z";
const punch = {
  id,
  direction: null,
  clock: { deviceTime: at, elapsedMs: 12.5, bootId: "1", anchor: null },
  client: { platform: "apk", appVersion: "1.0" },
  geo: { lat: "33.51380000", lng: "-36.2765", accuracyM: 12 },
  geoUnavailable: null,
  mockLocation: null,
  qr: null,
  selfiePending: false,
};
const qr = { stationId: id, slot: "1".repeat(16), mac: "m" };
const pin = { employeeId: id, pin: "007", effectiveFrom: "2026-03-01" };

test.each([
  [PunchBody, punch, []],
  [PunchBody, { ...punch, geo: { ...punch.geo, lat: "33.513800001" } }, ["geo.lat INVALID_DECIMAL"]],
  [PunchBody, { ...punch, qr }, ["qr.slot INVALID_FORMAT"]],
  [PunchBody, { ...punch, mockLocation: undefined }, ["mockLocation REQUIRED"]],
  [PunchBatchBody, { punches: Array(50).fill(punch) }, []],
  [PunchBatchBody, { punches: Array(51).fill(punch) }, ["punches TOO_BIG"]],
  [PunchBatchBody, { punches: [] }, ["punches TOO_SMALL"]],
  [ChangeAttendanceDevice, { serialNumber: "abc12" }, ["serialNumber INVALID_FORMAT"]],
  [
    ChangeAttendanceDevice,
    { allowedIpCidrs: ["10.0.0.0/8", "fe80::/10", "10.0.0.1"] },
    ["allowedIpCidrs.2 INVALID_FORMAT"],
  ],
  [DevicePinBody, pin, []],
  [DevicePinBody, { ...pin, pin: "1-2" }, ["pin INVALID_FORMAT"]],
  [DevicePinBody, { ...pin, pin: "1".repeat(25) }, ["pin INVALID_FORMAT"]],
  [StationPairBody, { pairingCode: " ABCDEFG " }, ["pairingCode INVALID_VALUE"]],
])("%#: a body is refused at the right field", (schema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});

test("a serial number is taken as the device shows it", () => {
  const device = { serialNumber: " abc123 ", nameAr: "المدخل", branchId: id, connection: "file" };
  expect(v.parse(AttendanceDeviceBody, device).serialNumber).toBe("ABC123");
});

test("a kiosk is paired only with what it cannot work without", () => {
  const answer = { token: "t", stationId: id, kind: "kiosk", tenantId: id, nameAr: "المدخل", qrSecret: "" };
  expect(v.parse(StationPairAnswer, answer)).toEqual({ ...answer, nameEn: null, qrSecret: null });
  expect(failures(StationPairAnswer, { ...answer, token: "" })).toHaveLength(1);
});
