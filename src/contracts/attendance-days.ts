import * as v from "valibot";
import { ExplanationNode } from "./explanation";
import { dayOvertimeKinds } from "./shared-lists";
import { code, day, decimal, id, instant, nullableId, nullableInstant, record, whole } from "./values";

export const dayStatuses = [
  "present",
  "absent",
  "incomplete",
  "leave",
  "holiday",
  "rest",
  "mission",
  "not_scheduled",
  "flexible_day",
] as const;
export const reviewFlags = ["suspicious_punch", "worked_on_leave", "worked_unscheduled", "odd_punches"] as const;
export const exceptionKinds = ["absent", "incomplete", "late", "early_leave", "review"] as const;

const span = record({ start: instant, end: instant });

/** What the schedule asked for. */
export const ExpectedDay = v.variant("type", [
  record({
    type: v.literal("shift"),
    shiftId: id,
    segments: v.array(span),
    breakMinutes: whole,
    requiredMinutes: whole,
    graceLate: whole,
    graceEarly: whole,
    isNight: v.boolean(),
  }),
  record({ type: v.literal("flexible"), requiredMinutes: whole, core: v.nullable(span) }),
  record({ type: v.literal("hours"), requiredMinutes: whole }),
  record({ type: v.literal("rest") }),
  record({ type: v.literal("not_scheduled") }),
]);
export type ExpectedDay = v.InferOutput<typeof ExpectedDay>;

/** One employee's day, as the server judged it. */
export const DailyAttendance = record({
  id,
  employeeId: id,
  workDate: day,
  status: code(dayStatuses),
  final: v.boolean(), // the day is over
  expected: ExpectedDay,
  firstIn: nullableInstant,
  lastOut: nullableInstant,
  workedMinutes: whole,
  lateMinutes: whole,
  earlyLeaveMinutes: whole,
  shortMinutes: whole,
  overtime: v.array(
    v.variant("kind", [
      record({ kind: code(["regular", "night", "holiday_hour"]), minutes: whole }),
      record({ kind: code(dayOvertimeKinds), days: decimal }),
    ]),
  ),
  leaves: v.array(
    record({
      leaveRequestId: id,
      leaveTypeId: id,
      unit: code(["day", "hours"]),
      minutes: v.nullable(whole),
      paid: v.boolean(),
    }),
  ),
  holidayId: nullableId,
  missionId: nullableId,
  punchIds: v.array(id),
  reviewFlags: v.array(code(reviewFlags)),
  explanation: v.array(ExplanationNode),
  computedAt: instant,
});
export type DailyAttendance = v.InferOutput<typeof DailyAttendance>;
