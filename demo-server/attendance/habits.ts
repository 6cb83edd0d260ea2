import type { Punch } from "../../src/contracts/punches";
import { addDays, instantAt } from "../core/clock";
import type { MakeTable } from "../core/table";
import { signInPeople } from "../employees/people";
import type { Plans } from "./days-area";
import { plainPunch } from "./punches";
import { type Span, spansOf } from "./shift-times";

/** What somebody did on a day, in minutes from the beginning and the end of the shift; null: did not punch. */
export type Habit = {
  in: number | null;
  out: number | null;
  /** Went so many minutes after the beginning. */
  left?: number;
  /** Punched in again soon after. */
  twice?: true;
  flags?: Punch["flags"];
};

const minute = 60_000;

/**
 * The company's people come and go by themselves. Their punches are made when somebody looks at the day, so that the
 * past reaches as far back as anyone asks and costs nothing at the start.
 */
export function makeHabits(table: MakeTable, plans: Plans) {
  const { clock, employees, leave, missionsOn, plannedOn, punches, workDays } = plans;
  const start = clock.today();
  /** Before this month everybody came and went on time: nobody looks at those days one by one. */
  const eventfulSince = addDays(`${addDays(`${start.slice(0, 7)}-01`, -1).slice(0, 7)}-01`, -1).slice(0, 7);
  const lived = new Map<string, string>();
  const stories = new Map<string, Habit | null>();
  const signedIn = new Set(signInPeople.map(({ place }) => employees.idAt(place)));

  /** Where the day tells no story of its own: mostly on time, at times late, seldom not at all. */
  function habitOf(employeeId: string, day: string): Habit | null {
    const place = Number.parseInt(employeeId.slice(-12), 16);
    const roll = chance(place, Date.parse(day) / 86_400_000);
    const drift = Math.floor(roll * 997) % 9;
    if (day < eventfulSince) return { in: -3 - drift, out: 1 + drift };
    if (roll < 0.012) return null;
    if (roll < 0.045) return { in: 18 + drift * 4, out: drift };
    if (roll < 0.06) return { in: -drift, out: -35 - drift * 5 };
    return { in: roll < 0.2 ? drift - 2 : -3 - drift, out: 1 + drift };
  }

  function isFree(employeeId: string, day: string) {
    const { branchId } = employees.get(employeeId);
    const isAway = leave.on(employeeId, day).some(({ hours }) => !hours);
    return isAway || missionsOn.all({ employeeId, date: day }).length > 0 || workDays.holidayOn(day, branchId);
  }

  /** The shift, or for a story on a free day the office's hours. */
  function hoursOf(employeeId: string, day: string): Span {
    const planned = plannedOn(employeeId, day);
    const spans = planned.type === "shift" ? spansOf(day, planned.shift) : [];
    const office = { start: instantAt(day, "08:00"), end: instantAt(day, "16:00") };
    return { start: spans[0]?.start ?? office.start, end: spans.at(-1)?.end ?? office.end };
  }

  return {
    eventfulSince,
    isWorked: (employeeId: string, day: string) =>
      plannedOn(employeeId, day).type === "shift" && !isFree(employeeId, day),

    /** Tells what somebody does on a day; null: stays away. */
    tell: (employeeId: string, day: string, habit: Habit | null) => void stories.set(employeeId + day, habit),

    live(employeeId: string, day: string) {
      const key = employeeId + day;
      const firstId = lived.get(key); // a refusal may have undone the punches with all else
      if (firstId === "" || (firstId && punches.peek(firstId))) return;
      const isOver = day < addDays(clock.today(), -1);
      if (isOver) lived.set(key, "");
      const isTold = stories.has(key);
      const planned = plannedOn(employeeId, day).type;
      if (!isTold) {
        if (day >= start && signedIn.has(employeeId)) return; // who signs in here punches for themselves
        if (planned === "rest" || planned === "not_scheduled" || isFree(employeeId, day)) return;
      }
      const habit = isTold ? stories.get(key) : habitOf(employeeId, day);
      if (!habit) return;
      const hours = hoursOf(employeeId, day);
      const { branchId, departmentId } = employees.get(employeeId);
      const made = [
        habit.in !== null && { at: hours.start + habit.in * minute, direction: "in" as const },
        habit.twice && { at: hours.start + ((habit.in ?? 0) + 9) * minute, direction: "in" as const },
        habit.out !== null && { at: hours.end + habit.out * minute, direction: "out" as const },
        habit.left !== undefined && { at: hours.start + habit.left * minute, direction: "out" as const },
      ];
      for (const [index, punch] of made.entries()) {
        const id = `${day.replaceAll("-", "")}-${index}${employeeId.slice(10)}`;
        if (!punch || punch.at > Date.parse(clock.now()) || punches.peek(id)) continue;
        const punchedAt = new Date(punch.at).toISOString();
        const own = { id, employeeId, branchId, departmentId, punchedAt, receivedAt: punchedAt, createdAt: punchedAt };
        const source = habit.flags ? "mobile" : "device";
        if (isOver) lived.set(key, id);
        const { direction } = punch;
        table.quietly(() => punches.add({ ...plainPunch, ...own, source, direction, flags: habit.flags ?? [] }));
      }
    },
  };
}
export type Habits = ReturnType<typeof makeHabits>;

/** From 0 to 1, and the same at every start. */
function chance(one: number, other: number) {
  let mixed = Math.imul(one + 0x9e37, 0x85ebca6b) ^ Math.imul(other, 0xc2b2ae35);
  mixed = Math.imul(mixed ^ (mixed >>> 15), 0x2c1b3c6d);
  mixed = Math.imul(mixed ^ (mixed >>> 12), 0x297a2d39);
  return ((mixed ^ (mixed >>> 15)) >>> 0) / 2 ** 32;
}
