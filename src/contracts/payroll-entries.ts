import * as v from "valibot";
import { code, decimal, id, Money, month, nullableId, nullableInstant, nullableText, record, stored } from "./values";

export const entryCodesByKind = {
  one_time_earning: ["bonus", "incentive", "commission", "allowance_adjustment", "other_earning"],
  deduction: ["damage", "loan_repayment_external", "other_deduction", "custody"],
  penalty: ["disciplinary"],
} as const;
/** What people add by hand; the rest comes from custody and discipline. */
export const addableEntryCodes = {
  one_time_earning: entryCodesByKind.one_time_earning,
  deduction: ["damage", "loan_repayment_external", "other_deduction"],
} as const;
export const payrollEntryKinds = ["one_time_earning", "deduction", "penalty"] as const;
export const payrollEntryStatuses = ["active", "voided"] as const;
export const taxTreatments = ["one_time", "regular"] as const;

/** Something paid or taken off once. */
export const PayrollEntry = record({
  ...stored,
  employeeId: v.optional(id), // left out for readers who may not see the people
  employeeCode: v.string(),
  month,
  kind: code(payrollEntryKinds),
  code: v.string(),
  amount: v.nullable(Money),
  days: v.nullable(decimal), // of a penalty counted in days
  taxable: v.nullable(v.boolean()),
  taxTreatment: v.nullable(code(taxTreatments)),
  sourceType: code(["manual", "custody_assignment", "disciplinary_action", "import"]),
  sourceId: nullableId,
  reasonCode: nullableText,
  note: nullableText,
  status: code(payrollEntryStatuses),
  voidedAt: nullableInstant,
  voidedBy: nullableId,
  voidReasonCode: nullableText,
  createdBy: nullableId,
});
export type PayrollEntry = v.InferOutput<typeof PayrollEntry>;

export const PayrollEntryReplaceResult = record({ voided: PayrollEntry, added: v.array(PayrollEntry) });
export type PayrollEntryReplaceResult = v.InferOutput<typeof PayrollEntryReplaceResult>;
