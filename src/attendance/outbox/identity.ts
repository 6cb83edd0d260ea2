/*
 * Keeps the punching user's identity sealed in that user's own database, and the user's id in the
 * device-wide records, so that it can be found again before anyone has signed in.
 */
import { type DeviceDb, openUserDb, withDeviceRecords } from "./device-db";
import type { PunchIdentity } from "./punch-identity";
import { deleteMeta, readMeta, readSealedMeta, writeMeta, writeSealedMeta } from "./sealing";

export async function rememberIdentity(db: DeviceDb, identity: PunchIdentity) {
  // Sealed first: if this fails, `lastUser` is left as it was.
  await writeSealedMeta(db, "identity", identity);
  await withDeviceRecords((device) => writeMeta(device, "lastUser", identity.userId));
}

export async function lastIdentity(): Promise<PunchIdentity | null> {
  const userId = await withDeviceRecords((device) => readMeta(device, "lastUser"));
  if (typeof userId !== "string") return null;
  const db = openUserDb(userId);
  return readSealedMeta<PunchIdentity>(db, "identity")
    .catch(() => null)
    .finally(db.close);
}

export const forgetLastUser = () => withDeviceRecords((device) => deleteMeta(device, "lastUser"));
