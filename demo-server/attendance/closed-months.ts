/*
 * Tells whether attendance for a legal entity's month may still change, and refuses when it may
 * not. A day is traced through its employee to the legal entity and then to that month's row.
 */
import type { AttendanceMonth } from "../../src/contracts/attendance-months";
import type { Ground } from "../company";
import { Refusal } from "../core/refusal";
import type { MakeTable, Stored } from "../core/table";

type MonthRow = Stored & Omit<AttendanceMonth, "id">;

/** The months that were closed: nothing in them changes any more. */
export function makeClosedMonths(table: MakeTable, { employees }: Ground) {
  const rows = table<MonthRow>("attendance-months", "NOT_FOUND");
  const find = (legalEntityId: string | null, month: string) =>
    rows.find((row) => row.legalEntityId === legalEntityId && row.month === month);

  // A month without a row counts as open; "closed" and "locked" both shut it.
  const statusOf = (legalEntityId: string | null, month: string) => find(legalEntityId, month)?.status ?? "open";
  // "2026-06-11" is cut to "2026-06", the form in which rows name their month.
  const isClosed = (employeeId: string, day: string) =>
    statusOf(employees.get(employeeId).legalEntityId, day.slice(0, 7)) !== "open";
  return {
    rows,
    find,
    statusOf,
    /** Whether the month of somebody's day is closed. */
    isClosed,
    demandOpen: (employeeId: string, day: string) => {
      if (isClosed(employeeId, day)) throw new Refusal("ATTENDANCE_MONTH_CLOSED");
    },
  };
}
export type ClosedMonths = ReturnType<typeof makeClosedMonths>;
