/*
 * Answers what an employee is to do on a day and which attendance rules apply. A roster entry
 * decides first; without one the person's schedule does, read as it was on that day, so that later
 * edits don't rewrite the past. The seeds run during setup and in order: the rosters are seeded
 * from shifts that the schedule seed has put in the table. The result also carries a replacement
 * for the office's workDays, whose rest days follow from these plans while holidays still come
 * from the old one.
 */
import { type AttendancePolicy, defaultPolicy, type PolicyValues } from "../../src/contracts/attendance-policies";
import type { Employee } from "../../src/contracts/employees";
import type { Shift, WorkSchedule } from "../../src/contracts/schedules";
import type { Clock } from "../core/clock";
import { datedRows } from "../core/dated-rows";
import type { MakeTable, Stored } from "../core/table";
import type { Office } from "../requests/area";
import { seedRosters } from "./roster-seed";
import { makeRosters } from "./rosters";
import { seedSchedules } from "./schedule-seed";
import type { Placed } from "./work-days";

/** What a schedule asks of somebody on a day. Holidays, leave and missions come on top of it. */
export type Planned =
  | { type: "shift"; shift: Shift; source: "pattern" | "roster" | "swap" }
  | { type: "flexible"; requiredMinutes: number; core: { start: string; end: string } | null }
  | { type: "hours"; requiredMinutes: number }
  | { type: "rest" }
  | { type: "not_scheduled" };

export type PolicyRow = AttendancePolicy & Stored;

/** What changed rows were before: a change leaves the days before it as they were. */
function makePast<Row extends { id: string }>(clock: Clock) {
  // By row id, oldest first. Each entry holds the row as it stood on the days before until.
  const past = new Map<string, { until: string; row: Row }[]>();
  return {
    keep(row: Row) {
      const known = past.get(row.id) ?? [];
      const until = clock.today();
      // The first row kept on a day wins. After two edits on one day, the earlier days still see
      // what was there before the first of them. So keep has to get the row as it was before the
      // change.
      if (!known.some((one) => one.until === until)) past.set(row.id, [...known, { until, row }]);
    },
    // Takes the first entry that ends after the day. With entries until the 10th and the 20th, the
    // 5th gets the first, the 10th and the 15th get the second, and the 25th gets the current row.
    asOf: (row: Row, day: string) => past.get(row.id)?.find(({ until }) => day < until)?.row ?? row,
  };
}

/** Shifts, who works them when, and the rules by which a day is judged. */
export function setUpSchedules(table: MakeTable, office: Office) {
  const { clock, employees, workDays } = office;
  const shifts = table<Shift>("shifts", "NOT_FOUND");
  const workSchedules = table<WorkSchedule>("work-schedules", "NOT_FOUND");
  const pastShifts = makePast<Shift>(clock);
  const pastSchedules = makePast<WorkSchedule>(clock);
  const shiftAsOf = (id: string, day: string) => pastShifts.asOf(shifts.get(id), day);
  const ownSchedule = seedSchedules(office, shifts, workSchedules);
  const rosters = makeRosters(table, office, shifts);
  seedRosters(office, shifts, rosters);
  // Policies are grouped by branch; those with null as branch are the company's.
  const policies = datedRows(table<PolicyRow>("attendance-policies", "NOT_FOUND"), clock, ({ branchId }) => branchId);

  function scheduleOf(employee: Employee, day: string) {
    // Somebody on a roster has no other schedule to fall back on, so a day without an entry is not
    // scheduled instead of following a weekly pattern.
    if (rosters.isOnRoster(employee.id, day)) return undefined;
    const own = workSchedules.peek(ownSchedule(employee, day));
    return own ?? workSchedules.find(({ isDefault, archivedAt }) => isDefault && !archivedAt);
  }

  /** The one place that knows who is to work on a day, and when. */
  function plannedOn(employeeId: string, day: string): Planned {
    const entry = rosters.entryOn(employeeId, day);
    if (entry?.shiftId)
      return {
        type: "shift",
        shift: shiftAsOf(entry.shiftId, day),
        source: entry.isSwapped ? "swap" : "roster",
      };
    // An entry without a shift is a planned day of rest, unlike a missing entry.
    if (entry) return { type: "rest" };
    const row = scheduleOf(employees.get(employeeId), day);
    // A roster schedule says nothing by itself, and the entries have been looked at above.
    if (!row || row.kind === "roster") return { type: "not_scheduled" };
    const schedule = pastSchedules.asOf(row, day);
    if (schedule.kind === "pattern") {
      const { cycle, anchorDate } = schedule;
      // Without an anchor the day counts as its own, which gives the first place of the cycle.
      const passed = Math.round((Date.parse(day) - Date.parse(anchorDate ?? day)) / 86_400_000);
      const length = cycle?.length ?? 1;
      // The remainder of a negative number is negative, so the length is added for days before the
      // anchor. Two days before it, in a cycle of 7: -2 % 7 is -2, plus 7 is 5, which is Friday
      // when the anchor is a Sunday.
      const shiftId = cycle?.[((passed % length) + length) % length];
      return shiftId ? { type: "shift", shift: shiftAsOf(shiftId, day), source: "pattern" } : { type: "rest" };
    }
    const { workdays, dailyMinutes, coreStart, coreEnd } = schedule;
    // Weekdays count from 0 for Sunday, in UTC because a bare date is parsed as midnight UTC.
    // Without workdays, each day is a rest day.
    if (!workdays?.includes(new Date(day).getUTCDay())) return { type: "rest" };
    const requiredMinutes = dailyMinutes ?? 0;
    if (schedule.kind === "hours") return { type: "hours", requiredMinutes };
    return {
      type: "flexible",
      requiredMinutes,
      core: coreStart && coreEnd ? { start: coreStart, end: coreEnd } : null,
    };
  }

  return {
    shifts,
    workSchedules,
    pastShifts,
    pastSchedules,
    policies,
    rosters,
    putOnRoster: rosters.putOnRoster,
    plannedOn,
    /** Whether anybody works by it. */
    isScheduleUsed: ({ id, isDefault }: WorkSchedule) =>
      isDefault ||
      employees.find((one) => one.status === "active" && scheduleOf(one, clock.today())?.id === id) !== undefined,
    /** The rules of a branch on a day, else the company's. */
    policyOn: (branchId: string | null, day: string): PolicyValues =>
      (branchId && policies.inForce(branchId, day)) || policies.inForce(null, day) || defaultPolicy,
    /** From here on, who rests when follows from the schedules. Whom nobody has planned rests as the others do. */
    workDays: {
      ...workDays,
      // The inner workDays is still the office's own, so these calls don't come back here.
      dayFor(employee: Placed, date: string) {
        if (!employee.id) return workDays.dayFor(employee, date);
        const { type } = plannedOn(employee.id, date);
        const isUnplanned = type === "not_scheduled";
        const isRest = type === "rest" || (isUnplanned && workDays.dayFor(employee, date).excluded === "rest");
        // Rest goes before a holiday: a holiday on a day of rest is not reported, and its id stays
        // null.
        const holidayId = isRest ? null : (workDays.holidayOn(date, employee.branchId)?.id ?? null);
        const excluded = isRest ? ("rest" as const) : holidayId ? ("holiday" as const) : null;
        // An unplanned day counts as not scheduled just when it is neither rest nor holiday.
        return { date, excluded, holidayId, notScheduled: isUnplanned && !excluded };
      },
    },
  };
}
export type Schedules = ReturnType<typeof setUpSchedules>;
