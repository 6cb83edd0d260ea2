import * as v from "valibot";
import { pageQuery, reasonFields, trimmed } from "./body";
import { runDecisionSteps } from "./payroll-run-details";
import { payrollApprovalStages, payrollRunStatuses } from "./payroll-runs";
import { day, id, matching, month, oneOf, record } from "./values";

export const CreatePayrollRun = record({ legalEntityId: id, month, payDate: v.optional(day) });
export type CreatePayrollRun = v.InferInput<typeof CreatePayrollRun>;

export const ChangePayDate = record({ payDate: day });
export type ChangePayDate = v.InferInput<typeof ChangePayDate>;

export const ApprovePayrollRun = record({ step: oneOf(payrollApprovalStages) });
export type ApprovePayrollRun = v.InferInput<typeof ApprovePayrollRun>;

/** From the stage it is in, or, once approved, before it is locked. */
export const ReturnPayrollRun = record({ step: oneOf(runDecisionSteps), ...reasonFields });
export type ReturnPayrollRun = v.InferInput<typeof ReturnPayrollRun>;

export const MarkPayrollRunPaid = record({ paidOn: day });
export type MarkPayrollRunPaid = v.InferInput<typeof MarkPayrollRunPaid>;

export const CancelPayrollRun = record({ ...reasonFields, note: v.optional(trimmed(1000)) });
export type CancelPayrollRun = v.InferInput<typeof CancelPayrollRun>;

export const PayrollReadinessQuery = record({ legalEntityId: id, month });
export type PayrollReadinessQuery = v.InferInput<typeof PayrollReadinessQuery>;

export const PayrollRunListQuery = record({
  ...pageQuery,
  legalEntityId: v.optional(id),
  year: v.optional(matching(/^\d{4}$/)),
  status: v.optional(oneOf(payrollRunStatuses)),
});
export type PayrollRunListQuery = v.InferInput<typeof PayrollRunListQuery>;

export const RunEmployeeListQuery = record({
  ...pageQuery,
  status: v.optional(oneOf(["ok", "error"])),
  q: v.optional(trimmed(100)),
});
export type RunEmployeeListQuery = v.InferInput<typeof RunEmployeeListQuery>;
