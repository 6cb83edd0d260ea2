import type { Company } from "../company";
import type { Route } from "../core/server";
import type { MakeTable, Table } from "../core/table";
import type { Office } from "../requests/area";
import { makeClosedMonths } from "./closed-months";
import { correctionRoutes } from "./correction-routes";
import { setUpCorrections } from "./corrections";
import { dayRoutes } from "./day-routes";
import { makeDays } from "./days";
import { makeHabits } from "./habits";
import type { setUpLeave } from "./leave";
import { makeMonthTotals } from "./month-totals";
import { makeMonths, monthRoutes } from "./months";
import { overtimeRoutes, setUpOvertime } from "./overtime";
import { makePresence } from "./presence";
import type { PunchRow } from "./punches";
import type { Schedules } from "./schedules";

/** What stands before anybody comes to work: schedules and leave, and the table that the punches go into. */
export type Plans = Office &
  Schedules &
  Pick<ReturnType<typeof setUpLeave>, "leave" | "leaveRequests"> & { punches: Table<PunchRow> };

/** The days that people work, and all that follows from them: overtime, corrections, months, who is here now. */
export function setUpDays(table: MakeTable, given: Plans) {
  const plans = { ...given, plannedOn: table.remembering(given.plannedOn) }; // each day asks for those around it too
  const habits = makeHabits(table, plans);
  const closedMonths = makeClosedMonths(table, plans);
  const judged = { ...plans, closedMonths, days: makeDays(table, plans, habits) };
  const overtime = setUpOvertime(table, judged);
  const corrections = setUpCorrections(table, { ...judged, overtime });
  const monthTotals = makeMonthTotals(table, { ...judged, habits, overtime, corrections });
  return {
    habits,
    closedMonths,
    days: judged.days,
    overtime,
    corrections,
    monthTotals,
    months: makeMonths({ ...judged, monthTotals }),
    presence: makePresence(judged),
  };
}

export function daysRoutes(route: Route, company: Company) {
  dayRoutes(route, company);
  correctionRoutes(route, company);
  overtimeRoutes(route, company);
  monthRoutes(route, company);
}
