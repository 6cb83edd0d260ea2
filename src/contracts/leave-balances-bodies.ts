import * as v from "valibot";
import { decimalInput, decimalWhere, flag, listFrom, pageQuery, reasonFields } from "./body";
import { day, id, matching, record } from "./values";

export const AdjustLeaveBalance = record({
  days: decimalWhere((text) => Number(text) !== 0, "INVALID_VALUE"),
  effectiveOn: day,
  ...reasonFields,
});
export type AdjustLeaveBalance = v.InferInput<typeof AdjustLeaveBalance>;

/** Each employee's balance on the day before tracking starts. All are saved or none. */
export const SetOpeningBalances = record({
  rows: listFrom(1, 1000, record({ employeeId: id, leaveTypeId: id, days: decimalInput })),
  ...reasonFields,
});
export type SetOpeningBalances = v.InferInput<typeof SetOpeningBalances>;

export const LeaveBalanceQuery = record({ asOf: v.optional(day) });
export type LeaveBalanceQuery = v.InferInput<typeof LeaveBalanceQuery>;

export const ExplainLeaveBalanceQuery = record({
  asOf: v.optional(day),
  year: v.optional(matching(/^\d{4}$/)),
  includeReversed: v.optional(flag),
});
export type ExplainLeaveBalanceQuery = v.InferInput<typeof ExplainLeaveBalanceQuery>;

export const LeaveBalanceListQuery = record({
  ...pageQuery,
  leaveTypeId: id,
  branchId: v.optional(id),
  departmentId: v.optional(id),
  asOf: v.optional(day),
});
export type LeaveBalanceListQuery = v.InferInput<typeof LeaveBalanceListQuery>;
