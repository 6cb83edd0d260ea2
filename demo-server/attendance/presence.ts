/*
 * Tells for each person whether they are in, out, late, away or not yet due, for the team's board
 * and for one's own day. Both begin with currentDay, so that a night shift is still shown under
 * the day it began on. stateOf then goes through the possible answers in a fixed order, and the
 * first that fits wins: leave, mission, punches, the day's status, and last the shift. Nothing is
 * stored; each call works from the clock and the tables as they are.
 */
import type { MyDayAttendance } from "../../src/contracts/my-day";
import type { TeamTodayBoard } from "../../src/contracts/team-today";
import { addDays, instantAt } from "../core/clock";
import type { Days } from "./days";
import type { Plans } from "./days-area";

type Parts = Plans & { days: Days };
type Presence = TeamTodayBoard["data"][number];

const iso = (at: number | undefined) => (at === undefined ? null : new Date(at).toISOString());

/** Where people are now. */
export function makePresence({
  clock,
  days,
  employees,
  leave,
  leaveRequests,
  missionsOn,
  plannedOn,
  punches,
  workDays,
}: Parts) {
  /** On a night shift it is still yesterday. */
  function currentDay(employeeId: string) {
    const today = clock.today();
    return Date.parse(clock.now()) < days.beginOf(employeeId, today) ? addDays(today, -1) : today;
  }

  function nextShiftStart(employeeId: string) {
    const now = Date.parse(clock.now());
    const { branchId } = employees.get(employeeId);
    // Looks at 14 days beginning with the calendar's today, and gives null if none fits. A holiday
    // or a leave for whole days rules a day out; a leave of some hours does not.
    for (let day = clock.today(), left = 14; left > 0; left--, day = addDays(day, 1)) {
      const start = days.shiftOn(employeeId, day)?.start;
      const isFree = workDays.holidayOn(day, branchId) || leave.on(employeeId, day).some(({ hours }) => !hours);
      if (start && start > now && !isFree) return iso(start);
    }
    return null;
  }

  function stateOf(employeeId: string): Omit<Presence, "nameAr" | "nameEn" | "employeeId"> {
    const day = currentDay(employeeId);
    const found = days.dayFor(employeeId, day);
    const planned = plannedOn(employeeId, day);
    const shift = days.shiftOn(employeeId, day);
    // The fields shared by the answers below, each of which overrides the ones it knows better.
    const rest = {
      at: null,
      shiftId: planned.type === "shift" ? planned.shift.id : null,
      nextShiftStart: nextShiftStart(employeeId),
      until: null,
      leaveTypeId: null,
      destinationAr: null,
      destinationEn: null,
    };
    // Also on the free days in the middle of a leave.
    const away = leaveRequests
      .of(employeeId)
      .find((one) => one.status === "approved" && !one.hours && one.startDate <= day && one.endDate >= day);
    if (away) return { ...rest, state: "on_leave", until: away.endDate, leaveTypeId: away.leaveTypeId };
    const mission = missionsOn.all({ employeeId, date: day })[0];
    if (mission) return { ...rest, state: "mission", ...mission };
    const last = found?.punchIds.length ? punches.get(found.punchIds.at(-1) ?? "").punchedAt : null;
    // Somebody without a lastOut is in, since their last punch; otherwise they are out since
    // lastOut.
    if (last && found?.firstIn)
      return found.lastOut ? { ...rest, state: "out", at: found.lastOut } : { ...rest, state: "in", at: last };
    // These three statuses do not settle where somebody is, so they go on to the shift; the others
    // are the state itself.
    if (found && found.status !== "absent" && found.status !== "incomplete" && found.status !== "flexible_day")
      return { ...rest, state: found.status as "rest" };
    if (!shift) return { ...rest, state: "not_yet", at: iso(instantAt(day, "08:00")) };
    // Ten minutes of grace: with a shift from 08:00 somebody is "not_yet" up to and including
    // 08:10 and "late" after that.
    const isDue = Date.parse(clock.now()) > shift.start + 600_000;
    return { ...rest, state: isDue ? "late" : "not_yet", at: iso(shift.start) };
  }

  return {
    board: (people: { id: string; nameAr: string | null; nameEn: string | null }[]): TeamTodayBoard => ({
      date: clock.today(),
      data: people.map(({ id, nameAr, nameEn }) => ({ employeeId: id, nameAr, nameEn, ...stateOf(id) })),
    }),
    myDay(employeeId: string): MyDayAttendance {
      const date = currentDay(employeeId);
      const day = days.dayFor(employeeId, date);
      const from = days.beginOf(employeeId, date);
      return {
        date,
        day,
        expected: days.expectedOn(employeeId, date),
        punches: punches
          .of(employeeId)
          .filter(({ punchedAt }) => Date.parse(punchedAt) >= from)
          .sort((one, other) => one.punchedAt.localeCompare(other.punchedAt)),
        nextShiftStart: nextShiftStart(employeeId),
      };
    },
  };
}
