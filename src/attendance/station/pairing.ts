/*
 * Turns a device into a station, finds that station again after a reload, and undoes it. Two
 * places have to agree: the device records hold the station's id, and the station's own database,
 * opened by that id, holds the sealed answer with its token and secrets.
 */
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { StationPairAnswer } from "../../contracts/stations";
import type { StationPairBody } from "../../contracts/stations-bodies";
import { type DeviceDb, openStationDb, withDeviceRecords } from "../outbox/device-db";
import { deleteMeta, readMeta, readSealedMeta, writeMeta, writeSealedMeta } from "../outbox/sealing";

export type PairedStation = StationPairAnswer;
export type StationOnDevice = { db: DeviceDb; station: PairedStation };

/** Makes this device a station, with the code that HR or IT have handed out. */
export async function pairStation(typed: string): Promise<StationOnDevice> {
  // Codes are compared in capitals, so " ab12cd34 " is sent as "AB12CD34".
  const body: StationPairBody = { pairingCode: typed.trim().toUpperCase() };
  const station = await api.post(path`/station/pair`, StationPairAnswer, { body });
  const db = openStationDb(station.stationId);
  await writeSealedMeta(db, "pairing", station);
  // Written last: if sealing the answer fails, no id points to a half-made station.
  await withDeviceRecords((device) => writeMeta(device, "station", station.stationId));
  return { db, station };
}

/** Null when this device is no station. */
export async function loadPairing(): Promise<StationOnDevice | null> {
  const id = await withDeviceRecords((device) => readMeta(device, "station")).catch(() => null);
  if (typeof id !== "string") return null;
  const db = openStationDb(id);
  const station = await readSealedMeta<PairedStation>(db, "pairing").catch(() => null);
  if (station) return { db, station };
  // No caller receives this handle, so it has to be closed here.
  db.close();
  return null;
}

/** Nothing of the station stays on the device. */
export async function unpairStation({ db }: StationOnDevice) {
  // A failed removal is swallowed so that the id is still deleted, and without the id loadPairing
  // finds no station.
  await db.remove().catch(() => {});
  await withDeviceRecords((device) => deleteMeta(device, "station")).catch(() => {});
}
