/*
 * Checks the station's logic without a browser: PINs against their scrypt hash, the lock after
 * wrong PINs, the slots of the QR code, and that a token made here can be read by parseStationQr.
 * Times are passed in, so no test waits for a real clock.
 */
import { scryptSync } from "node:crypto";
import { expect, test } from "vitest";
import { parseStationQr } from "../punch/station-qr";
import { checkKioskPin, constantTimeEqual } from "./credentials";
import { makePinGuard } from "./pin-guard";
import { qrSecondsLeft, qrSlot, stationQrToken } from "./station-code";

const id = "00000000-0000-4000-8000-00000000000a";
const noon = Date.parse("2026-03-01T12:00:00Z");

test("a PIN is checked as typed, against what the server made of it", async () => {
  // Makes the hash independently with Node: the salt is the tenant's id followed directly by the
  // employee's, and the result is base64url. checkKioskPin has to arrive at the same bytes.
  const pin = scryptSync("4826", `tenant${id}`, 32, { N: 2 ** 14, r: 8, p: 1 }).toString("base64url");
  const employee = { employeeId: id, employeeCode: "1", nameAr: null, nameEn: null, credentials: { pin } };
  expect(await checkKioskPin("tenant", employee, "4826")).toBe(true);
  // A trailing space makes it another PIN; nothing is trimmed.
  expect(await checkKioskPin("tenant", employee, "4826 ")).toBe(false);
  // Somebody without a PIN can't get in by typing one.
  expect(await checkKioskPin("tenant", { ...employee, credentials: {} }, "4826")).toBe(false);
  expect(constantTimeEqual(new Uint8Array(2), new Uint8Array(3))).toBe(false);
});

test("the fifth wrong PIN locks one person for a minute, and a right one begins anew", () => {
  // The guard reads this variable through its clock function, so raising it lets time pass.
  let now = noon;
  const guard = makePinGuard(() => now);
  const wrong = (times: number) => Array.from({ length: times }, () => guard.countWrong("a"));
  expect(wrong(4)).toEqual([false, false, false, false]);
  // Wipes the four wrong tries; otherwise the first of the next five would already lock.
  guard.forget("a");
  expect(wrong(5)).toEqual([false, false, false, false, true]);
  expect([guard.isLocked("a"), guard.isLocked("b")]).toEqual([true, false]);
  // Exactly a minute later the lock is over, since isLocked asks whether its end is still ahead.
  now += 60_000;
  expect(guard.isLocked("a")).toBe(false);
  // The count went back to 0 when the lock began, so this is a first try again and not a sixth.
  expect(wrong(1)).toEqual([false]);
});

test("a code changes every quarter of a minute of the server's time", () => {
  // Noon begins a slot, so 15 seconds remain. After 14,001 ms there are 999 ms left, which round
  // up to 1; the count never shows 0.
  expect([0, 14_001, 14_999].map((ms) => qrSecondsLeft(noon + ms, 0))).toEqual([15, 1, 1]);
  expect(qrSlot(noon + 14_999, 0)).toBe(qrSlot(noon, 0));
  // A device that runs 40 seconds fast, with an offset of -40,000, lands in the same slot as the
  // server.
  expect(qrSlot(noon + 40_000, -40_000)).toBe(qrSlot(noon, 0));
});

test("what the screen shows is what phones read", async () => {
  const token = await stationQrToken("c2VjcmV0", id, 123);
  // Spaces around the token are ignored, and the slot comes back as text, not as a number.
  expect(parseStationQr(` ${token} `)).toEqual({ stationId: id, slot: "123", mac: token.split(".")[3] });
  // Sixteen bytes make 22 base64url characters without padding, so only the part under test is
  // wrong in each case below.
  const mac = "A".repeat(22);
  for (const wrong of [
    `ZQR1.${id}.1.${mac}`,
    `zqr1.${id}.1.${mac}.x`,
    `zqr1.${id}.${"1".repeat(16)}.${mac}`,
    `zqr1.${id}.1.short`,
  ])
    expect(parseStationQr(wrong)).toBeNull();
});
