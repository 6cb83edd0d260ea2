import * as v from "valibot";
import { ExplanationNode } from "./explanation";
import { overtimeKinds } from "./shared-lists";
import {
  code,
  currency,
  day,
  decimal,
  id,
  month,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  whole,
} from "./values";

export const monthStatuses = ["open", "closed", "locked"] as const;
/** What stands in the way of closing a month. */
export const monthCloseBlockerCodes = [
  "incomplete_day",
  "pending_correction",
  "pending_overtime",
  "not_scheduled_day",
  "day_not_final",
] as const;

/** A month of one legal entity. Its close feeds payroll. */
export const AttendanceMonth = record({
  id: nullableId, // null: it was never closed and has no record yet
  version: whole,
  legalEntityId: id,
  month,
  status: code(monthStatuses),
  closedAt: nullableInstant,
  closedBy: nullableId,
  forced: v.boolean(), // closed despite blockers
  lockedAt: nullableInstant,
  payrollRunId: nullableId, // the run that locked it
});
export type AttendanceMonth = v.InferOutput<typeof AttendanceMonth>;

export const MonthCloseBlocker = record({ code: code(monthCloseBlockerCodes), date: day, entityId: nullableId });
export type MonthCloseBlocker = v.InferOutput<typeof MonthCloseBlocker>;

export const MonthCloseBlockerSummary = record({
  legalEntityId: id,
  month,
  counts: v.record(v.string(), whole), // by blocker code
  employees: v.array(record({ employeeId: id, blockers: v.array(MonthCloseBlocker) })),
});
export type MonthCloseBlockerSummary = v.InferOutput<typeof MonthCloseBlockerSummary>;

/** One employee's month as payroll takes it. */
export const AttendanceMonthSummary = record({
  employeeId: id,
  month,
  attendance: record({
    presentDays: decimal,
    absentDays: decimal,
    lateMinutes: decimal,
    overtime: v.array(record({ kind: code(overtimeKinds), quantity: decimal, sourceId: nullableText })),
  }),
  shiftAllowances: v.optional(
    v.array(
      record({
        id: v.string(),
        code: v.string(),
        amount: record({ amount: decimal, currency }),
        taxable: v.boolean(),
        taxTreatment: v.string(),
      }),
    ),
  ),
  rates: record({ attendance: v.nullable(v.number()), punctuality: v.nullable(v.number()) }), // percentages
  explanation: v.array(ExplanationNode),
  blockers: v.array(MonthCloseBlocker),
  sourceHash: v.string(), // changes whenever the month's inputs do
});
export type AttendanceMonthSummary = v.InferOutput<typeof AttendanceMonthSummary>;
