/*
 * Keeps roster periods and their day entries in two tables and offers the reads and writes on
 * them. An entry's id is made of the day and the person, so each person has at most one entry a
 * day across all rosters. Whether an entry counts depends on its period: entryOn passes over
 * drafts, while entryIn looks within one given roster. Callers that change a roster for a client
 * fetch it through changeable first and then hand the row to save.
 */
import type * as v from "valibot";
import type { Roster } from "../../src/contracts/rosters";
import type { SaveRosterEntries } from "../../src/contracts/rosters-bodies";
import type { Shift } from "../../src/contracts/schedules";
import { addDays } from "../core/clock";
import { Refusal, wrongField } from "../core/refusal";
import type { MakeTable, Stored, Table } from "../core/table";
import type { Office } from "../requests/area";

/**
 * Entries have a table of their own, and warnings are worked out when asked for, so neither is
 * kept in the row.
 */
export type RosterRow = Omit<Roster, "entries" | "warnings">;
type Entry = NonNullable<Roster["entries"]>[number];
export type EntryRow = Stored & Entry & { rosterId: string; isSwapped: boolean };
type Changes = v.InferOutput<typeof SaveRosterEntries>["entries"];

/** Somebody has one plan for a day, which its id tells. */
const idOf = (employeeId: string, day: string) => day.replaceAll("-", "") + employeeId.slice(8);

/**
 * Both ends belong to the period. Dates written as YYYY-MM-DD sort as text in calendar order.
 */
export const isWithin = ({ fromDate, toDate }: Pick<Roster, "fromDate" | "toDate">, day: string) =>
  fromDate <= day && day <= toDate;

/** The departments' plans of who works when. They count once they are published. */
export function makeRosters(table: MakeTable, { clock, employees, passingTime }: Office, shifts: Table<Shift>) {
  const periods = table<RosterRow>("rosters", "NOT_FOUND");
  const entries = table<EntryRow>("roster-entries", "NOT_FOUND");
  const movedToRoster = new Map<string, string>();

  // An entry whose period is not found counts as a draft, and so as not out.
  const isOut = (id: string) => (periods.peek(id)?.status ?? "draft") !== "draft";

  /** What is over can no longer be changed. */
  passingTime.eachDay(() => {
    // A plan that ends today stays published until tomorrow. Drafts are never locked here.
    for (const { id, status, toDate } of periods.all())
      if (status === "published" && toDate < clock.today()) periods.set(id, { status: "locked" });
  });

  function put(rosterId: string, employeeId: string, workDate: string, shiftId: string | null, isSwapped = false) {
    const id = idOf(employeeId, workDate);
    const plan = { rosterId, shiftId, isSwapped };
    // The existing entry moves to this roster and keeps its notes. Its isSwapped falls back to
    // false unless the caller passes it.
    if (entries.peek(id)) return entries.set(id, plan);
    return entries.add({ id, employeeId, workDate, noteAr: null, noteEn: null, ...plan });
  }

  const entryIn = (rosterId: string, employeeId: string, day: string) => {
    const entry = entries.peek(idOf(employeeId, day));
    return entry?.rosterId === rosterId ? entry : undefined;
  };

  /** A draft or published plan that a client has read and wants to change. */
  function changeable(id: string, version: number) {
    const row = periods.expect(id, version);
    if (row.status === "locked") throw new Refusal("BUSINESS_RULE_VIOLATION");
    return row;
  }

  return {
    periods,
    entries,
    put,
    entryIn,
    changeable,

    entryOn(employeeId: string, day: string) {
      const entry = entries.peek(idOf(employeeId, day));
      return entry && isOut(entry.rosterId) ? entry : undefined;
    },

    entriesOf: ({ id }: { id: string }) => entries.where(({ rosterId }) => rosterId === id),

    peopleOf: (departmentId: string) =>
      employees.where((one) => one.departmentId === departmentId && one.status === "active"),

    save(row: RosterRow, changes: Changes) {
      for (const [index, { employeeId, workDate, shiftId, remove }] of changes.entries()) {
        // The index tells the client which change was refused, as in entries.2.workDate.
        const at = `entries.${index}`;
        if (!isWithin(row, workDate)) throw wrongField(`${at}.workDate`, "INVALID_VALUE");
        if (!employees.peek(employeeId)) throw wrongField(`${at}.employeeId`, "INVALID_VALUE");
        // An unknown shift gives undefined, which is not null either, so it is refused just like
        // an archived one. A null shift is a day off and passes.
        if (shiftId && shifts.peek(shiftId)?.archivedAt !== null) throw wrongField(`${at}.shiftId`, "INVALID_VALUE");
        if (remove) entries.remove(entryIn(row.id, employeeId, workDate)?.id ?? "");
        else put(row.id, employeeId, workDate, shiftId);
      }
      // Only entries changed, but the empty change still moves the roster's version on, so that a
      // client with the older one is refused.
      return periods.set(row.id, {});
    },

    /** Plans somebody's day by hand: a shift, null for a day off, or nothing at all from that day on. */
    putOnRoster(employeeId: string, day: string, shiftId: string | null | undefined) {
      const { departmentId } = employees.get(employeeId);
      // When no period of the department covers the day, a shift or day off is not written at all.
      const period = periods.find((row) => row.departmentId === departmentId && isWithin(row, day));
      if (shiftId === undefined) {
        // From this day on isOnRoster answers true. Somebody not in the map is compared with "9",
        // which sorts after a date such as 2026-04-05, and so gets false.
        movedToRoster.set(employeeId, day);
        entries.remove(idOf(employeeId, day));
      } else if (period) put(period.id, employeeId, day, shiftId);
    },
    /** Whether only rosters say when somebody works. */
    isOnRoster: (employeeId: string, day: string) => day >= (movedToRoster.get(employeeId) ?? "9"),

    /** The days of a period. */
    daysOf({ fromDate, toDate }: Pick<Roster, "fromDate" | "toDate">) {
      const days = [];
      // The last day is included, and a period that ends before it starts has no days.
      for (let day = fromDate; day <= toDate; day = addDays(day, 1)) days.push(day);
      return days;
    },
  };
}
export type Rosters = ReturnType<typeof makeRosters>;
