/*
 * Puts attendance corrections on the server's routes: employees list, ask for and cancel their
 * own, while others list, file and decide them for people they have rights over. Handlers settle
 * who is asking and what they may see, then leave the change itself to the corrections and
 * requests of the company. Rows go out through `shown`, which gives them the version that a later
 * cancel or decide has to name.
 */
import { AttendanceCorrection } from "../../src/contracts/attendance-corrections";
import {
  CorrectionListQuery,
  FileCorrection,
  MyCorrectionListQuery,
  RequestCorrection,
} from "../../src/contracts/attendance-corrections-bodies";
import { AttendanceDecision } from "../../src/contracts/attendance-decision-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { type PageQuery, takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import type { CorrectionRow } from "./corrections";
import { decideRequest } from "./decide-request";

type Filters = PageQuery & { status?: string; from?: string; to?: string };

export function correctionRoutes(route: Route, company: Company) {
  const { corrections, requests } = company;
  const { rows, shown } = corrections;

  /** The latest days first. */
  const listed = (found: CorrectionRow[], { status, from = "", to = "9", ...page }: Filters) => {
    // Dates are compared as text, so the defaults leave the range open: "" sorts before
    // "2026-06-11" and "9" after it. Filtering makes a new array, so sorting leaves the caller's
    // list as it was.
    const fitting = found
      .filter((row) => (!status || row.status === status) && row.workDate >= from && row.workDate <= to)
      .sort((one, other) => other.workDate.localeCompare(one.workDate));
    // Pages are cut after filtering and sorting, and only the rows of this page are looked up for
    // their request's version.
    const { data, nextCursor } = takePage(fitting, page);
    return { data: data.map(shown), nextCursor };
  };
  // An account may have no employee behind it; such a one has nothing of its own to list or ask
  // for.
  const self = ({ employeeId }: Asker) => {
    if (!employeeId) throw new Refusal("FORBIDDEN");
    return employeeId;
  };

  route("GET /me/attendance-corrections", {
    query: MyCorrectionListQuery,
    answer: pageOf(AttendanceCorrection),
    handle: ({ asker, query }) => listed(rows.of(self(asker)), query),
  });

  route("POST /me/attendance-corrections", {
    body: RequestCorrection,
    answer: AttendanceCorrection,
    // The id is the sender's own and travels apart from the body, so that a repeated sending can
    // be recognised. `duplicate` is set only when the row was there already.
    handle: ({ asker, body: { id, ...body } }) => {
      const row = corrections.request(asker, self(asker), body, id);
      return { ...shown(row), duplicate: row.duplicate };
    },
  });

  route("POST /me/attendance-corrections/:id/cancel", {
    answer: AttendanceCorrection,
    handle: ({ asker, params, ifMatch }) => {
      const row = rows.get(params.id);
      // Somebody else's correction gets the same refusal as one that cannot be found, so the
      // answer does not give away that it exists.
      if (row.employeeId !== asker.employeeId) throw new Refusal("NOT_FOUND");
      if (row.status !== "pending") throw new Refusal("ATTENDANCE_INVALID_TRANSITION");
      // A pending row waits on a request, and it is the request that is withdrawn. The row becomes
      // "cancelled" through the `withdrawn` rule in corrections.ts, which is why it is read again
      // for the answer.
      const request = requests.all.get(row.requestId ?? "");
      // What a phone sends after it was offline names no version.
      requests.withdraw(requests.all.expect(request.id, ifMatch || request.version), asker);
      return shown(rows.get(row.id));
    },
  });

  route("GET /attendance-corrections", {
    needs: "dailyAttendance.read",
    query: CorrectionListQuery,
    answer: pageOf(AttendanceCorrection),
    handle: ({ asker, query: { employeeId, ...filters } }) => {
      // The right to read is tested row by row before paging, so hidden rows neither fill a page
      // nor leave gaps in it.
      const found = employeeId ? rows.of(employeeId) : rows.all();
      return listed(
        found.filter((row) => corrections.mayRead(asker, row)),
        filters,
      );
    },
  });

  route("POST /attendance-corrections", {
    body: FileCorrection,
    answer: AttendanceCorrection,
    handle: ({ asker, body: { employeeId, ...body } }) => {
      // The right must hold for this very employee, and is demanded before anything is written.
      asker.demand("dailyAttendance.manage", employeeId);
      return shown(corrections.make(asker, employeeId, body));
    },
  });

  route("POST /attendance-corrections/:id/decide", {
    body: AttendanceDecision,
    answer: AttendanceCorrection,
    handle: ({ asker, params, ifMatch, body }) => {
      const row = rows.get(params.id);
      // Whoever may not read the correction is told NOT_FOUND before the decision is looked at.
      if (!corrections.mayRead(asker, row)) throw new Refusal("NOT_FOUND");
      decideRequest(company, asker, row, ifMatch, body);
      return shown(rows.get(row.id));
    },
  });
}
