import * as v from "valibot";
import { ExplanationNode } from "./explanation";
import { leaveBookings } from "./shared-lists";
import { code, day, dayCount, id, record } from "./values";

const availability = {
  leaveTypeId: id,
  balance: dayCount,
  reserved: dayCount,
  pending: dayCount,
  available: dayCount,
  projectedAccrual: dayCount,
  booking: code(leaveBookings),
};
export const LeaveAvailability = record(availability);
export type LeaveAvailability = v.InferOutput<typeof LeaveAvailability>;

/** A row of the company's list for one leave type. */
export const EmployeeLeaveAvailability = record({ employeeId: id, ...availability });
export type EmployeeLeaveAvailability = v.InferOutput<typeof EmployeeLeaveAvailability>;

export const LeaveBalances = record({
  employeeId: id,
  asOf: day,
  trackingStarted: v.boolean(),
  data: v.array(LeaveAvailability),
});
export type LeaveBalances = v.InferOutput<typeof LeaveBalances>;

export const LeaveBalanceExplanation = record({ explanation: ExplanationNode, availability: LeaveAvailability });
export type LeaveBalanceExplanation = v.InferOutput<typeof LeaveBalanceExplanation>;
