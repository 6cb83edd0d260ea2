/*
 * Runs the outbox and its neighbours against the browser's real IndexedDB and Web Crypto, without
 * mocks. The tests cover numbering, sealing, pruning, sign-out, the sending lease and the server's
 * time. They all use one user id and so the same database name, which is why the device is wiped
 * after each test and connections are closed at the end of most.
 */
import { afterEach, expect, test, vi } from "vitest";
import { forgetDevice } from "../../../tests/forget-device";
import { openUserDb } from "./device-db";
import { enqueueOp, listOps, listRows, openReadableOps, pruneSentOps, readBlob, saveOps } from "./outbox";
import { recordServerTime } from "./punch-clock";
import { getDatabaseKey, openSealed, sealValue } from "./sealing";
import { withLease } from "./send-lock";
import { cleanUpOnSignOut, unsentCount } from "./sign-out";

afterEach(forgetDevice);

const userId = "00000000-0000-4000-8000-000000000001";
const open = () => openUserDb(userId);
const punch = () => ({ id: crypto.randomUUID(), direction: "in" });

test("two pages that begin at once share one key and one numbering", async () => {
  const pages = [open(), open()];
  // Six writes overlap on two connections. Each takes the last `seq` plus one inside its own write
  // transaction, so no number is given twice.
  await Promise.all(pages.flatMap((db) => [punch(), punch(), punch()].map((each) => enqueueOp(db, "punch", each))));
  const ops = await listOps(open());
  expect(ops.map(({ seq }) => seq)).toEqual([1, 2, 3, 4, 5, 6]);
  for (const db of pages) db.close();
});

test("what is kept can be read only in its own place", async () => {
  const db = open();
  const key = await getDatabaseKey(db);
  const sealed = await sealValue(key, "outbox|1", { place: "دمشق" });
  expect(await openSealed(key, "outbox|1", sealed)).toEqual({ place: "دمشق" });
  // The label is bound to the sealed value, so the right key with another row's label still fails.
  await expect(openSealed(key, "outbox|2", sealed)).rejects.toThrow();
  await expect(crypto.subtle.exportKey("raw", key)).rejects.toThrow();
  // Sealing again under the same label has to use a fresh iv.
  expect((await sealValue(key, "outbox|1", null)).iv).not.toEqual(sealed.iv);
  db.close();
});

test("one that cannot be opened stays, and the others are read without it", async () => {
  const db = open();
  const [bad, good] = [await enqueueOp(db, "punch", punch()), await enqueueOp(db, "punch", punch())];
  const [row, other] = await listRows(db);
  // The first row gets the second's sealed part, which was sealed under the other id. `listOps`
  // then fails as a whole, while `openReadableOps` drops just that row.
  if (row && other) await db.write(["outbox"], (tx) => tx.objectStore("outbox").put({ ...row, sealed: other.sealed }));
  await expect(listOps(db)).rejects.toThrow();
  expect((await openReadableOps(db, await listRows(db))).map(({ id }) => id)).toEqual([good.id]);
  expect((await listRows(db)).map(({ id }) => id)).toEqual([bad.id, good.id]);
  db.close();
});

test("what has arrived is kept for seven days, without its picture", async () => {
  const db = open();
  const blob = new Uint8Array([1, 2, 3]);
  const op = await enqueueOp(db, "punchSelfie", { punchId: "1" }, { blob });
  expect(await readBlob(db, op.id)).toEqual(blob);
  const at = "2026-03-01T06:00:00.000Z";
  await saveOps(db, [{ ...op, status: "sent", result: { serverStatus: "accepted", at } }]);
  expect(await readBlob(db, op.id)).toBeNull();
  // The limit itself still counts as kept: at exactly seven days the row stays, and one
  // millisecond later it goes.
  const week = Date.parse(at) + 7 * 24 * 60 * 60 * 1000;
  await pruneSentOps(db, week);
  expect(await listRows(db)).toHaveLength(1);
  await pruneSentOps(db, week + 1);
  expect(await listRows(db)).toHaveLength(0);
  db.close();
});

test("signing out deletes everything, unless something waits and may stay", async () => {
  await enqueueOp(open(), "punch", punch());
  await cleanUpOnSignOut(userId, true);
  expect(await unsentCount(userId)).toBe(1);
  await cleanUpOnSignOut(userId, false);
  // The device-wide database is the one that remains; the user's own is gone.
  expect((await indexedDB.databases()).map(({ name }) => name)).toEqual(["zarnel.device"]);
});

test("without named locks one page sends, until it is gone or a clock was wrong", async () => {
  const db = open();
  let end = () => {};
  const first = withLease(db, () => new Promise<string>((resolve) => (end = () => resolve("sent"))));
  // Waits until the first page has stored its lease, or the second call could come before it.
  await vi.waitFor(async () => expect(await (await db.open()).count("meta")).toBe(1));
  expect(await withLease(db, async () => "sent too")).toBeNull();
  // This lease has not run out, but it ends ten minutes ahead, further than is believed, so it is
  // taken over.
  const lease = { owner: "gone", until: Date.now() + 10 * 60_000 };
  await db.write(["meta"], (tx) => tx.objectStore("meta").put({ key: "sendLock", value: lease }));
  expect(await withLease(db, async () => "taken over")).toBe("taken over");
  end();
  expect(await first).toBe("sent");
  db.close();
});

// Half the round trip is added to the server's time: 4999 / 2 = 2499.5 ms, rounded to 2500. At
// 5000 the answer is refused and null comes back, hence undefined here.
test.each([
  [4999, "2026-03-01T06:00:02.500Z"],
  [5000, undefined],
])("after a round trip of %i ms the server's time is %s", async (roundTrip, serverTime) => {
  const db = open();
  expect((await recordServerTime(db, "2026-03-01T06:00:00Z", 1000, 1000 + roundTrip))?.serverTime).toBe(serverTime);
  db.close();
});
