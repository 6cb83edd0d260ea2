import { addDays } from "../../client/prefs/days";
import type { Roster } from "../../contracts/rosters";
import type { SaveRosterEntries } from "../../contracts/rosters-bodies";

/** What somebody has on a day: a shift, null for a day off, or nothing yet. */
export type Plan = string | null | undefined;
type Entry = SaveRosterEntries["entries"][number];

/** What was changed and not saved yet, by cell, in the order in which each was first touched. */
export type Changes = Map<string, Entry>;

export const cellOf = (employeeId: string, day: string) => `${employeeId}|${day}`;

export function change(changes: Changes, employeeId: string, workDate: string, plan: Plan): Changes {
  const entry = { employeeId, workDate, shiftId: plan ?? null, ...(plan === undefined && { remove: true }) };
  return new Map(changes).set(cellOf(employeeId, workDate), entry);
}

/** After a save, what was changed again meanwhile is still to be saved. */
export const withoutSaved = (changes: Changes, saved: Changes): Changes =>
  new Map([...changes].filter(([cell, entry]) => saved.get(cell) !== entry));

/** The plans of a period by cell. */
export const plansOf = ({ entries = [] }: Pick<Roster, "entries">) =>
  new Map<string, Plan>(entries.map(({ employeeId, workDate, shiftId }) => [cellOf(employeeId, workDate), shiftId]));

/** What a cell shows: its change, or else what is saved. */
export function planIn(cell: string, plans: Map<string, Plan>, changes?: Changes): Plan {
  const changed = changes?.get(cell);
  if (!changed) return plans.get(cell);
  return changed.remove ? undefined : changed.shiftId;
}

/** Every day from the first to the last. */
export function daysBetween(from: string, to: string) {
  const days: string[] = [];
  for (let day = from; day <= to; day = addDays(day, 1)) days.push(day);
  return days;
}
export const longestPeriod = 42;

/** What a palette's item and a cell carry when they are dragged. */
const clear = "__clear";
export const dragText = (plan: Plan) => `shift:${plan === undefined ? clear : (plan ?? "")}`;
export function planInDrag(text: string): { plan: Plan } | null {
  if (!text.startsWith("shift:")) return null;
  const key = text.slice("shift:".length);
  return { plan: key === clear ? undefined : key || null };
}
