import { ReasonInput } from "../../src/contracts/body";
import { LeaveDaysPreview, LeaveRequest, LeaveRequestContext } from "../../src/contracts/leave-requests";
import {
  EmployeeLeaveRequestInput,
  LeaveRequestInput,
  LeaveRequestListQuery,
  MyLeaveRequestListQuery,
} from "../../src/contracts/leave-requests-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import type { LeaveRow } from "./leave-ledger";

/** Leave has its own words for what the requests refuse. */
const refusals: Record<string, "LEAVE_STEP_NOT_ALLOWED" | "LEAVE_INVALID_TRANSITION" | undefined> = {
  REQUEST_STEP_NOT_ALLOWED: "LEAVE_STEP_NOT_ALLOWED",
  REQUEST_INVALID_TRANSITION: "LEAVE_INVALID_TRANSITION",
};
function inOwnWords<Result>(act: () => Result) {
  try {
    return act();
  } catch (error) {
    const code = error instanceof Refusal && refusals[error.code];
    throw code ? new Refusal(code) : error;
  }
}

export function leaveRequestRoutes(route: Route, { clock, leave, leaveRequests, readers, requests }: Company) {
  const requestOf = ({ requestId }: LeaveRow) => requests.all.get(requestId);
  const mayRead = (asker: Asker, row: LeaveRow) =>
    asker.may("leave.read", row.employeeId) || readers.mayRead(asker, requestOf(row));
  const find = (asker: Asker, id: string) => {
    const row = leaveRequests.get(id);
    if (!mayRead(asker, row)) throw new Refusal("LEAVE_REQUEST_NOT_FOUND");
    return row;
  };
  const mine = (asker: Asker, id: string) => {
    const row = leaveRequests.get(id);
    if (row.employeeId !== asker.employeeId) throw new Refusal("LEAVE_REQUEST_NOT_FOUND");
    return row;
  };
  const again = (asker: Asker, id: string) => leave.shown(asker, leaveRequests.get(id));
  const listed = (asker: Asker, rows: LeaveRow[], page: { limit: number; cursor?: string }) => {
    const { data, nextCursor } = takePage(rows, page);
    return { data: data.map((row) => leave.shown(asker, row)), nextCursor };
  };

  route("GET /me/leave-requests", {
    query: MyLeaveRequestListQuery,
    answer: pageOf(LeaveRequest),
    handle: ({ asker, query: { status, ...page } }) => {
      const own = leaveRequests.where((row) => row.employeeId === asker.employeeId);
      return listed(
        asker,
        own.filter((row) => !status || row.status === status),
        page,
      );
    },
  });

  route("GET /leave-requests", {
    query: LeaveRequestListQuery,
    answer: pageOf(LeaveRequest),
    handle: ({ asker, query: { from = "", to = "9", awaitingMe, limit, cursor, ...same } }) => {
      const rows = leaveRequests
        .where((row) => Object.entries(same).every(([name, value]) => !value || row[name as keyof LeaveRow] === value))
        .filter(({ startDate, endDate }) => startDate <= to && endDate >= from)
        .filter((row) => (awaitingMe ? readers.mayDecide(asker, requestOf(row)) : mayRead(asker, row)));
      return listed(asker, rows, { limit, cursor });
    },
  });

  route("GET /leave-requests/:id", {
    answer: LeaveRequest,
    handle: ({ asker, params }) => leave.shown(asker, find(asker, params.id)),
  });

  route("GET /leave-requests/:id/context", {
    answer: LeaveRequestContext,
    handle: ({ asker, params }) => {
      const row = find(asker, params.id);
      if (!readers.mayDecide(asker, requestOf(row))) throw new Refusal("LEAVE_STEP_NOT_ALLOWED");
      return leave.context(row);
    },
  });

  route("POST /leave-requests/preview", {
    body: EmployeeLeaveRequestInput,
    answer: LeaveDaysPreview,
    handle: ({ asker, body }) => {
      asker.demand("leave.create", body.employeeId);
      return leave.preview(body);
    },
  });

  route("POST /me/leave-requests", {
    body: LeaveRequestInput,
    answer: LeaveRequest,
    handle: ({ asker, body }) => {
      const { employeeId } = asker;
      if (!employeeId) throw new Refusal("FORBIDDEN");
      asker.demand("leave.create", employeeId);
      const known = leaveRequests.peek(body.id);
      if (known) return { ...leave.shown(asker, mine(asker, known.id)), duplicate: true };
      return leave.shown(asker, leave.submit(asker, { ...body, employeeId }));
    },
  });

  route("POST /leave-requests", {
    body: EmployeeLeaveRequestInput,
    answer: LeaveRequest,
    handle: ({ asker, body }) => {
      asker.demand("leave.create", body.employeeId);
      return leave.shown(asker, leave.submit(asker, body));
    },
  });

  for (const move of ["approve", "reject"] as const)
    route(`POST /leave-requests/:id/${move}`, {
      body: ReasonInput,
      answer: LeaveRequest,
      handle: ({ asker, params, ifMatch, body }) =>
        inOwnWords(() => {
          const { requestId } = find(asker, params.id);
          requests.decide(readers.toDecide(asker, requestId, ifMatch), move, asker, body);
          return again(asker, params.id);
        }),
    });

  /** What a phone sends after it was offline names no version. */
  const expected = (requestId: string, ifMatch: number) =>
    requests.all.expect(requestId, ifMatch || requests.all.get(requestId).version);

  route("POST /me/leave-requests/:id/withdraw", {
    answer: LeaveRequest,
    handle: ({ asker, params, ifMatch }) =>
      inOwnWords(() => {
        requests.withdraw(expected(mine(asker, params.id).requestId, ifMatch), asker);
        return again(asker, params.id);
      }),
  });

  route("POST /me/leave-requests/:id/cancel", {
    answer: LeaveRequest,
    handle: ({ asker, params, ifMatch }) =>
      inOwnWords(() => {
        const row = mine(asker, params.id);
        expected(row.requestId, ifMatch);
        if (row.startDate <= clock.today()) throw new Refusal("LEAVE_INVALID_TRANSITION");
        leave.callOff(asker, row, "cancelled");
        return again(asker, params.id);
      }),
  });

  route("POST /leave-requests/:id/revoke", {
    body: ReasonInput,
    answer: LeaveRequest,
    handle: ({ asker, params, ifMatch, body }) =>
      inOwnWords(() => {
        const row = find(asker, params.id);
        asker.demand("leave.approve", row.employeeId);
        requests.all.expect(row.requestId, ifMatch);
        leave.callOff(asker, row, "revoked", body);
        return again(asker, params.id);
      }),
  });
}
