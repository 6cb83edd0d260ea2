import type { InternalAccessGrant, InternalSession } from "../../contracts/staff-access";

export type SessionEnd = "live" | "left" | "withdrawn" | "expired";

/** The server ends a session some moments after its grant. */
const tolerance = 2000;

/** How a visit of the maker's staff ended, seen from the moment at which its data was read. */
export function sessionEndState(
  session: Pick<InternalSession, "revokedAt" | "expiresAt">,
  grant: Pick<InternalAccessGrant, "revokedAt" | "expiresAt"> | undefined,
  readAt: number,
): SessionEnd {
  const end = Date.parse(session.revokedAt ?? session.expiresAt);
  const withdrawn = grant?.revokedAt ? Date.parse(grant.revokedAt) : null;
  const expiry = grant ? Date.parse(grant.expiresAt) : null;
  if (session.revokedAt) {
    if (withdrawn !== null) return end >= withdrawn - tolerance ? "withdrawn" : "left";
    return expiry !== null && end >= expiry - tolerance ? "expired" : "left";
  }
  // A withdrawal that has been read has happened, whatever this device's clock says.
  if (withdrawn !== null && withdrawn < end) return "withdrawn";
  return end > readAt && !(expiry !== null && expiry <= readAt) ? "live" : "expired";
}
