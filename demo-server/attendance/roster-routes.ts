/*
 * Lets planners create, fill and publish the rosters of departments, and shows people what their
 * own department works. Changes run in one order: changeable fetches the period and checks it
 * against ifMatch, demand checks the asker's reach, and audit wraps the change itself. Entries by
 * hand, copies and patterns all end as a list of changes for rosters.save. told then publishes the
 * event and answers with the period, its entries and its warnings. Publishing is a step of its
 * own, and from then on the people concerned are notified.
 */
import type { Permission } from "../../src/contracts/permissions";
import { Roster, TeamRoster } from "../../src/contracts/rosters";
import {
  ApplyRosterPattern,
  CopyRoster,
  CreateRoster,
  RosterListQuery,
  SaveRosterEntries,
  TeamRosterQuery,
} from "../../src/contracts/rosters-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { addDays } from "../core/clock";
import { takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import { warningsOf } from "./roster-warnings";
import { isWithin, type RosterRow } from "./rosters";

/**
 * In days, counting the first and the last. A roster from 2026-04-01 may run to 2026-05-12;
 * 2026-05-13 is refused.
 */
const longestPeriod = 42;

export function rosterRoutes(route: Route, company: Company) {
  const { audit, clock, closedMonths, departments, employees, events, notify, rosters, userOf, workSchedules } =
    company;
  const { periods, changeable, daysOf, entriesOf, peopleOf } = rosters;

  /** Whoever may plan for one of its people plans for the department. */
  const reaches = (asker: Asker, permission: Permission, departmentId: string) =>
    peopleOf(departmentId).some(({ id }) => id !== asker.employeeId && asker.may(permission, id));
  // Having reach over oneself alone is not enough, because reaches leaves the asker out.
  function demand(asker: Asker, row: Pick<RosterRow, "departmentId">) {
    if (!reaches(asker, "roster.manage", row.departmentId)) throw new Refusal("FORBIDDEN");
  }

  const shown = (row: RosterRow): Roster => ({
    ...row,
    entries: entriesOf(row),
    warnings: row.status === "locked" ? [] : warningsOf(company, row),
  });
  const told = (row: RosterRow) => {
    events.publish("attendance.roster.changed");
    return shown(row);
  };

  route("GET /rosters", {
    needs: "roster.read",
    query: RosterListQuery,
    answer: pageOf(Roster),
    handle: ({ asker, query: { departmentId, from = "", to = "9", ...page } }) => {
      // Finds periods that overlap the range asked for, not just those inside it. The defaults ""
      // and "9" leave the range open, as dates are compared as text.
      const found = periods.where(
        (row) =>
          (!departmentId || row.departmentId === departmentId) &&
          row.fromDate <= to &&
          row.toDate >= from &&
          reaches(asker, "roster.read", row.departmentId),
      );
      return takePage(
        found.sort((one, other) => other.fromDate.localeCompare(one.fromDate)),
        page,
      );
    },
  });

  route("GET /rosters/:id", {
    needs: "roster.read",
    answer: Roster,
    handle: ({ asker, params }) => {
      const row = periods.get(params.id);
      // Reading answers as if the roster did not exist, while the changes below answer
      // "FORBIDDEN".
      if (!reaches(asker, "roster.read", row.departmentId)) throw new Refusal("NOT_FOUND");
      return shown(row);
    },
  });

  route("POST /rosters", {
    needs: "roster.manage",
    body: CreateRoster,
    answer: Roster,
    handle: ({ asker, body: { coverage = null, ...body } }) => {
      departments.get(body.departmentId);
      demand(asker, body);
      if (body.toDate < body.fromDate || body.toDate >= addDays(body.fromDate, longestPeriod))
        throw wrongField("toDate", "INVALID_VALUE");
      // A department has at most one period for a day, whatever its status. With one from the 1st
      // to the 14th, a new one may begin on the 15th but not on the 14th.
      const isTaken = periods.find(
        (row) => row.departmentId === body.departmentId && daysOf(body).some((day) => isWithin(row, day)),
      );
      if (isTaken) throw wrongField("fromDate", "INVALID_VALUE");
      const row = { ...body, coverage, status: "draft", publishedAt: null } as const;
      return told(audit("attendance.roster.created", { by: asker, change: () => periods.add(row) }));
    },
  });

  route("PUT /rosters/:id/entries", {
    needs: "roster.manage",
    body: SaveRosterEntries,
    answer: Roster,
    handle: ({ asker, params, ifMatch, body }) => {
      const before = changeable(params.id, ifMatch);
      demand(asker, before);
      const isOut = before.status === "published";
      // People already rely on a published roster, so changing it by hand takes a reason; a draft
      // does not.
      if (isOut && !body.reasonCode) throw new Refusal("REASON_REQUIRED");
      // Goes through all entries before anything is saved, so one entry in a closed month refuses
      // the whole request.
      for (const { employeeId, workDate } of body.entries) closedMonths.demandOpen(employeeId, workDate);
      const row = audit("attendance.roster.changed", {
        by: asker,
        body,
        before,
        beside: { changes: body.entries.length },
        change: () => rosters.save(before, body.entries),
      });
      for (const { employeeId, workDate: date } of isOut ? body.entries : []) {
        const user = userOf(employeeId);
        // Told for a published roster and for days from today on, with one notice for each entry.
        // Employees without a user are passed over.
        if (user && date >= clock.today()) notify([user], "roster.changed", { date });
      }
      return told(row);
    },
  });

  route("POST /rosters/:id/copy-from", {
    needs: "roster.manage",
    body: CopyRoster,
    answer: Roster,
    handle: ({ asker, params, ifMatch, body }) => {
      const before = changeable(params.id, ifMatch);
      demand(asker, before);
      const source = periods.get(body.sourceRosterPeriodId);
      if (source.departmentId !== before.departmentId) throw wrongField("sourceRosterPeriodId", "INVALID_VALUE");
      const people = peopleOf(before.departmentId).map(({ id }) => id);
      /** The same weekday, as late as the source has one. */
      const sourceDay = (day: string) => {
        // Steps back by whole weeks, which keeps the weekday. With a source from 2026-04-05 to
        // 2026-04-11, the 22nd goes to the 15th and then to the 8th.
        while (day > source.toDate) day = addDays(day, -7);
        return day;
      };
      const changes = daysOf(before).flatMap((workDate) =>
        people.flatMap((employeeId) => {
          const entry = rosters.entryIn(source.id, employeeId, sourceDay(workDate));
          // Where the source has no entry, no change is made for that person and day.
          return entry ? { employeeId, workDate, shiftId: entry.shiftId } : [];
        }),
      );
      return told(
        audit("attendance.roster.changed", { by: asker, before, change: () => rosters.save(before, changes) }),
      );
    },
  });

  route("POST /rosters/:id/apply-pattern", {
    needs: "roster.manage",
    body: ApplyRosterPattern,
    answer: Roster,
    handle: ({ asker, params, ifMatch, body }) => {
      const before = changeable(params.id, ifMatch);
      demand(asker, before);
      const { cycle, anchorDate } = workSchedules.get(body.workScheduleId);
      // A schedule without a cycle or a day to count from cannot tell which shift falls on a date.
      if (!cycle || !anchorDate) throw wrongField("workScheduleId", "INVALID_VALUE");
      const shiftOn = (day: string) => {
        // Both dates are read as midnight UTC, so the difference is a number of whole days; the
        // offset moves the person along the cycle.
        const passed = Math.round((Date.parse(day) - Date.parse(anchorDate)) / 86_400_000) + (body.cycleOffset ?? 0);
        // The remainder is negative for days before the anchor, so the length is added once more.
        // In a cycle of 4, the day before the anchor gives -1, then 3, which is the last place.
        return cycle[((passed % cycle.length) + cycle.length) % cycle.length] ?? null;
      };
      // Days before fromDate keep what they have. Unlike copying, this also writes the days
      // without a shift, as null.
      const changes = daysOf(before)
        .filter((day) => day >= body.fromDate)
        .flatMap((workDate) =>
          body.employeeIds.map((employeeId) => ({ employeeId, workDate, shiftId: shiftOn(workDate) })),
        );
      return told(
        audit("attendance.roster.changed", { by: asker, before, change: () => rosters.save(before, changes) }),
      );
    },
  });

  route("POST /rosters/:id/publish", {
    needs: "roster.manage",
    answer: Roster,
    handle: ({ asker, params, ifMatch }) => {
      const before = changeable(params.id, ifMatch);
      demand(asker, before);
      // A period is published once; later changes go through the entries and are told one by one.
      if (before.status !== "draft") throw new Refusal("CONFLICT");
      const change = () => periods.set(before.id, { status: "published", publishedAt: clock.now() });
      const row = audit("attendance.roster.published", { by: asker, before, change });
      // A set, so that somebody with many entries gets one notice. People without entries in the
      // period get none.
      const people = new Set(entriesOf(row).map(({ employeeId }) => employeeId));
      const dates = { dateFrom: row.fromDate, dateTo: row.toDate };
      notify(
        [...people].flatMap((id) => userOf(id) ?? []),
        "roster.published",
        dates,
      );
      return told(row);
    },
  });

  /** What the people of one's department work, as far as it is published. */
  route("GET /me/team-roster", {
    needs: "roster.read",
    query: TeamRosterQuery,
    answer: TeamRoster,
    handle: ({ asker, query: { from, to } }) => {
      const self = employees.peek(asker.employeeId);
      if (!self?.departmentId) throw new Refusal("FORBIDDEN");
      // A range that is too long is not refused but shrinks to its first day. From 2026-04-01, an
      // end on 2026-05-12 is kept, and one on 2026-05-13 leaves just 2026-04-01.
      const days = daysOf({ fromDate: from, toDate: to < addDays(from, longestPeriod) ? to : from });
      // Puts the asker first. The comparison is by identity, so it needs peopleOf to give the same
      // objects as employees.peek.
      const team = peopleOf(self.departmentId).sort((one, other) => Number(other === self) - Number(one === self));
      return {
        data: team.flatMap(({ id, nameAr, nameEn }) =>
          days.flatMap((workDate) => {
            const entry = rosters.entryOn(id, workDate);
            return entry ? { employeeId: id, nameAr, nameEn, workDate, shiftId: entry.shiftId } : [];
          }),
        ),
      };
    },
  });
}
