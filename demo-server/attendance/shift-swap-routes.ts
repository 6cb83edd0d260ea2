/*
 * Lets employees ask for a shift swap, lets the colleague answer it, and lets a manager decide. A
 * swap is a request of type shift_swap in the common request engine, so the handlers check who
 * asks and at which step the request is, then hand over to that engine. The colleague's answer has
 * to come before the manager's decision. Changes end in told, which announces them and answers
 * with the swap as it is afterwards.
 */
import { AttendanceDecision } from "../../src/contracts/attendance-decision-bodies";
import { ShiftSwap } from "../../src/contracts/shift-swaps";
import { RequestShiftSwap, ShiftSwapListQuery } from "../../src/contracts/shift-swaps-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import { activeStep, type RequestRow } from "../requests/engine";

export function shiftSwapRoutes(route: Route, company: Company) {
  const { events, readers, requests, shownSwap } = company;

  // Reads the request again by its id, so the answer shows the state after the change and not the
  // row the handler started with.
  const told = (request: RequestRow) => {
    events.publish("attendance.shiftSwap.changed");
    return shownSwap(requests.all.get(request.id));
  };
  const isParty = ({ employeeId }: Asker, { subjectEmployeeId, parties }: RequestRow) =>
    employeeId === subjectEmployeeId || employeeId === parties.colleague;
  // Other types of request and swaps the asker may not see give the same NOT_FOUND, so the answer
  // doesn't reveal that the id exists.
  function find(asker: Asker, id: string, version: number) {
    const request = requests.all.expect(id, version);
    if (request.type !== "shift_swap" || !(isParty(asker, request) || readers.mayRead(asker, request)))
      throw new Refusal("NOT_FOUND");
    return request;
  }

  route("GET /shift-swaps", {
    needs: "roster.read",
    query: ShiftSwapListQuery,
    answer: pageOf(ShiftSwap),
    handle: ({ asker, query: { status, ...page } }) => {
      // The status is filtered after shownSwap, because values such as colleague_accepted are
      // worked out there and are not the request's own status.
      const rows = requests.all
        .where((one) => one.type === "shift_swap" && (isParty(asker, one) || readers.mayRead(asker, one)))
        .map(shownSwap)
        .filter((one) => !status || one.status === status)
        .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
      return takePage(rows, page);
    },
  });

  route("POST /me/shift-swaps", {
    needs: "request.create",
    body: RequestShiftSwap,
    answer: ShiftSwap,
    handle: ({ asker, body }) => {
      if (!asker.employeeId) throw new Refusal("FORBIDDEN");
      // The requester is taken from the signed-in user and not from the body, so nobody files a
      // swap in another's name.
      const filing = { type: "shift_swap", by: asker, subjectEmployeeId: asker.employeeId, data: body } as const;
      return told(requests.file(filing));
    },
  });

  for (const action of ["accept", "decline"] as const)
    route(`POST /me/shift-swaps/:id/${action}`, {
      answer: ShiftSwap,
      handle: ({ asker, params, ifMatch }) => {
        const request = find(asker, params.id, ifMatch);
        // The requester and a manager who may read the swap get past find, but the answer belongs
        // to the colleague.
        if (asker.employeeId !== request.parties.colleague) throw new Refusal("FORBIDDEN");
        // Once the colleague has answered, the active step is another one and a second answer is
        // refused.
        if (activeStep(request)?.key !== "colleague") throw new Refusal("ATTENDANCE_INVALID_TRANSITION");
        return told(requests.decide(request, action === "accept" ? "approve" : "reject", asker));
      },
    });

  route("POST /me/shift-swaps/:id/cancel", {
    answer: ShiftSwap,
    handle: ({ asker, params, ifMatch }) => {
      const request = find(asker, params.id, ifMatch);
      if (!isParty(asker, request)) throw new Refusal("FORBIDDEN");
      return told(requests.withdraw(request, asker));
    },
  });

  route("POST /shift-swaps/:id/decide", {
    body: AttendanceDecision,
    answer: ShiftSwap,
    handle: ({ asker, params, ifMatch, body: { decision, note } }) => {
      const request = find(asker, params.id, ifMatch);
      // Comes before the other checks: a manager who is one of the two may not approve their own
      // swap.
      if (isParty(asker, request)) throw new Refusal("SELF_APPROVAL_NOT_ALLOWED");
      // Before the colleague has accepted, the decision would land on the colleague's step.
      if (shownSwap(request).status !== "colleague_accepted") throw new Refusal("ATTENDANCE_INVALID_TRANSITION");
      readers.toDecide(asker, request.id, ifMatch);
      return told(requests.decide(request, decision, asker, { reason: note }));
    },
  });
}
