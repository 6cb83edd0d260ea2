import * as v from "valibot";
import { exchangeRateKinds } from "./shared-lists";
import {
  code,
  day,
  decimal,
  id,
  Money,
  month,
  nullableDay,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

export const payrollRunStatuses = [
  "draft",
  "calculating",
  "calculated",
  "hr_review",
  "finance_review",
  "executive_review",
  "approved",
  "locked",
  "paid",
  "cancelled",
] as const;
export const payrollApprovalStages = ["hr", "finance", "executive"] as const;
export const checkSeverities = ["blocking", "warning", "info"] as const;
export type CheckSeverity = (typeof checkSeverities)[number];

export const MoneyPair = record({ SYP: Money, USD: Money });
export type MoneyPair = v.InferOutput<typeof MoneyPair>;

const check = { code: v.string(), severity: code(checkSeverities), count: whole };

/** What is still missing before a month's run can be opened. */
export const PayrollReadiness = record({
  legalEntityId: id,
  month,
  ready: v.boolean(),
  items: v.array(record({ ...check, link: nullableText })), // the screen where it is put right
  run: v.nullable(record({ id, status: code(payrollRunStatuses) })),
});
export type PayrollReadiness = v.InferOutput<typeof PayrollReadiness>;

/** What was found in a calculated run. A blocking check stops its approval. */
export const RunHealth = record({
  blocking: whole,
  warning: whole,
  info: whole,
  checks: v.array(record({ ...check, refs: v.array(id) })),
});
export type RunHealth = v.InferOutput<typeof RunHealth>;

export const PayrollRunTotals = record({
  employeeCount: whole,
  errorCount: whole,
  earnings: MoneyPair,
  earningsSypEquivalent: Money,
  employeeInsurance: Money,
  employerInsurance: Money,
  incomeTax: Money,
  deductions: MoneyPair,
  employerCost: MoneyPair,
  employerCostSypEquivalent: Money,
  net: MoneyPair,
});
export type PayrollRunTotals = v.InferOutput<typeof PayrollRunTotals>;

/** One legal entity's pay for one month. */
export const PayrollRun = record({
  ...stored,
  legalEntityId: id,
  month,
  kind: code(["regular"]),
  payDate: day,
  status: code(payrollRunStatuses),
  approvalSteps: v.array(code(payrollApprovalStages)),
  round: whole, // a run that is returned starts the next one
  rulePack: v.nullable(record({ id: v.string(), version: v.string(), sha256: v.string() })),
  rulesFingerprint: nullableText,
  exchangeRate: v.nullable(
    record({
      base: v.literal("USD"),
      quote: v.literal("SYP"),
      rate: decimal,
      source: record({ kind: code(exchangeRateKinds), id: nullableId, effectiveOn: day }),
    }),
  ),
  engineVersion: nullableText,
  frozenAt: nullableInstant, // the inputs, for the calculation
  frozenBy: nullableId,
  progress: v.nullable(record({ done: whole, total: whole })),
  health: v.nullable(RunHealth),
  totals: v.nullable(PayrollRunTotals),
  stale: v.boolean(), // some inputs have changed since
  submittedAt: nullableInstant,
  submittedBy: nullableId,
  lockedAt: nullableInstant,
  lockedBy: nullableId,
  paidAt: nullableInstant,
  paidBy: nullableId,
  cancelledAt: nullableInstant,
  cancelledBy: nullableId,
  paidOn: nullableDay,
  lastErrorCode: nullableText, // of the last calculation
  visibility: v.string(), // how much of the figures the reader may see
});
export type PayrollRun = v.InferOutput<typeof PayrollRun>;
