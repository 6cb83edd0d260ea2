/*
 * Tests punches from the batch a phone sends to the results that come back, and the stations that
 * show codes and take punches themselves. Most tests open a company of their own with the clock
 * held at a fixed time, so the expected times can be worked out from now. open gives the calls of
 * an employee, and pair those of a station. The table of clock readings calls judgeClock directly,
 * without a company.
 */
import { hmac } from "@noble/hashes/hmac.js";
import { sha256 } from "@noble/hashes/sha2.js";
import { expect, test } from "vitest";
import { openCompany } from "../visit";
import { judgeClock } from "./judge-punch";

const now = "2026-04-05T07:00:00.000Z";
/**
 * Negative minutes lie ahead: -1440 is the same time tomorrow.
 */
const minutesAgo = (minutes: number) => new Date(Date.parse(now) - minutes * 60_000).toISOString();

/**
 * A fresh id with each call; to send a punch twice, a test has to keep the object. By default the
 * clock has no anchor and no place is given.
 */
const punch = (at = now, changes: object = {}) => ({
  id: crypto.randomUUID(),
  direction: "in",
  clock: { deviceTime: at, elapsedMs: 1000, bootId: "1", anchor: null },
  geo: null,
  geoUnavailable: "no_consent",
  mockLocation: null,
  qr: null,
  selfiePending: false,
  client: { platform: "pwa", appVersion: "web" },
  ...changes,
});

async function open() {
  const company = openCompany();
  company.control({ clock: now });
  const employee = await company.as("employee");
  const send = async (...punches: object[]) =>
    (await employee("POST /me/punches/batch", { body: { punches } })).answer.results;
  return { ...company, employee, send };
}

/** Pairs the station in this place of the list, and calls as it. */
async function pair({ visitor, control }: ReturnType<typeof openCompany>, place: number) {
  const { call } = visitor();
  // The control gives out the code for the station in this place. pairAgain uses the same code
  // once more, which has to fail.
  const pairingCode = control({ pairingCode: place });
  const { answer, status } = await call("POST /station/pair", { body: { pairingCode } });
  const headers = { Authorization: `Bearer ${answer.token}` };
  const ask = (name: string, body?: object) => call(name, { body, headers });
  return { station: answer, status, ask, pairAgain: () => call("POST /station/pair", { body: { pairingCode } }) };
}

test("a punch that is sent twice is kept once, and a bad one does not hold the others up", async () => {
  const { send, control } = await open();
  const first = punch();
  expect(await send(first)).toEqual([{ id: first.id, status: "accepted" }]);
  // Lies before the employee was hired, so it is refused while its neighbours in the batch go
  // through.
  const tooEarly = punch("2001-01-01T00:00:00Z");
  expect(await send(first, tooEarly, punch())).toMatchObject([
    { status: "duplicate" },
    { status: "rejected", code: "PUNCH_EMPLOYEE_NOT_ACTIVE" },
    { status: "accepted" },
  ]);
  // Of the two punches sent next the first is left out, so there is one result and not two.
  control({ forgetPunches: 1 });
  expect(await send(punch(), punch())).toHaveLength(1);
});

/**
 * The last time the phone heard from the server: an hour ago, with both clocks in agreement.
 */
const anchor = { serverTime: minutesAgo(60), deviceTime: minutesAgo(60), elapsedMs: 0, bootId: "1" };
/**
 * The phone has counted 30 minutes since the anchor of 60 minutes ago, which makes the punch 30
 * minutes old; its own clock says the same.
 */
const reading = { deviceTime: minutesAgo(30), elapsedMs: 30 * 60_000, bootId: "1", anchor };
test.each([
  ["a clock that was right", reading, 30, []],
  [
    "a clock set back by an hour meanwhile",
    { ...reading, deviceTime: minutesAgo(90) },
    30,
    ["clock_changed", "device_clock_skew"],
  ],
  ["a phone started anew", { ...reading, bootId: "2" }, 30, ["clock_unverified"]],
  ["a phone that never heard the time", { ...reading, anchor: null }, 30, ["no_time_anchor"]],
  [
    "a punch from tomorrow",
    { ...reading, deviceTime: minutesAgo(-1440), anchor: null },
    0,
    ["no_time_anchor", "future_time"],
  ],
])("%s", (_, clock, counts, flags) => {
  expect(judgeClock(clock, now)).toEqual({ punchedAt: minutesAgo(counts), flags });
});

test("a code from a station's screen counts for the time when it was shown, however late it arrives", async () => {
  const company = await open();
  const { station } = await pair(company, 2);
  const secret = Buffer.from(station.qrSecret, "base64url");
  const codeAt = (at: string) => {
    // A slot lasts 15 seconds. For now it is 118358160, and it stays so until just before
    // 07:00:15.
    const slot = String(Math.floor(Date.parse(at) / 15_000));
    const signed = hmac(sha256, secret, new TextEncoder().encode(`zarnel-qr-1|${station.stationId}|${slot}`));
    // The first 16 bytes of the signature make 22 characters in base64url, which is why the wrong
    // one below is 22 letters long: it fails by its content, not by its length.
    return { stationId: station.stationId, slot, mac: Buffer.from(signed.slice(0, 16)).toString("base64url") };
  };
  const scanned = (at: string, qr: object) => punch(at, { qr, geoUnavailable: null });
  const yesterday = minutesAgo(1440);
  // The first has a code and a punch that are both from yesterday and fit together. The second
  // shows yesterday's code for a punch made now, and the third has a wrong signature.
  expect(
    await company.send(
      scanned(yesterday, codeAt(yesterday)),
      scanned(now, codeAt(yesterday)),
      scanned(now, { ...codeAt(now), mac: "A".repeat(22) }),
    ),
  ).toMatchObject([{ status: "accepted" }, { code: "PUNCH_QR_EXPIRED" }, { code: "PUNCH_QR_INVALID" }]);
  // Even a rightly signed code of the current slot is refused once its station is revoked.
  company.control({ revokeStation: 2 });
  expect(await company.send(scanned(now, codeAt(now)))).toMatchObject([{ code: "PUNCH_QR_INVALID" }]);
});

test("a station is paired once, knows its people, and ends when it is revoked", async () => {
  const company = await open();
  const { ask, pairAgain } = await pair(company, 1);
  expect((await pairAgain()).answer.code).toBe("STATION_PAIRING_INVALID");
  const roster = (await ask("GET /station/roster")).answer;
  // Without a cursor the station gets the whole roster and is told to start over; with the cursor
  // from that answer there is nothing new.
  expect(roster.resync).toBe(true);
  const [{ data: someone }] = roster.changes;
  expect((await ask(`GET /station/roster?cursor=${roster.cursor}`)).answer).toMatchObject({
    changes: [],
    resync: false,
  });
  const { id, direction, clock, client } = punch();
  // A kiosk names the employee itself, since the call is made as the station and not as a person.
  const atKiosk = { id, direction, clock, client, employeeId: someone.employeeId, kioskMethod: "card" };
  const sent = await ask("POST /station/punches/batch", { punches: [atKiosk] });
  expect(sent.answer.results).toEqual([{ id, status: "accepted" }]);
  company.control({ revokeStation: 1 });
  expect((await ask("GET /station/time")).answer.code).toBe("STATION_REVOKED");
});
