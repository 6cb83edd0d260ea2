/*
 * Joins the send engine to the device's database: `sendOutbox` runs `sendWaiting` under the lock
 * the caller names, over a store that works on this database. The lock's name is taken out of the
 * options and the rest goes to the engine.
 */
import type { DeviceDb } from "./device-db";
import { type EngineStore, sendWaiting, type Transport } from "./engine";
import { deleteOps, openReadableOps, readBlob, type StoredOp, saveOps, setOpsStatus } from "./outbox";
import { recordServerTime } from "./punch-clock";
import { withSendLock } from "./send-lock";

/** One run over a device's store. Null when another page is at it. */
export const sendOutbox = (
  db: DeviceDb,
  transport: Transport,
  { lockName, ...options }: { lockName: string } & Parameters<typeof sendWaiting>[2],
) => withSendLock(db, lockName, () => sendWaiting(engineStore(db), transport, options));

const errorsKept = 100;

const engineStore = (db: DeviceDb): EngineStore<StoredOp> => ({
  async waiting() {
    const index = (await db.open()).transaction("outbox").store.index("status");
    // The five reads start together in one transaction, so they see the same state. Operations
    // already `sent` are left out.
    const rows = await Promise.all(
      (["queued", "sending", "paused_auth", "rejected", "conflict"] as const).map((status) => index.getAll(status)),
    );
    // The rows come grouped by status: queued 3 and 7 and rejected 5 become 3, 5, 7.
    return rows.flat().sort((one, other) => one.seq - other.seq);
  },
  open: (rows) => openReadableOps(db, rows),
  save: (ops) => saveOps(db, ops),
  remove: (ids) => deleteOps(db, ids),
  move: (from, to) => setOpsStatus(db, from, to),
  readBlob: (id) => readBlob(db, id),
  learnTime: (serverTime, before, after) => recordServerTime(db, serverTime, before, after),
  logError: (code, at) =>
    db.write(["meta"], async (tx) => {
      const meta = tx.objectStore("meta");
      const log = ((await meta.get("errorLog"))?.value ?? []) as { at: string; code: string }[];
      // Read and written in one transaction, so two pages lose no entry. The 101st pushes out the
      // oldest.
      await meta.put({ key: "errorLog", value: [...log, { at, code }].slice(-errorsKept) });
    }),
});
