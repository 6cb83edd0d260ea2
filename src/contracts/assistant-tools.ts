import * as v from "valibot";
import { rawText, trimmed } from "./body";
import type { Permission } from "./permissions";
import { assistantRecipeKeys } from "./recipes";
import { notificationCategories } from "./shared-lists";
import {
  balanceRow,
  byCode,
  code,
  count,
  date,
  days,
  employee,
  entity,
  explanation,
  items,
  leaveType,
  list,
  minutes,
  moment,
  money,
  object,
  payslipLine,
  percent,
  plan,
  portion,
  rate,
  screen,
  type ToolOutput,
  wholeMonth,
  yesOrNo,
} from "./tool-output";
import { day, id, locale, matching, month, oneOf, record } from "./values";

// What the assistant's language model may call. It sees no ids: a letter and a number stand for a record.

const employeeRef = matching(/^P\d{1,4}$/);
const orgUnitRef = matching(/^O\d{1,4}$/); // a legal entity, branch or department
const typeRef = matching(/^T\d{1,4}$/); // of leave or letters
const requestRef = matching(/^R\d{1,4}$/);
/** What the references of a conversation stand for. */
export const ToolReferences = v.record(matching(/^[PONTR]\d{1,4}$/), record({ type: v.string(), id }));

export const toolPeriods = [
  "today",
  "this_week",
  "next_week",
  "last_week",
  "this_month",
  "next_month",
  "last_month",
  "this_year",
] as const;
const period = oneOf(toolPeriods);

type ToolAccess =
  /** Of one's own records; of others' with any one of `orAnyOf`. `also` is needed in either case. */
  { self: true; orAnyOf?: Permission[]; also?: Permission } | { anyOf: Permission[] } | { everyone: true };

type AssistantTool = {
  /** A proposal changes nothing until the user confirms its plan. */
  kind: "read" | "propose";
  access: ToolAccess;
  /** The guarded parts of an employee's file that it touches. */
  fieldGroups?: "payroll"[];
  args: v.GenericSchema;
  output: ToolOutput;
  /** For the model, as written. */
  description: string;
};

const tools = {
  "leave.myBalances": {
    kind: "read",
    access: { self: true },
    args: record({ asOf: v.optional(day) }),
    output: object({ asOf: date, trackingStarted: yesOrNo, data: list(balanceRow) }),
    description: "The user's own leave balances, by leave type.",
  },
  "leave.explainBalance": {
    kind: "read",
    access: { self: true, orAnyOf: ["leaveBalance.read"] },
    args: record({ employee: v.optional(employeeRef), leaveType: typeRef }),
    output: object({ explanation, availability: object(balanceRow) }),
    description: "Why a leave balance is what it is («ليش؟»). Without employee: the user.",
  },
  "leave.calendar": {
    kind: "read",
    access: { anyOf: ["leave.read"] },
    args: record({ period, orgUnit: v.optional(orgUnitRef) }),
    output: object({
      data: list({
        employeeId: employee,
        leaveRequestId: entity("leaveRequest"),
        leaveTypeId: leaveType,
        status: code,
        startDate: date,
        endDate: date,
        portion,
      }),
    }),
    description: "Who is on leave in a period, optionally in one department or branch.",
  },
  "leave.teamAbsences": {
    kind: "read",
    access: { anyOf: ["teamAbsence.read"] },
    args: record({ period }),
    output: object({
      data: list({ employeeId: employee, startDate: date, endDate: date, portion, leaveTypeId: leaveType }),
    }),
    description: "Which of the user's colleagues are away in a period.",
  },
  "holidays.list": {
    kind: "read",
    access: { anyOf: ["holiday.read"] },
    args: record({ period }),
    output: object({ data: list({ id: entity("holiday"), startDate: date, endDate: date }) }),
    description: "Public holidays in a period.",
  },
  "attendance.teamToday": {
    kind: "read",
    access: { anyOf: ["dailyAttendance.read"] },
    args: record({}),
    output: object({
      date,
      data: list({ employeeId: employee, state: code, at: moment, until: date, leaveTypeId: leaveType }),
    }),
    description: "Who of the user's team is in, out, late or away right now.",
  },
  "attendance.days": {
    kind: "read",
    access: { anyOf: ["dailyAttendance.read"] },
    args: record({ employee: v.optional(employeeRef), period }),
    output: object({
      data: list({
        employeeId: employee,
        workDate: date,
        status: code,
        workedMinutes: minutes,
        lateMinutes: minutes,
        earlyLeaveMinutes: minutes,
      }),
    }),
    description: "Attendance days in a period: present, absent, incomplete, late.",
  },
  "attendance.mySummary": {
    kind: "read",
    access: { self: true, also: "dailyAttendance.read" },
    args: record({ month }),
    output: object({
      month: wholeMonth,
      attendance: object({ presentDays: days, absentDays: days, lateMinutes: minutes }),
      rates: object({ attendance: percent, punctuality: percent }),
      explanation: items(explanation),
    }),
    description: "The user's own attendance month and why its rates are what they are.",
  },
  "payslip.mine": {
    kind: "read",
    access: { self: true },
    fieldGroups: ["payroll"],
    args: record({ month: v.optional(month) }),
    output: object({
      period: wholeMonth,
      payDate: date,
      earnings: list(payslipLine),
      deductions: list(payslipLine),
      totals: object({ earnings: items(money), deductions: items(money), net: items(money) }),
      explanation,
    }),
    description: "The user's own published payslip of a month (the latest without month).",
  },
  "payslip.myDifference": {
    kind: "read",
    access: { self: true },
    fieldGroups: ["payroll"],
    args: record({ month }),
    output: object({ previous: object({ month: wholeMonth }), net: byCode(explanation) }),
    description: "Why the user's own net pay changed from the month before.",
  },
  "policy.advance": {
    kind: "read",
    access: { self: true },
    args: record({}),
    output: object({
      maxAmountBasicMultiple: rate,
      maxInstallments: count,
      minServiceMonths: count,
      maxOpenAdvances: count,
    }),
    description: "The company's salary advance policy (limits only; empty means none).",
  },
  "employees.find": {
    kind: "read",
    access: { anyOf: ["employee.read"] },
    args: record({
      q: v.optional(trimmed(80)),
      orgUnit: v.optional(orgUnitRef),
      status: v.optional(oneOf(["active", "archived"])),
    }),
    output: object({
      data: list({
        id: employee,
        status: code,
        employmentState: code,
        legalEntityId: entity("legalEntity"),
        branchId: entity("branch"),
        departmentId: entity("department"),
        jobTitleId: entity("jobTitle"),
        managerEmployeeId: employee,
        hireDate: date,
      }),
    }),
    description: "Find employees by name or code (q), department or branch, or status.",
  },
  "employee.story": {
    kind: "read",
    access: { self: true, orAnyOf: ["employee.read"] },
    args: record({ employee: v.optional(employeeRef) }),
    output: object({ asOf: date, lines: items(explanation) }),
    description: "An employee's story in short lines (without employee: the user's own).",
  },
  "activity.recent": {
    kind: "read",
    access: { anyOf: ["activity.read"] },
    args: record({ period, employee: v.optional(employeeRef) }),
    output: object({
      data: list({ action: code, entityType: code, subjectEmployeeId: employee, createdAt: moment, effectiveOn: date }),
    }),
    description: "What changed in a period (the action and when only), optionally for one employee.",
  },
  "summary.today": {
    kind: "read",
    access: { everyone: true },
    args: record({}),
    output: object({ data: list({ code, count, link: screen }) }),
    description: "The user's morning summary lines for today.",
  },
  "inbox.mine": {
    kind: "read",
    access: { everyone: true },
    args: record({ category: v.optional(oneOf(notificationCategories)) }),
    output: object({
      counts: object({ info: count, action: count, urgent: count, overdue: count }),
      data: list({
        id: entity("workItem"),
        requestId: entity("request"),
        kind: code,
        category: code,
        requestType: code,
        subjectEmployeeId: employee,
        titleKey: code,
        dueAt: moment,
        overdue: yesOrNo,
      }),
    }),
    description: "What waits for the user in the Zarnel inbox, with the counts.",
  },
  "request.context": {
    kind: "read",
    access: { everyone: true },
    args: record({ request: requestRef }),
    output: object({
      requestId: entity("request"),
      type: code,
      general: object({
        steps: list({ stepNo: count, key: code, status: code, decidedAt: moment }),
        waitingSince: moment,
        dueAt: moment,
        overdue: yesOrNo,
        requesterHistory: object({ sameTypeThisYear: count, rejectedThisYear: count, lastDecidedAt: moment }),
        assigneeAway: object({ until: date }),
      }),
    }),
    description: "What to know before deciding a request the user may decide.",
  },
  "requestTypes.mine": {
    kind: "read",
    access: { everyone: true },
    args: record({}),
    output: object({ data: list({ type: code, enabled: yesOrNo }) }),
    description: "The request types the user may submit.",
  },
  "tidy.items": {
    kind: "read",
    access: { anyOf: ["employee.read"] },
    args: record({ ruleKey: v.optional(rawText(64)), orgUnit: v.optional(orgUnitRef) }),
    output: object({ data: list({ ruleKey: code, employeeId: employee, severity: code }) }),
    description: "What is not in order in the files the user may read («مرتب؟»).",
  },
  "probation.reviews": {
    kind: "read",
    access: { anyOf: ["probationReview.read"] },
    args: record({ period }),
    output: object({
      data: list({
        id: entity("probationReview"),
        employeeId: employee,
        probationEndDate: date,
        dueOn: date,
        status: code,
      }),
    }),
    description: "Probation reviews due in a period.",
  },
  "custody.assignments": {
    kind: "read",
    access: { everyone: true },
    args: record({ employee: employeeRef }),
    output: object({
      data: list({
        id: entity("custodyAssignment"),
        employeeId: employee,
        item: object({ categoryId: entity("custodyCategory") }),
        quantity: count,
        status: code,
        issuedAt: moment,
      }),
    }),
    description: "What company property an employee holds.",
  },
  "payroll.readiness": {
    kind: "read",
    access: { anyOf: ["payrollRun.prepare"] },
    fieldGroups: ["payroll"],
    args: record({ legalEntity: v.optional(orgUnitRef), month: v.optional(month) }),
    output: object({
      legalEntityId: entity("legalEntity"),
      month: wholeMonth,
      ready: yesOrNo,
      items: list({ code, severity: code, count, link: screen }),
      run: object({ id: entity("payrollRun"), status: code }),
    }),
    description: "Is the payroll month ready to calculate, and what is missing (counts only).",
  },
  "payroll.runDifference": {
    kind: "read",
    access: { anyOf: ["payrollRun.read"] },
    fieldGroups: ["payroll"],
    args: record({ legalEntity: v.optional(orgUnitRef), month }),
    output: object({
      previous: object({ month: wholeMonth }),
      net: byCode(explanation),
      employerCostSypEquivalent: explanation,
      joiners: count,
      leavers: count,
    }),
    description: "Why the month's payroll cost changed from the month before.",
  },
  "recipe.preview": {
    kind: "propose",
    access: { everyone: true },
    args: record({ recipe: oneOf(assistantRecipeKeys), args: v.optional(v.record(v.string(), v.unknown())) }),
    output: plan,
    description: "Prepare one of the three recipes as a plan the user confirms on a card.",
  },
  "propose.leaveRequest": {
    kind: "propose",
    access: { self: true, also: "leave.create" },
    args: record({ leaveType: typeRef, from: day, to: day, portion: v.optional(oneOf(["full", "hours"])) }),
    output: plan,
    description: "Prepare a leave request for the user as a plan the user confirms on a card.",
  },
  "propose.letterRequest": {
    kind: "propose",
    access: { self: true, also: "request.create" },
    args: record({ letterType: typeRef, language: locale }),
    output: plan,
    description: "Prepare a letter request for the user as a plan the user confirms on a card.",
  },
} satisfies Record<string, AssistantTool>;
export type AssistantToolName = keyof typeof tools;
export const assistantTools: Record<AssistantToolName, AssistantTool> = tools;
