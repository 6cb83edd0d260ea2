import { clockSource, refreshClockSource } from "../../client/phone/clock-source";
import type { ClockReading } from "../../contracts/punch-body";
import type { DeviceDb } from "./device-db";
import { readSealedMeta, writeSealedMeta } from "./sealing";

export type PunchClock = ClockReading;
type ClockAnchor = NonNullable<PunchClock["anchor"]>;

const longestRoundTrip = 5000; // what a slower answer says of the time is too old

/** Keeps the server's time as of the answer. `before` and `after` are `elapsed` around the request. */
export async function recordServerTime(db: DeviceDb, serverTime: string, before: number, after: number) {
  const time = Date.parse(serverTime);
  const roundTrip = after - before;
  if (Number.isNaN(time) || roundTrip < 0 || roundTrip >= longestRoundTrip) return null;
  const anchor: ClockAnchor = {
    serverTime: new Date(Math.round(time + roundTrip / 2)).toISOString(),
    deviceTime: new Date(clockSource.now()).toISOString(),
    elapsedMs: after,
    bootId: clockSource.bootId,
  };
  await writeSealedMeta(db, "clockAnchor", anchor);
  return anchor;
}

export const readClockAnchor = (db: DeviceDb) => readSealedMeta<ClockAnchor>(db, "clockAnchor");

export async function readPunchClock(db: DeviceDb): Promise<PunchClock> {
  await refreshClockSource();
  const { now, elapsed, bootId } = clockSource;
  const reading = { deviceTime: new Date(now()).toISOString(), elapsedMs: elapsed(), bootId };
  return { ...reading, anchor: await readClockAnchor(db).catch(() => null) };
}

/** For the screen; the server finds the time that counts by itself. */
export const correctedTime = ({ deviceTime, anchor }: PunchClock) =>
  new Date(Date.parse(deviceTime) + (anchor ? Date.parse(anchor.serverTime) - Date.parse(anchor.deviceTime) : 0));
