/** Tells the sign-in page of this tab why a staff session is over. */
const storageKey = "zarnel.internal-ended";

export type StaffSessionEnd = "expired" | "ended";

export function markStaffSessionEnded(expiresAt: string, now = Date.now()) {
  const reason: StaffSessionEnd = Date.parse(expiresAt) <= now ? "expired" : "ended";
  attempt(() => sessionStorage.setItem(storageKey, reason));
}

export function readStaffSessionEnded(): StaffSessionEnd | null {
  const reason = attempt(() => sessionStorage.getItem(storageKey));
  return reason === "expired" || reason === "ended" ? reason : null;
}

export const clearStaffSessionEnded = () => attempt(() => sessionStorage.removeItem(storageKey));

function attempt<Result>(work: () => Result) {
  try {
    return work();
  } catch {
    return null; // storage blocked
  }
}
