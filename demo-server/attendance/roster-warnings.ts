/*
 * Looks through a roster's days from today on and collects hints about holidays, leave, rest,
 * weekly hours and coverage. Each check runs over the same planned entries, which are those with a
 * shift, and adds to one list through warn. The list comes back sorted by date, and the roster
 * itself is not changed.
 */
import type { Roster } from "../../src/contracts/rosters";
import type { Company } from "../company";
import { addDays } from "../core/clock";
import type { RosterRow } from "./rosters";

type Warning = NonNullable<Roster["warnings"]>[number];

/**
 * A missing time counts as midnight, so a shift without segments gives numbers rather than
 * failing.
 */
const minutesOf = (time = "00:00") => Number(time.slice(0, 2)) * 60 + Number(time.slice(3));
/** By law. */
const weeklyMinutes = 48 * 60;

/** What a planner should look at again. Nothing of it stands in the way. */
export function warningsOf(company: Company, row: RosterRow): Warning[] {
  const { clock, employees, leaveRequests, policyOn, rosters, shifts, workDays } = company;
  const today = clock.today();
  const days = rosters.daysOf(row).filter((day) => day >= today);
  const planned = rosters.entriesOf(row).filter(({ shiftId, workDate }) => shiftId && workDate >= today);
  const warnings: Warning[] = [];
  const warn = (code: Warning["code"], date: string, employeeId: string | null, shiftId: string | null = null) =>
    warnings.push({ code, date, employeeId, shiftId });

  const shiftOn = (employeeId: string, day: string) => {
    // This roster's own entry comes first, even in a draft. Otherwise a published or locked one
    // counts, so that rest is also measured across the roster's first day.
    const entry = rosters.entryIn(row.id, employeeId, day) ?? rosters.entryOn(employeeId, day);
    return entry?.shiftId ? shifts.get(entry.shiftId) : null;
  };
  /** In minutes from the beginning of the day. */
  const spanOf = (segments: { start: string; end: string }[]) => {
    // A split shift runs from its first start to its last end. For 22:00 to 06:00 the end is 360 +
    // 1440 = 1800.
    const [start, end] = [minutesOf(segments[0]?.start), minutesOf(segments.at(-1)?.end)];
    return { start, end: end <= start ? end + 1440 : end };
  };

  // Leave of some hours does not count, since the person may still work that day.
  const isAway = (employeeId: string, day: string) =>
    leaveRequests.find(
      (one) =>
        one.employeeId === employeeId &&
        one.status === "approved" &&
        !one.hours &&
        one.startDate <= day &&
        day <= one.endDate,
    );

  for (const day of days)
    if (
      planned.some(({ workDate, employeeId }) => {
        const { branchId } = employees.get(employeeId);
        return workDate === day && workDays.holidayOn(day, branchId);
      })
    )
      warn("holiday", day, null);

  for (const { employeeId, workDate, shiftId } of planned) {
    if (isAway(employeeId, workDate)) warn("on_leave", workDate, employeeId, shiftId);
    const [before, shift] = [shiftOn(employeeId, addDays(workDate, -1)), shiftOn(employeeId, workDate)];
    const least = policyOn(employees.get(employeeId).branchId, workDate).minRestBetweenShiftsMinutes;
    // An end at 23:00 and a start at 07:00 leave 420 + 1440 - 1380 = 480 minutes. Without a
    // minimum in the policy nothing is checked.
    if (least && before && shift && spanOf(shift.segments).start + 1440 - spanOf(before.segments).end < least)
      warn("short_rest", workDate, employeeId, shiftId);
  }

  // Weeks begin on Sunday; the day on which the hours run over is named.
  const sums = new Map<string, number>();
  // The order by date matters: the sums run forward, so the warning names the day that crosses the
  // limit.
  for (const { employeeId, workDate } of planned.sort((one, other) => one.workDate.localeCompare(other.workDate))) {
    const week = employeeId + addDays(workDate, -new Date(workDate).getUTCDay());
    const before = sums.get(week) ?? 0;
    const sum = before + (shiftOn(employeeId, workDate)?.requiredMinutes ?? 0);
    sums.set(week, sum);
    // Only the crossing itself warns, once a week: with 500 minutes a day, the sixth day goes from
    // 2500 to 3000, past 2880.
    if (sum > weeklyMinutes && before <= weeklyMinutes) warn("over_weekly_hours", workDate, employeeId);
  }

  // A rule whose weekdays are null holds on every day.
  for (const { shiftId, weekdays, min } of row.coverage ?? [])
    for (const day of days)
      if (!weekdays || weekdays.includes(new Date(day).getUTCDay())) {
        const there = planned.filter((entry) => entry.workDate === day && entry.shiftId === shiftId).length;
        if (there < min) warn("under_coverage", day, null, shiftId);
      }
  return warnings.sort((one, other) => one.date.localeCompare(other.date));
}
