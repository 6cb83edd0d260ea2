/*
 * Passes a decision on to the requests once two refusals are cleared: nobody decides their own,
 * and the request must still be pending. The event goes out last, after the decision is made.
 */
import type * as v from "valibot";
import type { DecideOvertime } from "../../src/contracts/overtime-bodies";
import type { Asker } from "../core/access";
import { Refusal } from "../core/refusal";
import type { Office } from "../requests/area";

type Asked = { employeeId: string; requestId: string | null };

/** Decides the request behind a correction or overtime, and refuses in the words of attendance. */
export function decideRequest(
  { events, readers, requests }: Office,
  asker: Asker,
  { employeeId, requestId }: Asked,
  version: number,
  { decision, note, approvedQuantity }: v.InferOutput<typeof DecideOvertime>,
) {
  if (employeeId === asker.employeeId) throw new Refusal("SELF_APPROVAL_NOT_ALLOWED");
  // Comes before the version is used, so a request already decided, or none at all, gets this
  // code.
  if (requests.all.peek(requestId)?.status !== "pending") throw new Refusal("ATTENDANCE_INVALID_TRANSITION");
  const request = readers.toDecide(asker, requestId ?? "", version);
  const fields = approvedQuantity ? { approvedQuantity } : undefined;
  requests.decide(request, decision, asker, { reason: note, fields });
  events.publish("attendance.request.decided");
}
