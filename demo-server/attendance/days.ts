/*
 * Judges one employee's day from plan, policy, leave, missions and punches. Two boundaries drive
 * it: a day runs from its own beginning up to the beginning of the following day, so neighbouring
 * days meet without gap or overlap. Both the judging of a day and the search for the day of a
 * punch use these same boundaries, and have to agree on them.
 */
import type { DailyAttendance } from "../../src/contracts/attendance-days";
import { addDays, dayOf, instantAt } from "../core/clock";
import type { MakeTable } from "../core/table";
import type { Plans } from "./days-area";
import type { Habits } from "./habits";
import { expectedOf, judgeDay } from "./judge-day";
import { type Span, spansOf } from "./shift-times";

const hour = 3_600_000;

/** Works out every day anew from what is known of it: nothing of a day is kept. */
export function makeDays(table: MakeTable, plans: Plans, { live }: Habits) {
  const { clock, employees, leave, missionsOn, plannedOn, policyOn, punches, workDays } = plans;

  // From the start of the first span to the end of the last, so a break between two spans counts
  // as inside. Null when no shift is planned or it has no spans.
  const shiftOn = (employeeId: string, day: string): Span | null => {
    const planned = plannedOn(employeeId, day);
    const spans = planned.type === "shift" ? spansOf(day, planned.shift) : [];
    const [first, last] = [spans[0], spans.at(-1)];
    return first && last ? { start: first.start, end: last.end } : null;
  };

  /** When a day begins for somebody: at midnight, or between a night shift and the next one. */
  function beginOf(employeeId: string, day: string) {
    const midnight = instantAt(day);
    // Without a shift, noon stands in as the next start.
    const next = shiftOn(employeeId, day)?.start ?? midnight + 12 * hour;
    const last = shiftOn(employeeId, addDays(day, -1))?.end ?? 0;
    // Yesterday's shift ran past midnight: the day begins halfway to the next start, at most 4
    // hours after the end. An end at 06:00 and a start at 22:00 give 10:00; a start at 08:00 gives
    // 07:00.
    if (last >= midnight) return last + Math.min((next - last) / 2, 4 * hour);
    // A shift at 01:00 pulls the beginning back to 23:00 the evening before; one at 08:00 leaves
    // it at midnight.
    return Math.min(midnight, next - 2 * hour);
  }

  const expectedOn = (employeeId: string, day: string) =>
    expectedOf(day, plannedOn(employeeId, day), policyOn(employees.get(employeeId).branchId, day));

  const isEmployed = (employeeId: string, day: string) => {
    const { hireDate, endDate } = employees.get(employeeId);
    // Both ends count: the hire date and the end date are days of work.
    return day >= hireDate && (!endDate || day <= endDate);
  };

  const dayFor = table.remembering((employeeId, day): DailyAttendance | null => {
    if (day > clock.today() || !isEmployed(employeeId, day)) return null;
    live(employeeId, day);
    const [from, until] = [beginOf(employeeId, day), beginOf(employeeId, addDays(day, 1))];
    const { branchId } = employees.get(employeeId);
    const planned = plannedOn(employeeId, day);
    // Leave of 2.5 hours becomes 150 minutes. A null pay rate counts as paid, a rate of 0 does
    // not.
    const verdict = judgeDay({
      day,
      planned,
      policy: policyOn(branchId, day),
      holidayId: planned.type === "rest" ? null : (workDays.holidayOn(day, branchId)?.id ?? null),
      missionId: missionsOn.all({ employeeId, date: day })[0]?.missionId ?? null,
      leaves: leave.on(employeeId, day).map(({ row, startTime, endTime, hours, payRate }) => ({
        leaveRequestId: row.id,
        leaveTypeId: row.leaveTypeId,
        unit: hours ? "hours" : "day",
        minutes: hours ? Number(hours) * 60 : null,
        paid: payRate === null || Number(payRate) > 0,
        ...(startTime && endTime && { start: instantAt(day, startTime), end: instantAt(day, endTime) }),
      })),
      punches: punches
        .of(employeeId)
        .filter(({ punchedAt, voided, voidsPunchId }) => {
          const at = Date.parse(punchedAt);
          return !voided && !voidsPunchId && at >= from && at < until;
        })
        .sort((one, other) => one.punchedAt.localeCompare(other.punchedAt)),
      until,
      now: Date.parse(clock.now()),
    });
    return verdict && { ...verdict, id: idOf(employeeId, day), employeeId, computedAt: clock.now() };
  });

  return {
    shiftOn,
    beginOf,
    expectedOn,
    isEmployed,
    /** The day that a punch belongs to: the morning end of a night shift is still yesterday's. */
    workDayOf(employeeId: string, punchedAt: string) {
      const day = dayOf(punchedAt);
      const at = Date.parse(punchedAt);
      // With a beginning at 10:00, a punch at 06:05 goes to the day before.
      if (at < beginOf(employeeId, day)) return addDays(day, -1);
      return at < beginOf(employeeId, addDays(day, 1)) ? day : addDays(day, 1);
    },
    dayFor,
    /** Somebody's days up to today, the first first. */
    daysFor(employeeId: string, from: string, to: string) {
      const days: DailyAttendance[] = [];
      const last = to < clock.today() ? to : clock.today();
      // A null day becomes an empty list, which flat() drops, so days outside the employment leave
      // no hole.
      for (let day = from; day <= last; day = addDays(day, 1)) days.push(...[dayFor(employeeId, day) ?? []].flat());
      return days;
    },
  };
}
export type Days = ReturnType<typeof makeDays>;

/** The same at every reading. */
const idOf = (employeeId: string, day: string) => `${day.replaceAll("-", "")}-${employeeId.slice(9)}`;
