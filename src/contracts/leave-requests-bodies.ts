import * as v from "valibot";
import { boolean, employeeFilters, flag, listFrom, optionalText, pageQuery, wholeFrom } from "./body";
import { leaveRequestStatuses } from "./leave-requests";
import { day, id, oneOf, record, timeOfDay } from "./values";

const leave = {
  leaveTypeId: id,
  startDate: day,
  endDate: day,
  startTime: v.nullish(timeOfDay),
  endTime: v.nullish(timeOfDay),
  note: optionalText(500),
  attachmentFileIds: v.optional(listFrom(0, 5, id)),
  showTypeToColleagues: v.optional(boolean),
  replacesLeaveRequestId: v.nullish(id),
  eventOrdinal: v.nullish(wholeFrom(1, 50)),
};

/** The user's own request. Its id is made by the client, so that the server knows one that comes twice. */
export const LeaveRequestInput = record({ id: v.optional(id), ...leave });
export type LeaveRequestInput = v.InferInput<typeof LeaveRequestInput>;

/** Filed for an employee, or only to be counted. */
export const EmployeeLeaveRequestInput = record({ employeeId: id, ...leave });
export type EmployeeLeaveRequestInput = v.InferInput<typeof EmployeeLeaveRequestInput>;

export const MyLeaveRequestListQuery = record({ ...pageQuery, status: v.optional(oneOf(leaveRequestStatuses)) });
export type MyLeaveRequestListQuery = v.InferInput<typeof MyLeaveRequestListQuery>;

export const LeaveRequestListQuery = record({
  ...pageQuery,
  ...employeeFilters,
  status: v.optional(oneOf(leaveRequestStatuses)),
  leaveTypeId: v.optional(id),
  awaitingMe: v.optional(flag),
});
export type LeaveRequestListQuery = v.InferInput<typeof LeaveRequestListQuery>;
