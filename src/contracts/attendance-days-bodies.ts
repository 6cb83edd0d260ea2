import * as v from "valibot";
import { dayStatuses, exceptionKinds } from "./attendance-days";
import { employeeFilters, pageQuery } from "./body";
import { day, id, oneOf, record } from "./values";

const place = { branchId: v.optional(id), departmentId: v.optional(id) };

export const MyAttendanceQuery = record({ from: day, to: day });
export type MyAttendanceQuery = v.InferInput<typeof MyAttendanceQuery>;

export const DailyAttendanceListQuery = record({
  ...pageQuery,
  ...employeeFilters,
  date: v.optional(day),
  status: v.optional(oneOf(dayStatuses)),
  ...place,
});
export type DailyAttendanceListQuery = v.InferInput<typeof DailyAttendanceListQuery>;

export const AttendanceExceptionListQuery = record({
  ...pageQuery,
  from: day,
  to: day,
  kind: v.optional(oneOf(exceptionKinds)),
  ...place,
});
export type AttendanceExceptionListQuery = v.InferInput<typeof AttendanceExceptionListQuery>;
