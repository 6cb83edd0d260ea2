/*
 * Sets up the routes for shifts, work schedules and attendance policies. Shifts and schedules
 * share catalogueRoutes, which is given a check for creating and changing and a release for
 * archiving; both refuse by throwing. A check also hands the former row to pastShifts or
 * pastSchedules, so that earlier days can still be judged by it. Policies are not edited in place:
 * each post adds one that follows from its first day on.
 */
import { AttendancePolicy, defaultPolicy } from "../../src/contracts/attendance-policies";
import { AttendancePolicyBody, AttendancePolicyListQuery } from "../../src/contracts/attendance-policies-bodies";
import { Shift, shiftLengthRange, WorkSchedule } from "../../src/contracts/schedules";
import {
  ChangeShift,
  ChangeWorkSchedule,
  CreateShift,
  CreateWorkSchedule,
  ShiftListQuery,
} from "../../src/contracts/schedules-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import { catalogueRoutes } from "../core/catalogue";
import { PageQuery, takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";

const minutesOf = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3));
/** An end no later than its start is the next day's. */
const lengthOf = ({ start, end }: Shift["segments"][number]) => ((minutesOf(end) - minutesOf(start) + 1439) % 1440) + 1;

export function scheduleRoutes(route: Route, company: Company) {
  const { audit, isScheduleUsed, clock, pastSchedules, pastShifts, policies, rosters, shifts, workSchedules } = company;

  catalogueRoutes(route, company, {
    path: "/shifts",
    table: shifts,
    record: Shift,
    query: ShiftListQuery,
    create: CreateShift,
    change: ChangeShift,
    blank: {
      nameAr: null,
      nameEn: null,
      code: null,
      breakMinutes: 0,
      graceLateMinutes: null,
      graceEarlyMinutes: null,
      isNight: false,
      requiredMinutes: 0,
    },
    read: ["shift.manage", "roster.read", "dailyAttendance.read"],
    manage: "shift.manage",
    action: "attendance.shift",
    check: (body, before) => {
      // A change may carry only some fields, so the stored row fills in the rest: a new break is
      // counted against the old segments.
      const { segments = [], breakMinutes = 0 } = { ...before, ...body };
      // The break is taken off once for the whole shift. 22:00 to 06:00 gives (360 - 1320 + 1439)
      // % 1440 + 1 = 480, and with a break of 30 that makes 450.
      const requiredMinutes = segments.reduce((sum, segment) => sum + lengthOf(segment), -breakMinutes);
      if (requiredMinutes < shiftLengthRange.min) throw wrongField("segments", "TOO_SMALL");
      if (requiredMinutes > shiftLengthRange.max) throw wrongField("segments", "TOO_BIG");
      // Comes after the range checks, so a refused change leaves no past version behind. A new
      // shift has none to keep.
      if (before) pastShifts.keep(before);
      return { requiredMinutes };
    },
    release: ({ id }) => {
      // Past plans do not hold a shift back, but today's and later ones do, even in a draft, and
      // so does a cycle of a schedule that is not archived.
      const isPlanned =
        workSchedules.find(({ archivedAt, cycle }) => !archivedAt && cycle?.includes(id)) ??
        rosters.entries.find(({ shiftId, workDate }) => shiftId === id && workDate >= clock.today());
      if (isPlanned) throw new Refusal("SHIFT_IN_USE");
    },
  });

  /** A schedule has to say what its kind needs. */
  function checkSchedule({
    kind,
    cycle,
    anchorDate,
    workdays,
    dailyMinutes,
    coreStart,
    coreEnd,
  }: Partial<WorkSchedule>) {
    // A roster schedule needs nothing more. A pattern needs an anchor date and at least one shift
    // in its cycle, any other kind some workdays and daily minutes above zero.
    const isComplete =
      kind === "roster" ||
      (kind === "pattern" ? anchorDate && cycle?.some((shift) => shift) : workdays?.length && dailyMinutes);
    // The core times come as a pair: both or neither.
    if (!isComplete || !coreStart !== !coreEnd) throw new Refusal("WORK_SCHEDULE_INVALID");
    // Null stands for a day off in the cycle. Shifts that are unknown or archived are refused.
    for (const shift of cycle ?? [])
      if (shift && shifts.peek(shift)?.archivedAt !== null) throw wrongField("cycle", "INVALID_VALUE");
  }

  catalogueRoutes(route, company, {
    path: "/work-schedules",
    table: workSchedules,
    record: WorkSchedule,
    query: PageQuery,
    create: CreateWorkSchedule,
    change: ChangeWorkSchedule,
    blank: {
      nameAr: null,
      nameEn: null,
      cycle: null,
      anchorDate: null,
      workdays: null,
      dailyMinutes: null,
      coreStart: null,
      coreEnd: null,
      isDefault: false,
    },
    read: ["shift.manage", "roster.manage"],
    manage: "shift.manage",
    action: "attendance.workSchedule",
    check: (body, before) => {
      checkSchedule({ ...before, ...body });
      // Looked up before anything is written, so that it is still the old default.
      const current = workSchedules.find(({ isDefault }) => isDefault);
      if (before?.isDefault && body.isDefault === false) throw new Refusal("SHIFT_IN_USE"); // another has to take its place
      // The old default gives up its flag here, so that one remains. For a new schedule before is
      // undefined, and the ids then always differ.
      if (body.isDefault && current && current.id !== before?.id) workSchedules.set(current.id, { isDefault: false });
      // Days before today go on being counted by the schedule as it was.
      if (before) pastSchedules.keep(before);
      return undefined;
    },
    release: (row) => {
      if (isScheduleUsed(row)) throw new Refusal("SHIFT_IN_USE");
    },
  });

  route("GET /attendance-policies", {
    needs: "shift.manage",
    query: AttendancePolicyListQuery,
    answer: pageOf(AttendancePolicy),
    // With a branchId only that branch's own policies are listed, without those that have none.
    handle: ({ query: { branchId, ...page } }) =>
      takePage(
        policies.where((row) => !branchId || row.branchId === branchId),
        page,
      ),
  });

  route("POST /attendance-policies", {
    needs: "shift.manage",
    body: AttendancePolicyBody,
    answer: AttendancePolicy,
    handle: ({ asker, body }) => {
      // The reason is taken out so that it does not end up in the policy; the audit gets it with
      // the whole body.
      const { validFrom, branchId = null, reason: _, reasonCode: __, ...values } = body;
      // Fields left out come from defaultPolicy, not from the policy before. The function is
      // handed to audit, which gets the change together with who made it and from when it holds.
      const change = () => policies.follow({ ...defaultPolicy, ...values, branchId, validFrom });
      return audit("attendance.policy.changed", { by: asker, body, effectiveOn: validFrom, change });
    },
  });
}
