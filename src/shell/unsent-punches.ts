import { lastIdentity } from "../attendance/outbox/identity";
import { unsentCount } from "../attendance/outbox/sign-out";

/** Who was here last, when something of theirs has not been sent. */
export async function findUnsentPunches() {
  const identity = await lastIdentity();
  const count = identity ? await unsentCount(identity.userId) : 0;
  return identity && count > 0 ? { ...identity, count } : null;
}
