import { getNativeBridge } from "../../client/phone/bridge";
import { type OutboxOpKind, outboxOpBody, outboxOpPathFields, outboxOps } from "../../contracts/outbox-ops";
import { type DeviceDb, whileLocked } from "./device-db";
import { getDatabaseKey, openSealed, openSealedBytes, type SealedValue, sealValue } from "./sealing";

export type OpStatus = "queued" | "sending" | "sent" | "rejected" | "conflict" | "paused_auth";
const unsent: OpStatus[] = ["queued", "sending", "paused_auth"];
const refused: OpStatus[] = ["rejected", "conflict"];
export const isUnsent = ({ status }: OutboxRow) => unsent.includes(status);
export const isRefused = ({ status }: OutboxRow) => refused.includes(status);

/** What can be read of an operation without opening it. */
export type OutboxRow = {
  id: string;
  kind: OutboxOpKind;
  createdAt: string;
  seq: number;
  /** The operation that has to arrive first. */
  dependsOn: string | null;
  status: OpStatus;
  /** Failed tries. */
  attempts: number;
  nextAttemptAt: string | null;
  /** Of the request that it was last part of. Sent again, it goes with the same others under the same key. */
  batchKey: string | null;
  result: { serverStatus: "accepted" | "duplicate"; at: string } | null;
};
type Hidden = {
  payload: Record<string, unknown> | null;
  lastError: { code: string; httpStatus: number | null } | null;
};
export type OutboxOp = OutboxRow & Hidden;
export type StoredOp = OutboxRow & { sealed: SealedValue };

/** Rises with the time, so that operations keep their order. */
export function newOpId(now = Date.now()) {
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  for (let at = 5, rest = now; at >= 0; at--, rest = Math.floor(rest / 256)) bytes[at] = rest % 256;
  const hex = Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0")).join("");
  const variant = "89ab"[Number(bytes[8]) % 4];
  return hex.replace(/^(.{8})(.{4}).(.{3}).(.{3})/, `$1-$2-7$3-${variant}$4-`);
}

type EnqueueOptions = {
  id?: string;
  now?: string;
  dependsOn?: string | null;
  /** Not to be sent before. */
  nextAttemptAt?: string | null;
  /** Bytes that belong to it. */
  blob?: Uint8Array;
};

export const newOp = (
  kind: OutboxOpKind,
  payload: OutboxOp["payload"],
  { id, now = new Date().toISOString(), dependsOn = null, nextAttemptAt = null }: Omit<EnqueueOptions, "blob"> = {},
): OutboxOp => ({
  id: id ?? (typeof payload?.id === "string" ? payload.id : newOpId()),
  kind,
  payload,
  createdAt: now,
  seq: 0, // given by the store
  dependsOn,
  status: "queued",
  attempts: 0,
  nextAttemptAt,
  batchKey: null,
  lastError: null,
  result: null,
});

/** When this is done, the operation outlives everything but the user's own wish to delete it. */
export async function enqueueOp(
  db: DeviceDb,
  kind: OutboxOpKind,
  payload: OutboxOp["payload"],
  { blob, ...options }: EnqueueOptions = {},
): Promise<OutboxOp> {
  const op = newOp(kind, payload, options);
  // A sign-out in another page does not delete the key in between.
  op.seq = await whileLocked(db.name, "shared", async () => {
    const key = await getDatabaseKey(db);
    const sealedBlob = blob && (await sealValue(key, `blobs|${op.id}`, blob));
    const stored = await seal(key, op);
    return db.write(
      ["outbox", "blobs"],
      async (tx) => {
        const outbox = tx.objectStore("outbox");
        const last = await outbox.index("seq").openCursor(null, "prev");
        stored.seq = (last?.value.seq ?? 0) + 1;
        await outbox.add(stored);
        if (blob && sealedBlob) await tx.objectStore("blobs").put({ id: op.id, size: blob.length, sealed: sealedBlob });
        return stored.seq;
      },
      "strict",
    );
  });
  if (kind === "punch" || kind === "stationPunch") navigator.storage?.persist?.().catch(() => {});
  mirrorOp(op);
  return op;
}

async function seal(key: CryptoKey, { payload, lastError, ...row }: OutboxOp): Promise<StoredOp> {
  return { ...row, sealed: await sealValue(key, `outbox|${row.id}`, { payload, lastError }) };
}

export async function openOps(db: DeviceDb, rows: StoredOp[]): Promise<OutboxOp[]> {
  const key = await getDatabaseKey(db);
  return Promise.all(
    rows.map(async ({ sealed, ...row }) => ({
      ...row,
      ...(await openSealed<Hidden>(key, `outbox|${row.id}`, sealed)),
    })),
  );
}

/** Without those that cannot be opened: they stay stored, and hold nothing up. */
export async function openReadableOps(db: DeviceDb, rows: StoredOp[]) {
  const opened = await Promise.all(rows.map((row) => openOps(db, [row]).catch(() => [])));
  return opened.flat();
}

export const listRows = async (db: DeviceDb) => (await db.open()).getAllFromIndex("outbox", "seq");
export const listOps = async (db: DeviceDb) => openOps(db, await listRows(db));

/** What belonged to an operation that has arrived goes with the same step. */
export async function saveOps(db: DeviceDb, ops: OutboxOp[]) {
  const key = await getDatabaseKey(db);
  const stored = await Promise.all(ops.map((op) => seal(key, op)));
  await db.write(["outbox", "blobs"], async (tx) => {
    for (const op of stored) {
      await tx.objectStore("outbox").put(op);
      if (op.status === "sent") await tx.objectStore("blobs").delete(op.id);
    }
  });
}

export const deleteOps = (db: DeviceDb, ids: string[], mayGo = (_: StoredOp) => true) =>
  db.write(["outbox", "blobs"], async (tx) => {
    for (const id of ids) {
      const row = await tx.objectStore("outbox").get(id);
      if (!row || !mayGo(row)) continue;
      await tx.objectStore("outbox").delete(id);
      await tx.objectStore("blobs").delete(id);
    }
  });

export async function readBlob(db: DeviceDb, id: string) {
  const blob = await (await db.open()).get("blobs", id);
  return blob ? openSealedBytes(await getDatabaseKey(db), `blobs|${id}`, blob.sealed) : null;
}

export const countOps = async (db: DeviceDb, statuses: OpStatus[]) => {
  const index = (await db.open()).transaction("outbox").store.index("status");
  const counts = await Promise.all(statuses.map((status) => index.count(status)));
  return counts.reduce((sum, count) => sum + count, 0);
};
export const countUnsentOps = (db: DeviceDb) => countOps(db, unsent);

export const setOpsStatus = (db: DeviceDb, from: OpStatus[], status: OpStatus) =>
  db.write(["outbox"], async ({ store }) => {
    for (const each of from)
      for (const row of await store.index("status").getAll(each)) await store.put({ ...row, status });
  });
/** For what a page was sending when it closed. */
export const requeueSending = (db: DeviceDb) => setOpsStatus(db, ["sending"], "queued");
/** For what waited until its user was signed in again. */
export const resumePausedOps = (db: DeviceDb) => setOpsStatus(db, ["paused_auth"], "queued");

const keptFor = 7 * 24 * 60 * 60 * 1000;
/** From the oldest on, and no further than needed: a kiosk has thousands. */
export async function pruneSentOps(db: DeviceDb, now = Date.now()) {
  const old: string[] = [];
  const rows = (await db.open()).transaction("outbox").store.index("seq");
  for (let cursor = await rows.openCursor(); cursor; cursor = await cursor.continue()) {
    const { id, status, result } = cursor.value;
    if (status !== "sent" || !result) continue;
    if (now - Date.parse(result.at) <= keptFor) break;
    old.push(id);
  }
  if (old.length > 0) await deleteOps(db, old);
}

/** The user has read why it was refused. */
export const dismissOp = (db: DeviceDb, id: string) => deleteOps(db, [id], isRefused);

/** Hands the phone a copy, so that it can send it while the client is closed. */
export function mirrorOp({ id, kind, payload, dependsOn }: OutboxOp) {
  const outbox = getNativeBridge()?.plugins.outbox;
  const { multipart, station } = outboxOps[kind];
  if (!outbox || !payload || multipart || station) return;
  const pathParams = Object.fromEntries(outboxOpPathFields(kind).map((name) => [name, String(payload[name])]));
  outbox.put({ id, kind, body: JSON.stringify(outboxOpBody(kind, payload)), pathParams, dependsOn }).catch(() => {});
}

/** The phone forgets its copies of all others. */
export const retainMirror = async (ops: OutboxRow[]) =>
  getNativeBridge()?.plugins.outbox.retain({ ids: ops.filter(isUnsent).map(({ id }) => id) });
