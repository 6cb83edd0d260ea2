import * as v from "valibot";
import { leaveApprovalStepKinds, leaveBookings } from "./shared-lists";
import {
  code,
  day,
  dayCount,
  decimal,
  id,
  instant,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

export const leaveRequestStatuses = ["pending", "approved", "rejected", "withdrawn", "cancelled"] as const;

export const LeaveRequest = record({
  ...stored,
  employeeId: id,
  leaveTypeId: id,
  startDate: day,
  endDate: day,
  startTime: nullableText, // of an hourly leave, as are the next two
  endTime: nullableText,
  hours: v.nullable(decimal),
  days: dayCount,
  status: code(leaveRequestStatuses),
  approvalSteps: v.array(code(leaveApprovalStepKinds)),
  currentStep: whole,
  showTypeToColleagues: v.boolean(), // otherwise they see only that somebody is away
  note: nullableText,
  attachmentFileIds: v.optional(v.array(id)), // left out for readers who may not open them
  hasAttachments: v.boolean(),
  eventOrdinal: v.nullable(whole), // which occasion of a type that gives days for each
  replacesLeaveRequestId: nullableId,
  submittedBy: id,
  decidedAt: nullableInstant,
  cancelledAt: nullableInstant,
  decisions: v.array(
    record({
      step: whole,
      stepKind: code(leaveApprovalStepKinds),
      decision: code(["approved", "rejected"]),
      decidedBy: nullableId,
      reasonCode: nullableText,
      reason: nullableText,
      createdAt: instant,
    }),
  ),
  branchId: nullableId,
  departmentId: nullableId,
  duplicate: v.optional(v.boolean()), // the server had this request already
});
export type LeaveRequest = v.InferOutput<typeof LeaveRequest>;

/** What a leave does to the balance. */
const effect = v.nullable(
  record({
    leaveTypeId: id,
    before: dayCount,
    after: dayCount,
    available: dayCount,
    booking: code(leaveBookings),
  }),
);

/** What a leave would cost, while it is being typed. */
export const LeaveDaysPreview = record({
  days: v.array(
    record({
      date: day,
      counted: v.boolean(),
      fraction: decimal,
      excluded: v.nullable(code(["rest", "holiday"])),
      holidayId: nullableId,
      notScheduled: v.boolean(),
      payRate: v.nullable(decimal),
    }),
  ),
  total: dayCount,
  hours: v.nullable(decimal),
  balance: effect,
  warnings: v.array(v.string()),
});
export type LeaveDaysPreview = v.InferOutput<typeof LeaveDaysPreview>;

/** What an approver sees before deciding. */
export const LeaveRequestContext = record({
  balance: effect,
  teamAbsences: v.array(
    record({
      employeeId: id,
      leaveRequestId: id,
      leaveTypeId: id,
      status: code(leaveRequestStatuses),
      from: day,
      to: day,
    }),
  ),
  coverage: record({ teamSize: whole, peakAbsent: whole, peakDates: v.array(day), warn: v.boolean() }),
  thisYear: record({ takenDays: dayCount, requests: whole }),
  rosterWarnings: v.array(v.unknown()),
});
export type LeaveRequestContext = v.InferOutput<typeof LeaveRequestContext>;
