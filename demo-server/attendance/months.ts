/*
 * Works out what still stands in the way of closing a company's month, and closes, reopens and
 * locks that month. The state lives in the rows of closedMonths, and a month without a row is
 * listed as open. Closing takes a month from open to closed, reopening takes it back, and locking,
 * which has no route here, ends both. Closing and reopening go through audit together with the row
 * as it was before, and all three publish the same event. The routes for readiness, closing and
 * reopening demand the widest scope first.
 */
import { AttendanceMonth, MonthCloseBlockerSummary } from "../../src/contracts/attendance-months";
import {
  AttendanceMonthQuery,
  CloseAttendanceMonth,
  MonthReadinessQuery,
  ReopenAttendanceMonth,
} from "../../src/contracts/attendance-months-bodies";
import type { ReasonInput } from "../../src/contracts/body";
import { pageOf } from "../../src/contracts/values";
import type { Company, Ground } from "../company";
import type { Asker } from "../core/access";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import type { ClosedMonths } from "./closed-months";
import { lastDayOf, type makeMonthTotals } from "./month-totals";

type Parts = Ground & { closedMonths: ClosedMonths; monthTotals: ReturnType<typeof makeMonthTotals> };

/** The months of the companies, which are closed before payroll takes them. */
export function makeMonths({ audit, clock, closedMonths, employees, events, monthTotals }: Parts) {
  const { find, rows } = closedMonths;

  function readinessOf(legalEntityId: string, month: string) {
    // Whoever is employed on at least one day of the month belongs to it. Dates are compared as
    // text, and "9" stands in for an open end because it sorts after dates that begin with 2. For
    // 2026-04 someone who left on 2026-04-01 still counts, and someone who left on 2026-03-31 does
    // not.
    const people = employees.where(
      (one) =>
        one.legalEntityId === legalEntityId &&
        one.hireDate <= lastDayOf(month) &&
        (one.endDate ?? "9") >= `${month}-01`,
    );
    const found = people.map(({ id }) => ({ employeeId: id, blockers: monthTotals.blockersOf(id, month) }));
    const counts: Record<string, number> = {};
    // Counts blockers, not people: two blockers with the same code on one person add 2. A code
    // that nobody has is absent, so close can take an empty object to mean that nothing blocks.
    for (const { code } of found.flatMap(({ blockers }) => blockers)) counts[code] = (counts[code] ?? 0) + 1;
    return { legalEntityId, month, counts, employees: found };
  }

  const isOpen = (legalEntityId: string, month: string) => closedMonths.statusOf(legalEntityId, month) === "open";
  const publish = () => events.publish("attendance.month.changed");

  return {
    readinessOf,
    // A locked month counts as closed here too, since anything but "open" does.
    isClosed: (legalEntityId: string, month: string) => !isOpen(legalEntityId, month),

    close(by: Asker, legalEntityId: string, month: string, isForced = false, body: ReasonInput = {}) {
      if (!isOpen(legalEntityId, month)) throw new Refusal("ATTENDANCE_MONTH_CLOSED");
      const isBlocked = Object.keys(readinessOf(legalEntityId, month).counts).length > 0;
      if (isBlocked && !isForced) throw new Refusal("ATTENDANCE_MONTH_HAS_BLOCKERS");
      const before = find(legalEntityId, month);
      // What is kept as forced is whether there were blockers, not whether the caller asked for
      // force. Forcing a month without blockers is recorded as false.
      const closed = { status: "closed" as const, closedAt: clock.now(), closedBy: by.user.id, forced: isBlocked };
      const own = { legalEntityId, month, lockedAt: null, payrollRunId: null };
      publish();
      return audit("attendance.month.closed", {
        by,
        body,
        before,
        // The first closing of a month adds its row; closing it again after a reopening changes
        // the row that is there.
        change: () => (before ? rows.set(before.id, closed) : rows.add({ ...own, ...closed })),
      });
    },

    reopen(by: Asker, legalEntityId: string, month: string, body: ReasonInput) {
      const before = find(legalEntityId, month);
      if (before?.status === "locked") throw new Refusal("ATTENDANCE_MONTH_LOCKED");
      // A month that was never closed has no row, so it ends here as well as one that was
      // reopened.
      if (before?.status !== "closed") throw new Refusal("ATTENDANCE_INVALID_TRANSITION");
      const change = () => rows.set(before.id, { status: "open", closedAt: null, closedBy: null, forced: false });
      publish();
      return audit("attendance.month.reopened", { by, body, before, change });
    },

    /** Payroll has paid by it: it stays as it is. */
    lock(legalEntityId: string, month: string, payrollRunId: string | null) {
      const row = find(legalEntityId, month);
      // Without a row there is nothing to lock, and no row is added; the event goes out all the
      // same.
      if (row) rows.set(row.id, { status: "locked", lockedAt: clock.now(), payrollRunId });
      publish();
    },
  };
}

export function monthRoutes(route: Route, company: Company) {
  const { closedMonths, legalEntities, months } = company;
  /** Whoever closes a month does so for everybody in it. */
  const demandAll = (asker: Asker) => {
    const isAll = asker.permissions.some(
      ({ permission, scopes }) => permission === "dailyAttendance.manage" && scopes.includes("all"),
    );
    if (!isAll) throw new Refusal("FORBIDDEN");
  };
  // Stands for a month that has no row yet; the null id and version 0 tell it from a stored one.
  const unknown = { id: null, version: 0, status: "open", closedAt: null, closedBy: null, forced: false } as const;

  route("GET /attendance-months", {
    needs: "dailyAttendance.read",
    query: AttendanceMonthQuery,
    answer: pageOf(AttendanceMonth),
    handle: ({ query: { month } }) => ({
      data: legalEntities.all().map(
        ({ id }) =>
          closedMonths.find(id, month) ?? {
            ...unknown,
            legalEntityId: id,
            month,
            lockedAt: null,
            payrollRunId: null,
          },
      ),
      nextCursor: null,
    }),
  });

  route("GET /attendance-months/readiness", {
    query: MonthReadinessQuery,
    answer: MonthCloseBlockerSummary,
    handle: ({ asker, query: { legalEntityId, month } }) => {
      demandAll(asker);
      return months.readinessOf(legalEntities.get(legalEntityId).id, month);
    },
  });

  route("POST /attendance-months/close", {
    body: CloseAttendanceMonth,
    answer: AttendanceMonth,
    handle: ({ asker, body: { legalEntityId, month, force, ...reason } }) => {
      demandAll(asker);
      return months.close(asker, legalEntities.get(legalEntityId).id, month, force, reason);
    },
  });

  route("POST /attendance-months/reopen", {
    body: ReopenAttendanceMonth,
    answer: AttendanceMonth,
    handle: ({ asker, body: { legalEntityId, month, ...reason } }) => {
      demandAll(asker);
      return months.reopen(asker, legalEntityId, month, reason);
    },
  });
}
