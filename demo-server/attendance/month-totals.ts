/*
 * Adds up one employee's final attendance days for a month and derives from them the payroll
 * inputs, the reasons a month cannot close yet, and the summary with its explanation. The inner
 * totalsOf does the adding, and the other three build on its result, so a change there reaches
 * them all. Overtime and leave are read from their own rows instead of from the daily records.
 * Months are "YYYY-MM" strings, compared with dates as text.
 */
import type { DailyAttendance } from "../../src/contracts/attendance-days";
import type { AttendanceMonthSummary, MonthCloseBlocker } from "../../src/contracts/attendance-months";
import type { ExplanationNode } from "../../src/contracts/explanation";
import { addDays, firstOfNextMonth } from "../core/clock";
import type { MakeTable } from "../core/table";
import type { ClosedMonths } from "./closed-months";
import type { CorrectionRow } from "./corrections";
import type { Days } from "./days";
import type { Plans } from "./days-area";
import type { Habits } from "./habits";
import type { OvertimeRow } from "./overtime";

type Parts = Plans & {
  habits: Pick<Habits, "eventfulSince">;
  days: Days;
  closedMonths: ClosedMonths;
  overtime: { entries: { of: (employeeId: string) => OvertimeRow[] } };
  corrections: { rows: { of: (employeeId: string) => CorrectionRow[] } };
};

/** The share of pay that a leave gives, and how many days of the month had it. */
export type LeaveShare = { leaveRequestId: string; leaveTypeId: string; payRate: string; days: number };

/** What payroll takes of somebody's month. */
export type MonthTotals = {
  /**
   * Scheduled days less holidays, leave and missions.
   */
  requiredDays: number;
  /**
   * Can hold halves, from a missing punch after closing or from missing monthly hours.
   */
  attendedDays: number;
  absentDays: number;
  workedMinutes: number;
  lateMinutes: number;
  lateDays: number;
  earlyLeaveMinutes: number;
  shortMinutes: number;
  /** Approved, in hours or days. */
  overtime: Pick<OvertimeRow, "id" | "kind" | "approvedQuantity" | "workDate">[];
  leave: LeaveShare[];
};

/**
 * Stepping back from the first of the next month gets every month length right: "2024-02" goes to
 * 2024-03-01 and back to 2024-02-29.
 */
export const lastDayOf = (month: string) => addDays(firstOfNextMonth(`${month}-01`), -1);

/**
 * Stands in for the totals of a quiet month in payInputs, so it needs the same four fields that
 * are read there.
 */
const nothing = { absentDays: 0, lateMinutes: 0, shortMinutes: 0, earlyLeaveMinutes: 0 };

const worked = new Set<string>(["present", "flexible_day"]);
/**
 * A holiday is not free in this sense: it counts as scheduled first and is subtracted afterwards.
 */
const isFree = ({ status }: DailyAttendance) => status === "rest" || status === "not_scheduled";

export function makeMonthTotals(table: MakeTable, parts: Parts) {
  const { clock, closedMonths, corrections, days, employees, habits, overtime } = parts;
  const { leave, leaveRequests, payInputs, plannedOn, policyOn } = parts;

  /** How much of a day with a missing punch counts: all, until the month is closed. */
  function shareOfIncomplete(employeeId: string, day: string) {
    // Once the month is closed, the policy of the employee's branch on that very day decides.
    if (!closedMonths.isClosed(employeeId, day)) return 1;
    const rule = policyOn(employees.get(employeeId).branchId, day).missingPunchAtClose;
    return { scheduled: 1, half_absent: 0.5, absent: 0 }[rule];
  }

  const overtimeIn = (employeeId: string, month: string) =>
    overtime.entries
      .of(employeeId)
      .filter(({ status, workDate }) => status === "approved" && workDate.startsWith(month));

  /** The days of leave in a month, by the share of pay that they give. */
  function leaveIn(employeeId: string, month: string) {
    // Keyed by request and rate together, so one leave whose pay rate changes midway gives two
    // shares, say three days at "1" and two at "0.5".
    const shares = new Map<string, LeaveShare>();
    const last = lastDayOf(month);
    // A full date sorts after its own month's prefix, so "2025-03-10" is greater than "2025-03"
    // and the walk starts there, while leave from "2025-02-27" starts at the 1st of March. Leave
    // wholly outside the month never enters the loop.
    for (const { id, startDate, endDate } of leaveRequests.of(employeeId))
      for (
        let day = startDate > month ? startDate : `${month}-01`;
        day <= endDate && day <= last;
        day = addDays(day, 1)
      )
        for (const { row, payRate, fraction } of leave.on(employeeId, day)) {
          // Each request walks its own dates but leave.on returns every leave of the day, so
          // without this test two leaves on one day would each be counted twice.
          if (row.id !== id) continue; // hours of another leave on the same day
          // A day without a rate counts as fully paid.
          const rate = payRate ?? "1";
          const { id: leaveRequestId, leaveTypeId } = row;
          const share = shares.get(leaveRequestId + rate) ?? { leaveRequestId, leaveTypeId, payRate: rate, days: 0 };
          shares.set(leaveRequestId + rate, { ...share, days: share.days + Number(fraction) });
        }
    return [...shares.values()];
  }

  const totalsOf = table.remembering((employeeId, month) => {
    // Days that are not final are left out, so a running month is totalled only as far as it is
    // settled.
    const all = days.daysFor(employeeId, `${month}-01`, lastDayOf(month)).filter(({ final }) => final);
    const attendedOn = (day: DailyAttendance) =>
      worked.has(day.status) ? 1 : day.status === "incomplete" ? shareOfIncomplete(employeeId, day.workDate) : 0;
    const sum = (of: (day: DailyAttendance) => number) => all.reduce((total, day) => total + of(day), 0);
    const count = (test: (day: DailyAttendance) => boolean) => all.filter(test).length;

    const scheduled = count((day) => !isFree(day));
    const free = {
      holidays: count(({ status }) => status === "holiday"),
      leaveDays: count(({ status }) => status === "leave"),
      missionDays: count(({ status }) => status === "mission"),
    };
    // With 22 scheduled days, one holiday and two days of leave, 19 are required.
    const required = scheduled - free.holidays - free.leaveDays - free.missionDays;
    const hours = hoursOf(all);
    // Flexible days count as whole days in the sum, so the hours missing over the month come off
    // here as days. Of 19 required days, 18 worked and one incomplete at half give 18.5 attended
    // and 0.5 absent.
    const attended = sum(attendedOn) - hours.absentDays;
    const totals: MonthTotals = {
      requiredDays: required,
      attendedDays: attended,
      absentDays: required - attended,
      workedMinutes: sum(({ workedMinutes }) => workedMinutes),
      lateMinutes: sum(({ lateMinutes }) => lateMinutes),
      lateDays: count(({ lateMinutes }) => lateMinutes > 0),
      earlyLeaveMinutes: sum(({ earlyLeaveMinutes }) => earlyLeaveMinutes),
      shortMinutes: sum(({ shortMinutes }) => shortMinutes),
      overtime: overtimeIn(employeeId, month),
      leave: leaveIn(employeeId, month),
    };
    // The extra fields serve blockersOf and summaryOf.
    return { ...totals, all, scheduled, free, hours };
  });

  /** What keeps somebody's month from being closed. */
  function blockersOf(employeeId: string, month: string): MonthCloseBlocker[] {
    const last = lastDayOf(month);
    const { all } = totalsOf(employeeId, month);
    const missing = all.flatMap(({ id, status, workDate }): MonthCloseBlocker[] => {
      // Any other status finds no code here and blocks nothing.
      const code = { incomplete: "incomplete_day", not_scheduled: "not_scheduled_day" }[status as string];
      return code ? [{ code: code as MonthCloseBlocker["code"], date: workDate, entityId: id }] : [];
    });
    const ahead: MonthCloseBlocker[] = [];
    // Goes on from the day after the last final one, or from the 1st when none is final. This
    // relies on the days being in date order.
    const next = all.at(-1) ? addDays(all.at(-1)?.workDate ?? "", 1) : `${month}-01`;
    for (let date = next; date <= last; date = addDays(date, 1)) {
      const isWorked = days.isEmployed(employeeId, date) && plannedOn(employeeId, date).type !== "rest";
      // Of the days not yet final, only those from yesterday on are reported, and only if the
      // employee is employed and not planned to rest. With today the 10th and the 8th the last
      // final day, the report starts at the 9th.
      if (isWorked && date >= addDays(clock.today(), -1)) ahead.push({ code: "day_not_final", date, entityId: null });
    }
    const waiting = (code: MonthCloseBlocker["code"], rows: { id: string; workDate: string; status: string }[]) =>
      rows
        .filter(({ status, workDate }) => status === "pending" && workDate.startsWith(month))
        .map(({ id, workDate }) => ({ code, date: workDate, entityId: id }));
    return [
      ...missing,
      ...waiting("pending_correction", corrections.rows.of(employeeId)),
      ...waiting("pending_overtime", overtime.entries.of(employeeId)),
      ...ahead,
    ];
  }

  function summaryOf(employeeId: string, month: string): AttendanceMonthSummary {
    const { all, scheduled, free, hours, ...totals } = totalsOf(employeeId, month);
    const { requiredDays: required, attendedDays: attended, absentDays, lateMinutes, lateDays } = totals;
    // A percentage to one decimal: 18 of 19 gives 94.7. With nothing to divide by it is null, not
    // zero.
    const share = (part: number, whole: number) => (whole > 0 ? Math.round((part / whole) * 1000) / 10 : null);
    const rates = { attendance: share(attended, required), punctuality: share(attended - lateDays, attended) };
    // A null value and an empty list of children are left out of the node altogether.
    const node = (code: string, params: object, value?: number | null, children?: ExplanationNode[]) => ({
      code: `attendance.${code}`,
      params: params as ExplanationNode["params"],
      ...(typeof value === "number" && { value }),
      ...(children?.length && { children }),
    });
    const absences = all
      .filter(({ status }) => status === "absent")
      .map(({ workDate }) => node("absentDay", { date: workDate }));
    const requiredNode = node("requiredDays", { scheduled, ...free }, required);
    const late = lateDays ? [node("lateDays", { count: lateDays, minutes: lateMinutes })] : [];
    const onTime = attended - lateDays;
    // With no required days there is no rate to explain and the list stays empty. Without a
    // punctuality rate, the late days stand on their own instead of beneath it.
    const explanation =
      rates.attendance === null
        ? []
        : [
            node("rate", { attended, required }, rates.attendance, [
              requiredNode,
              ...(hours.requiredMinutes ? [node("hoursMonth", hours)] : []),
              ...absences,
            ]),
            ...(rates.punctuality === null
              ? late
              : [node("punctuality", { onTime, attended }, rates.punctuality, late)]),
          ];
    const content = {
      employeeId,
      month,
      attendance: {
        presentDays: attended.toFixed(4),
        absentDays: absentDays.toFixed(4),
        lateMinutes: String(lateMinutes),
        overtime: totals.overtime.map(({ id, kind, approvedQuantity }) => ({
          kind,
          quantity: approvedQuantity ?? "0",
          sourceId: id,
        })),
      },
      rates,
      explanation,
      blockers: blockersOf(employeeId, month),
    };
    // The hash covers the whole content, blockers and explanation included, so a change in any of
    // them is meant to show. It depends on the order of the fields too, because it is taken from
    // the JSON text.
    return { ...content, sourceHash: hashOf(JSON.stringify(content)) };
  }

  /** What changes the pay of somebody's month. */
  payInputs.give(({ employeeId, month }) => {
    const about = { source: { entityType: "employee", entityId: employeeId } };
    // A month before eventfulSince skips the daily totals and takes zeros. Its overtime and leave
    // are still read below.
    const isQuiet = month < habits.eventfulSince;
    const { absentDays, lateMinutes, shortMinutes, earlyLeaveMinutes } = isQuiet
      ? nothing
      : totalsOf(employeeId, month);
    const missed = lateMinutes + shortMinutes + earlyLeaveMinutes;
    // Overtime on a rest day or holiday is handed over in days, other overtime in minutes, so 1.5
    // hours become 90. Leave appears only when it pays less than full, and its factor is the part
    // not paid: a rate of 0.25 gives 0.75. Absence and lateness are left out when they are zero.
    return [
      ...overtimeIn(employeeId, month).map(({ id, kind, approvedQuantity }) => ({
        code: "overtime",
        value:
          kind === "rest_day" || kind === "holiday_day"
            ? { days: approvedQuantity ?? "0" }
            : { minutes: Number(approvedQuantity) * 60 },
        source: { entityType: "overtime", entityId: id },
      })),
      ...leaveIn(employeeId, month)
        .filter(({ payRate }) => Number(payRate) < 1)
        .map(({ leaveRequestId, payRate, days: taken }) => ({
          code: "unpaid_leave",
          value: { days: String(taken) },
          factor: String(Math.round((1 - Number(payRate)) * 100) / 100),
          source: { entityType: "leaveRequest", entityId: leaveRequestId },
        })),
      ...(absentDays ? [{ code: "absence", value: { days: String(absentDays) }, ...about }] : []),
      ...(missed ? [{ code: "lateness", value: { minutes: missed }, ...about }] : []),
    ];
  });

  return {
    /** What payroll takes of somebody's month: the days that are over. */
    totalsOf: (employeeId: string, month: string): MonthTotals => totalsOf(employeeId, month),
    blockersOf,
    summaryOf,
  };
}

/** Whoever works by the month owes hours, not days: what is missing counts in halves of a day. */
function hoursOf(days: DailyAttendance[]) {
  let [owing, requiredMinutes, workedMinutes] = [0, 0, 0];
  // Only flexible days with an hours expectation owe anything; the loop adds up how many there are
  // and their minutes.
  for (const { expected, workedMinutes: worked, status } of days)
    if (expected.type === "hours" && status === "flexible_day") {
      owing++;
      requiredMinutes += expected.requiredMinutes;
      workedMinutes += worked;
    }
  // Hours beyond the requirement do not become negative absence.
  const missing = Math.max(0, requiredMinutes - workedMinutes);
  // The missing share of the required minutes is turned into days and rounded to halves. With 20
  // days, 9,600 minutes required and 9,000 worked, 2 * 20 * 600 / 9,600 is 2.5, which rounds to 3
  // and gives 1.5 days. When nothing is missing the division is skipped, which also covers a
  // requirement of zero.
  return {
    requiredMinutes,
    workedMinutes,
    absentDays: missing && Math.round((2 * owing * missing) / requiredMinutes) / 2,
  };
}

const hashOf = (text: string) => {
  let hash = 0;
  // Math.imul and the | 0 keep the running value within 32 bits at every step; plain
  // multiplication would lose low digits on long texts.
  for (let index = 0; index < text.length; index++) hash = (Math.imul(hash, 31) + text.charCodeAt(index)) | 0;
  // Read as unsigned, so the hex text never has a minus sign: "ab" gives 97 * 31 + 98 = 3105, or
  // "c21".
  return (hash >>> 0).toString(16);
};
