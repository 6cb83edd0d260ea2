import * as v from "valibot";
import { listFrom, trimmed } from "./body";
import { outputFormats, payrollOutputKinds } from "./payroll-outputs";
import { currency, id, locale, oneOf, record } from "./values";

export const PayrollOutputRequest = record({
  kind: oneOf(payrollOutputKinds),
  format: oneOf(outputFormats),
  locale: v.optional(locale),
  currency: v.optional(currency),
  paymentFileTemplateId: v.optional(id),
  institutionCode: v.optional(trimmed(50)),
  insuranceEmployerNumber: v.optional(trimmed(50)),
  branchId: v.optional(id),
  employeeIds: v.optional(listFrom(1, 500, id)),
});
export type PayrollOutputRequest = v.InferInput<typeof PayrollOutputRequest>;

export const PayrollOutputSignedCopyInput = record({ fileId: id });
export type PayrollOutputSignedCopyInput = v.InferInput<typeof PayrollOutputSignedCopyInput>;
