import { type DBSchema, deleteDB, type IDBPDatabase, type IDBPTransaction, openDB, type StoreNames } from "idb";
import type { OpStatus, StoredOp } from "./outbox";
import type { SealedValue } from "./sealing";

interface Tables extends DBSchema {
  meta: { key: string; value: { key: string; value?: unknown; sealed?: SealedValue } };
  keys: { key: string; value: { name: string; key: CryptoKey } };
  outbox: { key: string; value: StoredOp; indexes: { seq: number; status: OpStatus } };
  blobs: { key: string; value: { id: string; size: number; sealed: SealedValue } };
  cache: {
    key: [kind: string, id: string];
    value: { kind: string; id: string; version: number; updatedAt: string; sealed: SealedValue };
    indexes: { kind: string };
  };
  roster: { key: string; value: { id: string; version: number; sealed: SealedValue } };
}
type Table = StoreNames<Tables>;

/** A database on this device. It opens at its first use. */
export function deviceDb(name: string) {
  let opened: Promise<IDBPDatabase<Tables>> | null = null;
  let isOver = false;
  /** For good: what comes too late must not make a deleted database anew. */
  const close = () => {
    isOver = true;
    opened?.then((db) => db.close()).catch(() => {});
  };
  const open = async () => {
    if (isOver) throw new Error("The database is closed");
    opened ??= openDB<Tables>(name, 1, {
      upgrade(db) {
        db.createObjectStore("meta", { keyPath: "key" });
        db.createObjectStore("keys", { keyPath: "name" });
        const outbox = db.createObjectStore("outbox", { keyPath: "id" });
        outbox.createIndex("seq", "seq");
        outbox.createIndex("status", "status");
        db.createObjectStore("blobs", { keyPath: "id" });
        db.createObjectStore("cache", { keyPath: ["kind", "id"] }).createIndex("kind", "kind");
        db.createObjectStore("roster", { keyPath: "id" });
      },
      blocking: close, // another page deletes it, and would wait for ever
      terminated: () => {
        opened = null;
      },
    }).catch((error) => {
      opened = null;
      throw error;
    });
    return opened;
  };
  /** All of it or nothing. Done with durability "strict", it outlives an empty battery; that takes longer. */
  async function write<const Names extends Table[], Result>(
    tables: Names,
    work: (tx: IDBPTransaction<Tables, Names, "readwrite">) => Promise<Result>,
    durability: IDBTransactionDurability = "relaxed",
  ) {
    const tx = (await open()).transaction(tables, "readwrite", { durability });
    const failure = tx.done.then(() => null).catch((error) => error); // a full device is noticed at the end only
    try {
      const result = await work(tx);
      const error = await failure;
      if (error) throw error;
      return result;
    } catch (error) {
      if (!tx.error) attempt(() => tx.abort());
      throw isStorageFull(error) || isStorageFull(await failure) ? new StorageFullError() : error;
    }
  }
  async function remove() {
    close();
    await deleteDB(name);
  }
  return { name, open, write, close, remove };
}
export type DeviceDb = ReturnType<typeof deviceDb>;

export const openUserDb = (userId: string) => deviceDb(`zarnel.user.${userId}`);
export const openStationDb = (stationId: string) => deviceDb(`zarnel.station.${stationId}`);

/** One for the device, whoever uses it. */
export async function withDeviceRecords<Result>(use: (db: DeviceDb) => Promise<Result>) {
  const db = deviceDb("zarnel.device");
  return use(db).finally(db.close);
}

export class StorageFullError extends Error {
  override name = "StorageFullError";
  readonly code = "STORAGE_FULL";
  constructor() {
    super("STORAGE_FULL");
  }
}

const isStorageFull = (error: unknown): boolean =>
  error instanceof Error && (error.name === "QuotaExceededError" || isStorageFull(error.cause));

function attempt(work: () => void) {
  try {
    work();
  } catch {} // it is over already
}

/** Where the browser has no named locks, the work goes on without one. */
export const whileLocked = <Result>(name: string, mode: LockMode, work: () => Promise<Result>): Promise<Result> =>
  navigator.locks ? navigator.locks.request(name, { mode }, work) : work();
