/*
 * Lets one page at a time do a piece of work, by a named browser lock or, without
 * `navigator.locks`, by a lease in the `meta` store. The lease is checked and written in one
 * transaction, renewed while the work runs and given back afterwards. It knows nothing of the
 * lock's name: there is one per database.
 */
import type { DeviceDb } from "./device-db";
import { newOpId } from "./outbox";

export const outboxLockName = (userId: string) => `zarnel-outbox:${userId}`;
export const stationLockName = (stationId: string) => `zarnel-station:${stationId}`;

/** Only one page sends at a time. Null when another one does. */
export const withSendLock = <Result>(
  db: DeviceDb,
  name: string,
  work: () => Promise<Result>,
): Promise<Result | null> =>
  navigator.locks
    ? navigator.locks.request(name, { ifAvailable: true }, (lock) => (lock ? work() : null))
    : withLease(db, work);

const leaseLength = 60_000;
const renewEvery = 20_000;
type Lease = { owner: string; until: number };

/** For browsers without named locks: a note in the database that dies with its page. */
export async function withLease<Result>(db: DeviceDb, work: () => Promise<Result>) {
  const owner = newOpId();
  const take = () =>
    db.write(["meta"], async (tx) => {
      const meta = tx.objectStore("meta");
      const lease = (await meta.get("sendLock"))?.value as Lease | undefined;
      const left = lease ? lease.until - Date.now() : 0;
      // Another owner's lease with 40,000 ms left is respected; one with 0 or 3,600,000 ms left is
      // taken over.
      if (lease && lease.owner !== owner && left > 0 && left <= leaseLength) return false; // longer: a clock was wrong
      await meta.put({ key: "sendLock", value: { owner, until: Date.now() + leaseLength } satisfies Lease });
      return true;
    });
  if (!(await take())) return null;
  // If the renewal at 20 s fails, the one at 40 s still comes before the 60 s are up.
  const renewal = setInterval(() => take().catch(() => {}), renewEvery);
  try {
    return await work();
  } finally {
    clearInterval(renewal);
    await db
      .write(["meta"], async (tx) => {
        const meta = tx.objectStore("meta");
        const lease = (await meta.get("sendLock"))?.value as Lease | undefined;
        // After a lapse the lease may be another page's by now, and that one has to stay.
        if (lease?.owner === owner) await meta.delete("sendLock");
      })
      .catch(() => {});
  }
}
