import * as v from "valibot";
import { boolean, listFrom, PositiveMoney, pageQuery, positiveDecimal, reasonFields, trimmed } from "./body";
import { payrollEntryStatuses, taxTreatments } from "./payroll-entries";
import { id, month, oneOf, record } from "./values";

export const CreatePayrollEntry = record({
  employeeId: id,
  month,
  kind: oneOf(["one_time_earning", "deduction"]), // penalties come from discipline alone
  code: trimmed(50),
  amount: PositiveMoney,
  taxable: v.optional(boolean),
  taxTreatment: v.optional(oneOf(taxTreatments)),
  ...reasonFields,
});
export type CreatePayrollEntry = v.InferInput<typeof CreatePayrollEntry>;

/** Over several months. The amounts add up to the entry's. */
export const SplitPayrollEntry = record({
  months: v.pipe(
    listFrom(2, 12, record({ month, amount: positiveDecimal })),
    v.check((parts) => new Set(parts.map((part) => part.month)).size === parts.length, "INVALID_VALUE"),
  ),
  ...reasonFields,
});
export type SplitPayrollEntry = v.InferInput<typeof SplitPayrollEntry>;

export const PayrollEntryListQuery = record({
  ...pageQuery,
  employeeId: v.optional(id),
  month: v.optional(month),
  status: v.optional(oneOf(payrollEntryStatuses)),
});
export type PayrollEntryListQuery = v.InferInput<typeof PayrollEntryListQuery>;
