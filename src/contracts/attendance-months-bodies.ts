import * as v from "valibot";
import { boolean, reasonFields } from "./body";
import { id, month, record } from "./values";

export const CloseAttendanceMonth = record({
  legalEntityId: id,
  month,
  force: v.optional(boolean), // despite blockers
  ...reasonFields,
});
export type CloseAttendanceMonth = v.InferInput<typeof CloseAttendanceMonth>;

export const ReopenAttendanceMonth = record({ legalEntityId: id, month, ...reasonFields });
export type ReopenAttendanceMonth = v.InferInput<typeof ReopenAttendanceMonth>;

/** For the months of all legal entities, and for one employee's summary. */
export const AttendanceMonthQuery = record({ month });
export type AttendanceMonthQuery = v.InferInput<typeof AttendanceMonthQuery>;

export const MonthReadinessQuery = record({ legalEntityId: id, month });
export type MonthReadinessQuery = v.InferInput<typeof MonthReadinessQuery>;
