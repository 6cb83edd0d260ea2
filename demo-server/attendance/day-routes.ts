/*
 * Answers questions about attendance: a person's days and month, the days of many people, doubtful
 * days, today's team and the raw punches. Handlers fix the period and the people the asker may
 * see, have the days worked out for each, and filter before cutting a page. Days come from `days`,
 * month sums from `monthTotals` and the present moment from `presence`, so little is reckoned here
 * beyond picking and sorting.
 */
import { DailyAttendance, type exceptionKinds } from "../../src/contracts/attendance-days";
import {
  AttendanceExceptionListQuery,
  DailyAttendanceListQuery,
  MyAttendanceQuery,
} from "../../src/contracts/attendance-days-bodies";
import { AttendanceMonthSummary } from "../../src/contracts/attendance-months";
import { AttendanceMonthQuery } from "../../src/contracts/attendance-months-bodies";
import { MyDayAttendance } from "../../src/contracts/my-day";
import { Punch } from "../../src/contracts/punches";
import { PunchListQuery } from "../../src/contracts/punches-bodies";
import { TeamTodayBoard } from "../../src/contracts/team-today";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { addDays } from "../core/clock";
import { takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";

type Exception = (typeof exceptionKinds)[number];

/** What is missing in a finished day, or doubtful. */
const exceptionsIn: Record<Exception, (day: DailyAttendance) => unknown> = {
  // The keys double as the values of the `kind` filter, and the record type demands a test for
  // each kind. One day can match several, such as late and incomplete.
  absent: ({ status }) => status === "absent",
  incomplete: ({ status }) => status === "incomplete",
  late: ({ lateMinutes }) => lateMinutes > 0,
  early_leave: ({ earlyLeaveMinutes }) => earlyLeaveMinutes > 0,
  review: ({ reviewFlags }) => reviewFlags.length > 0,
};
/**
 * Used when no kind is named: one matching test is enough.
 */
const isException = (day: DailyAttendance) => Object.values(exceptionsIn).some((test) => test(day));

export function dayRoutes(route: Route, company: Company) {
  const { clock, days, employees, monthTotals, presence, punches } = company;
  const self = ({ employeeId }: Asker) => {
    if (!employeeId) throw new Refusal("FORBIDDEN");
    return employeeId;
  };
  const checkPeriod = (from: string, to: string) => {
    // Dates compare as text. From 2026-01-01 the last end allowed is 2027-01-02, 366 days on; this
    // bounds how many days are worked out for each person.
    if (to < from || to > addDays(from, 366)) throw wrongField("to", "INVALID_VALUE");
  };

  /** The people whose days the reader may see, in a branch or department where one is named. */
  const readable = (asker: Asker, { employeeId, branchId, departmentId }: Partial<Record<string, string | number>>) =>
    (employeeId ? [employees.get(String(employeeId))] : employees.all()).filter(
      (one) =>
        (!branchId || one.branchId === branchId) &&
        (!departmentId || one.departmentId === departmentId) &&
        asker.may("dailyAttendance.read", one.id),
    );

  route("GET /me/attendance", {
    needs: "dailyAttendance.read",
    query: MyAttendanceQuery,
    answer: pageOf(DailyAttendance),
    handle: ({ asker, query: { from, to } }) => {
      checkPeriod(from, to);
      // The bounded period goes out whole, so there is no cursor to follow.
      return { data: days.daysFor(self(asker), from, to), nextCursor: null };
    },
  });

  route("GET /me/attendance/today", {
    answer: MyDayAttendance,
    handle: ({ asker }) => presence.myDay(self(asker)),
  });

  route("GET /me/attendance/summary", {
    needs: "dailyAttendance.read",
    query: AttendanceMonthQuery,
    answer: AttendanceMonthSummary,
    handle: ({ asker, query: { month } }) => monthTotals.summaryOf(self(asker), month),
  });

  route("GET /employees/:id/attendance/summary", {
    query: AttendanceMonthQuery,
    answer: AttendanceMonthSummary,
    handle: ({ asker, params, query: { month } }) => {
      // The right is demanded for this one employee, where the route for one's own summary asks
      // for it in general.
      asker.demand("dailyAttendance.read", employees.get(params.id).id);
      return monthTotals.summaryOf(params.id, month);
    },
  });

  route("GET /attendance/daily", {
    needs: "dailyAttendance.read",
    query: DailyAttendanceListQuery,
    answer: pageOf(DailyAttendance),
    handle: ({ asker, query: { date, status, limit, cursor, ...query } }) => {
      // `date` stands in for whichever end is not given, and today for both if there is no date
      // either: date=2026-06-11 alone gives that single day. What is left over in `whose` picks
      // the people.
      const { from = date ?? clock.today(), to = date ?? clock.today(), ...whose } = query;
      checkPeriod(from, to);
      // People are narrowed down first, so no days are worked out for those the asker may not see.
      const found = readable(asker, whose).flatMap(({ id }) => days.daysFor(id, from, to));
      return takePage(
        found.filter((day) => !status || day.status === status),
        { limit, cursor },
      );
    },
  });

  route("GET /attendance/exceptions", {
    needs: "dailyAttendance.read",
    query: AttendanceExceptionListQuery,
    answer: pageOf(DailyAttendance),
    handle: ({ asker, query: { from, to, kind, limit, cursor, ...whose } }) => {
      checkPeriod(from, to);
      // The chosen test is used as a plain truth value, for one kind or for any of them.
      const test = kind ? exceptionsIn[kind] : isException;
      const found = readable(asker, whose).flatMap(({ id }) => days.daysFor(id, from, to));
      // Days that are not final are left out, since a person still at work would otherwise look
      // incomplete. The latest days come first; within a day the order of the people is kept.
      return takePage(
        found.filter((day) => day.final && test(day)).sort((one, other) => other.workDate.localeCompare(one.workDate)),
        { limit, cursor },
      );
    },
  });

  route("GET /attendance/team-today", {
    needs: "dailyAttendance.read",
    answer: TeamTodayBoard,
    // The board leaves out the asker and whoever is not employed today.
    handle: ({ asker }) =>
      presence.board(
        employees.where(
          ({ id }) =>
            id !== asker.employeeId && days.isEmployed(id, clock.today()) && asker.may("dailyAttendance.read", id),
        ),
      ),
  });

  route("GET /punches", {
    needs: "punch.read",
    query: PunchListQuery,
    answer: pageOf(Punch),
    handle: ({ asker, query: { employeeId, from = "", to = clock.today(), source, flag, ...page } }) => {
      // The result is dropped on purpose: working out the days can itself add punches, so it must
      // come before the punches are read. It needs both a person and a start.
      if (employeeId && from) days.daysFor(employeeId, from, to); // who punches there by themselves has done so now
      const found = (employeeId ? punches.of(employeeId) : punches.all())
        .filter((punch) => asker.may("punch.read", punch.employeeId))
        .filter((punch) => (!source || punch.source === source) && (!flag || punch.flags.includes(flag)))
        .filter((punch) => {
          // A punch is filtered by the work day it belongs to, not by its calendar date, so one
          // made after midnight can count for the shift of the evening before.
          const day = days.workDayOf(punch.employeeId, punch.punchedAt);
          return day >= from && day <= to;
        })
        .sort((one, other) => one.punchedAt.localeCompare(other.punchedAt));
      // The page is cut from the sorted list, earliest punch first.
      return takePage(found, page);
    },
  });
}
