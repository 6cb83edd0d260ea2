/*
 * Lays out demo rosters around the clock's current week, with day 0 being this week's Sunday. Each
 * call of plan adds one period and then puts an entry per active person and day, as its shiftOf
 * callback decides. The shifts have to be in their table first and in the order of shiftKeys,
 * since ids are looked up by position. Periods of one department must not overlap, because put
 * replaces a person's earlier entry for the same day.
 */
import type { Shift } from "../../src/contracts/schedules";
import type { Ground } from "../company";
import { addDays } from "../core/clock";
import type { Table } from "../core/table";
import type { RosterRow, Rosters } from "./rosters";
import { driversSince, type ShiftKey, shiftKeys } from "./schedule-seed";

/** The plans of manager@'s team and of the drivers: one that is over, one that is out, and one being made. */
export function seedRosters({ clock, departments, options }: Ground, shifts: Table<Shift>, rosters: Rosters) {
  if (options.company === "empty") return;
  const { periods, put, peopleOf } = rosters;
  const today = clock.today();
  // getUTCDay is 0 on a Sunday, so on a Sunday this is today itself.
  const sunday = addDays(today, -new Date(today).getUTCDay());
  const shiftId = (key: ShiftKey | null) => key && shifts.idAt(shiftKeys.indexOf(key) + 1);

  function plan(
    name: string,
    [first, last]: [from: number, to: number],
    status: RosterRow["status"],
    shiftOf: (person: number, weekday: number, day: number) => ShiftKey | null | undefined,
  ) {
    const departmentId = departments.find(({ nameEn }) => nameEn === name)?.id ?? "";
    const [fromDate, toDate] = [addDays(sunday, first), addDays(sunday, last)];
    const publishedAt = status === "draft" ? null : `${addDays(fromDate, -4)}T09:20:00Z`;
    const { id } = periods.add({ departmentId, fromDate, toDate, status, publishedAt, coverage: null });
    for (const [person, employee] of peopleOf(departmentId).entries())
      for (let day = first; day <= last; day++) {
        // JavaScript's % keeps the sign, so 70, a multiple of 7, is added for offsets down to -70:
        // day -1 gives 69 % 7 = 6, Saturday.
        const key = shiftOf(person, (day + 70) % 7, day);
        // Null is written as a day off, while undefined leaves the day without an entry.
        if (key !== undefined) put(id, employee.id, addDays(sunday, day), shiftId(key));
      }
  }

  const isWeekend = (weekday: number) => weekday > 4;
  plan("Damascus Sales", [-14, -1], "locked", (_, weekday) => (isWeekend(weekday) ? null : "Morning"));
  // From next week on the showroom is open in the evening and on Saturday, and two at a time have that duty.
  const showroom = (person: number, weekday: number, day: number) => {
    if (weekday === 5) return null;
    // The duty moves on by one person a week: on days 7 to 13 it falls to persons 2 and 6, on days
    // 14 to 20 to persons 1 and 5.
    const isOnDuty = day > 6 && (person + Math.floor(day / 7)) % 4 === 3;
    if (weekday === 6) return isOnDuty ? "Split" : null;
    return isOnDuty ? (weekday === 0 ? null : "Evening") : "Morning";
  };
  plan("Damascus Sales", [0, 13], "published", showroom);
  plan("Damascus Sales", [14, 20], "draft", (person, weekday, day) =>
    person > 5 ? undefined : showroom(person, weekday, day),
  );

  const drive = (person: number, weekday: number, day: number) => {
    if (weekday === 5) return null;
    return (person + Math.floor(day / 7)) % 4 === 0 ? "Night" : "Morning";
  };
  const before = -Math.round((Date.parse(sunday) - Date.parse(driversSince(today))) / 86_400_000);
  plan("Transport", [before, -1], "locked", drive);
  plan("Transport", [0, 13], "published", drive);
}
