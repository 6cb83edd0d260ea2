/*
 * Fetches changes page by page and stores them sealed in the device's cache or roster. Each page
 * is checked, used to set the server's time, applied in one transaction, and only then is its
 * cursor saved. A failure midway therefore keeps the pages already applied, and the next pull goes
 * on from there. The roster is read back with the same labels it was sealed under.
 */
import * as v from "valibot";
import { toQueryString } from "../../client/api/request";
import { clockSource } from "../../client/phone/clock-source";
import { SyncDelta } from "../../contracts/sync";
import type { DeviceDb } from "./device-db";
import type { Transport } from "./engine";
import { recordServerTime } from "./punch-clock";
import { getDatabaseKey, openSealed, readSealedMeta, sealValue, writeSealedMeta } from "./sealing";

type PullCursor = { cursor: string; fullAt: string };
type Options = { path: "/me/sync" | "/station/roster"; kinds?: string[]; now?: () => number };

/**
 * Status 0 means that no answer came; otherwise it is the HTTP status, which can be 200 when the
 * body did not fit the schema.
 */
export class PullError extends Error {
  override name = "PullError";
  constructor(
    readonly status: number,
    readonly code: string,
  ) {
    super(code);
  }
}

const oneDay = 24 * 60 * 60 * 1000;

/** Brings the device's copy up to date, once a day from scratch. */
export async function pullChanges(db: DeviceDb, transport: Transport, { path, kinds, now = Date.now }: Options) {
  const name = `cursor:${path}`;
  const known = await readSealedMeta<PullCursor>(db, name).catch(() => null);
  const age = known ? now() - Date.parse(known.fullAt) : oneDay;
  // A negative age means the clock was set back, and it starts from scratch like a missing or
  // unreadable cursor. At 23 hours the cursor is still used, at 24 it is not.
  let cursor = age >= 0 && age < oneDay ? known?.cursor : undefined;
  let fullAt = known?.fullAt;
  for (let count = 0; ; ) {
    const before = clockSource.elapsed();
    const query = toQueryString({ cursor, kinds: kinds?.join(",") });
    const answer = await transport({ method: "GET", path: path + query, idempotencyKey: null }).catch(() => {
      throw new PullError(0, "NETWORK_ERROR");
    });
    const after = clockSource.elapsed();
    const { success, output: page } = v.safeParse(SyncDelta, answer.body);
    if (answer.status !== 200 || !success) {
      // `Object` turns a null body into an empty object, so that reading `code` cannot throw.
      const { code } = Object(answer.body);
      throw new PullError(answer.status, typeof code === "string" ? code : "UNEXPECTED_RESPONSE");
    }
    if (page.serverTime) await recordServerTime(db, page.serverTime, before, after);
    count += await applyPage(db, page, path, kinds);
    // Ordinary pages leave `fullAt` alone, or frequent pulls would put off the daily fresh start
    // for good.
    if (page.resync || !fullAt) fullAt = new Date(now()).toISOString();
    cursor = page.cursor;
    // Saved after the page is applied: if the client closes in between, the page is fetched again
    // instead of being skipped.
    await writeSealedMeta(db, name, { cursor, fullAt } satisfies PullCursor);
    if (!page.hasMore) return count;
  }
}

/** Gives how many records changed. One that came before in a newer version stays. */
async function applyPage(db: DeviceDb, { changes, resync }: SyncDelta, path: Options["path"], kinds?: string[]) {
  const key = await getDatabaseKey(db);
  const isRoster = path === "/station/roster";
  const labelOf = ({ kind, id }: SyncDelta["changes"][number]) => (isRoster ? `roster|${id}` : `cache|${kind}|${id}`);
  // Sealing is done before the transaction opens, because IndexedDB commits one that is left idle
  // while other work is awaited.
  const rows = await Promise.all(
    changes.map(async (change) => ({ ...change, sealed: await sealValue(key, labelOf(change), change.data ?? {}) })),
  );
  const updatedAt = new Date().toISOString();
  return db.write(["cache", "roster"], async (tx) => {
    const [cache, roster] = [tx.objectStore("cache"), tx.objectStore("roster")];
    // Clears in the same transaction that fills, so readers never see the emptied store. With
    // `kinds`, just those are cleared: an array sorts after every string, so `[kind, []]` lies
    // behind all ids of that kind.
    if (resync && isRoster) await roster.clear();
    else if (resync && !kinds) await cache.clear();
    else if (resync) for (const kind of kinds ?? []) await cache.delete(IDBKeyRange.bound([kind], [kind, []]));
    let count = 0;
    for (const { kind, id, version, op, sealed } of rows) {
      const known = isRoster ? await roster.get(id) : await cache.get([kind, id]);
      // With version 5 stored, 4 and 5 are skipped and not counted, and 6 replaces it.
      if (known && known.version >= version) continue;
      count++;
      if (op === "delete") await (isRoster ? roster.delete(id) : cache.delete([kind, id]));
      else await (isRoster ? roster.put({ id, version, sealed }) : cache.put({ kind, id, version, updatedAt, sealed }));
    }
    return count;
  });
}

/** The people of a station, without those whose entry cannot be opened. */
export async function readRoster<Entry>(db: DeviceDb) {
  const key = await getDatabaseKey(db);
  const rows = await (await db.open()).getAll("roster");
  // An entry that fails becomes an empty array, which `flat` removes.
  const entries = rows.map(({ id, sealed }) => openSealed<Entry>(key, `roster|${id}`, sealed).catch(() => []));
  return (await Promise.all(entries)).flat() as Entry[];
}
