/*
 * Keeps overtime entries, which come from finished days or are entered by hand, and carries them
 * through approval. An entry and its request point at each other: the request holds the entry's id
 * from the start, and the entry gets the request's id once it is filed. From then on the handlers
 * given to requests.define change the entry when the request is approved, rejected or withdrawn.
 * settle adds computed entries and brings them up to date, and the routes list entries and pass
 * decisions on to the request.
 */
import { Overtime } from "../../src/contracts/overtime";
import { DecideOvertime, OvertimeListQuery } from "../../src/contracts/overtime-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { addDays } from "../core/clock";
import { takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import type { MakeTable } from "../core/table";
import type { RequestRow } from "../requests/engine";
import type { ClosedMonths } from "./closed-months";
import type { Days } from "./days";
import type { Plans } from "./days-area";
import { decideRequest } from "./decide-request";

export type OvertimeRow = Overtime & {
  /** null: nobody has to approve it. */
  requestId: string | null;
};
type Parts = Plans & { days: Days; closedMonths: ClosedMonths };

/** The work beyond the shifts, which counts once it is approved. */
export function setUpOvertime(table: MakeTable, parts: Parts) {
  const { clock, closedMonths, days, employees, passingTime, policyOn, requests } = parts;
  const entries = table<OvertimeRow>("overtime", "NOT_FOUND");
  const entryOf = ({ entityId }: RequestRow) => entries.get(entityId ?? "");
  const blank = { approvedQuantity: null, paidQuantity: "0", decidedBy: null, decidedAt: null, decisionNote: null };

  const add = (fields: Pick<Overtime, "employeeId" | "workDate" | "kind" | "origin" | "computedQuantity">) =>
    entries.add({ ...blank, ...fields, status: "pending", requestId: null });
  // The entry has to exist before this call, because the request carries its id; filed then writes
  // the link back.
  const submit = ({ id, employeeId }: OvertimeRow) =>
    requests.submit({
      type: "overtime",
      by: null,
      subjectEmployeeId: employeeId,
      entityType: "overtime",
      entityId: id,
      filed: (request) => void entries.set(id, { requestId: request.id }),
    });

  /** Writes down what a finished day shows, or shows now. What was decided stays. */
  function settle(employeeId: string, day: string) {
    const found = days.dayFor(employeeId, day);
    // A day that is still running may yet change, and a closed month must keep its figures, so
    // neither is touched.
    if (!found?.final || closedMonths.isClosed(employeeId, day)) return;
    const known = entries.of(employeeId).filter(({ workDate, origin }) => workDate === day && origin === "computed");
    for (const one of found.overtime) {
      // Minutes become hours as text, so 90 minutes give "1.5"; what is counted in days is taken
      // as it is.
      const computedQuantity = "minutes" in one ? String(one.minutes / 60) : one.days;
      // There is at most one new entry for a kind that has none yet on this day. A pending one
      // takes the new quantity, and a decided one is left alone, so settling the same day again
      // does not double it.
      const before = known.find(({ kind }) => kind === one.kind);
      if (before?.status === "pending") entries.set(before.id, { computedQuantity });
      if (before) continue;
      const entry = add({ employeeId, workDate: day, kind: one.kind, origin: "computed", computedQuantity });
      // The policy of the employee's branch on that very day decides. Without required approval
      // the entry counts at once with its full quantity and never gets a request.
      if (policyOn(employees.get(employeeId).branchId, day).overtimeApproval === "required") submit(entry);
      else entries.set(entry.id, { status: "approved", approvedQuantity: computedQuantity });
    }
    // Entries that the day no longer shows, for instance after a correction. Those still pending
    // lose their request, and the withdrawn handler below then removes the entry.
    const gone = known.filter(
      ({ kind, status }) => status === "pending" && !found.overtime.some((one) => one.kind === kind),
    );
    for (const { requestId } of gone) if (requestId) requests.withdraw(requests.all.get(requestId), null);
  }
  const start = clock.today(); // what was before is told by the company's past
  passingTime.eachDay(() => {
    // Settles yesterday once the date has moved on. Started on 2026-04-05, it does nothing that
    // day and settles 2026-04-05 on 2026-04-06.
    if (clock.today() > start) for (const { id } of employees.all()) settle(id, addDays(clock.today(), -1));
  });

  const decided =
    (status: "approved" | "rejected"): NonNullable<Parameters<typeof requests.define>[1]["on"]>["approved"] =>
    (request, decision) => {
      const { id, computedQuantity, employeeId, workDate } = entryOf(request);
      closedMonths.demandOpen(employeeId, workDate);
      const asked = (decision?.fields as { approvedQuantity?: string } | undefined)?.approvedQuantity;
      // An approver may grant less than was computed but not more. Of "1.5", asking for "2" is
      // refused, "1" grants 1, and naming no quantity grants the whole 1.5.
      if (Number(asked ?? 0) > Number(computedQuantity)) throw wrongField("approvedQuantity", "TOO_BIG");
      const approvedQuantity = status === "approved" ? (asked ?? computedQuantity) : null;
      // A request may be finished without a decision by a person; the entry then keeps null for
      // who decided and why.
      const { decidedBy = null, reason: decisionNote = null } = decision ?? {};
      entries.set(id, { status, approvedQuantity, decidedBy, decidedAt: clock.now(), decisionNote });
    };

  requests.define("overtime", {
    // Entered by hand, for work that no punch shows.
    file: ({ data, subjectEmployeeId: employeeId }) => {
      // Without a date or quantity the entry is for today and has the quantity "1".
      const { fromDate: workDate = clock.today(), quantity = "1" } = (data ?? {}) as Record<string, string>;
      const { id } = add({ employeeId, workDate, kind: "regular", origin: "manual", computedQuantity: quantity });
      const filed = (request: RequestRow) => void entries.set(id, { requestId: request.id });
      return { entityType: "overtime", entityId: id, filed };
    },
    on: {
      approved: decided("approved"),
      rejected: decided("rejected"),
      withdrawn: (request) => void entries.remove(entryOf(request).id),
    },
    dates: (request) => {
      // Uses peek because withdrawing removes the entry while the request can still be asked for
      // its dates; both are then undefined.
      const day = entries.peek(request.entityId)?.workDate;
      return { fromDate: day, toDate: day };
    },
    news: (request, status) => ({
      kind: "attendance.overtimeDecided",
      params: { date: entryOf(request).workDate, status },
    }),
    audited: {
      name: "attendance.overtime",
      record: entryOf,
      verbs: { approved: "decided", rejected: "decided" },
    },
  });

  return { entries, settle };
}

export function overtimeRoutes(route: Route, company: Company) {
  const { entries } = company.overtime;
  const shown = (row: OvertimeRow) => {
    // Where there is a request, its version and time are shown instead of the entry's own, since a
    // decision is made on the request. Entries without one show their own.
    const { version, updatedAt } = company.requests.all.peek(row.requestId ?? "") ?? row;
    return { ...row, version, updatedAt };
  };
  const mayRead = (asker: Asker, { employeeId }: OvertimeRow) => asker.may("overtime.approve", employeeId);

  route("GET /overtime", {
    needs: "overtime.approve",
    query: OvertimeListQuery,
    answer: pageOf(Overtime),
    handle: ({ asker, query: { from = "", to = "9", status, employeeId, ...page } }) => {
      // The defaults "" and "9" enclose the dates as text. Rows the asker may not read are dropped
      // before the page is cut, so they leave no gaps in it.
      const rows = entries
        .where((row) => row.workDate >= from && row.workDate <= to && (!status || row.status === status))
        .filter((row) => (!employeeId || row.employeeId === employeeId) && mayRead(asker, row))
        .sort((one, other) => other.workDate.localeCompare(one.workDate));
      const { data, nextCursor } = takePage(rows, page);
      return { data: data.map(shown), nextCursor };
    },
  });

  route("POST /overtime/:id/decide", {
    body: DecideOvertime,
    answer: Overtime,
    handle: ({ asker, params, ifMatch, body }) => {
      const row = entries.get(params.id);
      // An entry out of the asker's reach is answered like one that does not exist.
      if (!mayRead(asker, row)) throw new Refusal("NOT_FOUND");
      decideRequest(company, asker, row, ifMatch, body);
      // Read again, because row was fetched before the decision was written.
      return shown(entries.get(row.id));
    },
  });
}
