import { openUserDb, whileLocked } from "./device-db";
import { forgetLastUser } from "./identity";
import { countUnsentOps } from "./outbox";
import { outboxLockName } from "./send-lock";

export async function unsentCount(userId: string) {
  const db = openUserDb(userId);
  return countUnsentOps(db).finally(db.close);
}

const leaving = new Set<string>();
/** Nothing more is sent for somebody who is about to delete it. */
export const isLeaving = (userId: string) => leaving.has(userId);

/** Deletes what the user leaves on this device. With `keep`, what still has to be sent waits for their next sign-in. */
export async function cleanUpOnSignOut(userId: string, keep: boolean) {
  const db = openUserDb(userId);
  const cleanUp = async () => {
    if (keep && (await countUnsentOps(db))) await db.write(["cache"], (tx) => tx.objectStore("cache").clear());
    else await db.remove();
  };
  leaving.add(userId);
  try {
    // Nothing is being sent and no punch is being stored meanwhile, in this page or another.
    await whileLocked(outboxLockName(userId), "exclusive", () => whileLocked(db.name, "exclusive", cleanUp));
  } finally {
    leaving.delete(userId);
    db.close();
    await forgetLastUser();
  }
}
