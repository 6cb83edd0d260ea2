import * as v from "valibot";
import { ExplanationNode } from "./explanation";
import { MoneyPair, payrollApprovalStages } from "./payroll-runs";
import { paymentMethods, payrollStaleReasons } from "./shared-lists";
import {
  code,
  id,
  instant,
  listOf,
  Money,
  month,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  whole,
} from "./values";

const values = v.record(v.string(), v.unknown());

const runEmployee = {
  runEmployeeId: id,
  version: whole,
  employeeCode: v.string(),
  // Who it is. Left out for readers who may see the figures but not the people.
  employeeId: v.optional(id),
  nameAr: v.optional(nullableText),
  nameEn: v.optional(nullableText),
  departmentId: v.optional(nullableId),
  branchId: v.optional(nullableId),
  costCenterId: v.optional(nullableId),
  status: code(["ok", "error"]),
  net: v.nullable(MoneyPair),
  employerCostSypEquivalent: v.nullable(Money),
  warningCodes: v.array(v.string()),
  issues: v.array(record({ path: v.string(), code: v.string() })),
  staleReasons: v.array(code(payrollStaleReasons)),
};
export const RunEmployee = record(runEmployee);
export type RunEmployee = v.InferOutput<typeof RunEmployee>;

export const EngineLine = record({
  code: v.string(),
  refId: nullableText,
  amount: Money,
  effect: code(["earning", "deduction", "employer"]),
  sypEquivalent: v.nullable(Money),
  basis: v.nullable(record({ monthlyAmount: Money, days: whole, monthDays: whole })), // of a part of the month
  taxable: v.boolean(),
  explanation: ExplanationNode,
  label: v.nullable(record({ code: v.string(), nameAr: nullableText, nameEn: nullableText })), // the pay component
});
export type EngineLine = v.InferOutput<typeof EngineLine>;

/** One employee's pay as it was calculated. */
export const EngineResult = record({
  engineVersion: v.string(),
  rulesFingerprint: v.string(),
  month,
  monthDays: whole,
  employedDays: whole,
  lines: v.array(EngineLine),
  totals: values,
  net: MoneyPair,
  payments: v.array(
    record({
      method: code(paymentMethods),
      accountId: v.optional(nullableId),
      amount: Money,
      arrangementId: v.string(), // the payment plan, and its line
      ruleIndex: whole,
      fallbackFrom: nullableText, // the method that could not be used
    }),
  ),
  explanation: ExplanationNode,
  warnings: v.array(
    record({ code: v.string(), severity: code(["blocking", "info"]), refId: nullableText, params: values }),
  ),
  pendingRuleKeys: v.array(v.string()), // of values that the accountant has yet to confirm
});
export type EngineResult = v.InferOutput<typeof EngineResult>;

export const RunEmployeeDetail = record({
  ...runEmployee,
  result: v.nullable(EngineResult),
  input: v.optional(values),
  sources: v.optional(
    record({
      attendanceSourceHash: nullableText,
      payComponentValueIds: v.array(id),
      payComponentFormulaIds: v.array(id),
      paymentPlanIds: v.array(id),
      payrollEntryIds: v.array(id),
      advanceIds: v.array(id),
      attendanceMissionIds: v.array(id),
      retroItemIds: v.array(id),
      payment: record({ arrangementId: nullableText, fallbackFrom: nullableText }),
    }),
  ),
  staleSince: nullableInstant,
});
export type RunEmployeeDetail = v.InferOutput<typeof RunEmployeeDetail>;

/** Against the month before. The value of each node is the difference. */
export const RunDifference = record({
  previous: v.nullable(record({ payrollRunId: id, month })),
  net: v.nullable(record({ SYP: ExplanationNode, USD: ExplanationNode })),
  employerCostSypEquivalent: v.nullable(ExplanationNode),
  joiners: whole,
  leavers: whole,
});
export type RunDifference = v.InferOutput<typeof RunDifference>;

export const runDecisionSteps = [...payrollApprovalStages, "lock"] as const;

export const RunApproval = record({
  id,
  round: whole,
  step: code(runDecisionSteps),
  decision: code(["approved", "returned"]),
  actorUserId: id,
  reasonCode: nullableText,
  note: nullableText,
  sameApprover: v.boolean(), // who decided an earlier stage of the round too
  createdAt: instant,
});
export type RunApproval = v.InferOutput<typeof RunApproval>;
export const RunApprovals = listOf(RunApproval);

/** Work that the server does by itself after it has answered. */
export const AcceptedJob = record({ jobId: v.string() });
export type AcceptedJob = v.InferOutput<typeof AcceptedJob>;
