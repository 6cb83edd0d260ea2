import * as v from "valibot";
import { code, currency, day, id, listOf, nullableId, nullableText, record, stored } from "./values";

export const paymentAccountKinds = ["bank", "sham_cash"] as const;
export const paymentAccountStatuses = ["not_requested", "requested", "opened", "confirmed", "closed"] as const;
export const paymentAccountFilterStatuses = ["none", ...paymentAccountStatuses] as const;

// Left out for readers without the right to bank details.
const number = v.optional(nullableText);

/** A bank account or wallet of one employee. */
export const PaymentAccount = record({
  ...stored,
  employeeId: id,
  kind: code(paymentAccountKinds),
  currency,
  institutionName: nullableText,
  institutionCode: nullableText,
  accountNumber: number,
  iban: number,
  walletNumber: number,
  status: code(paymentAccountStatuses),
  statusChangedOn: day,
  // Where the employee works today.
  branchId: nullableId,
  departmentId: nullableId,
});
export type PaymentAccount = v.InferOutput<typeof PaymentAccount>;
export const PaymentAccountList = listOf(PaymentAccount);
