import * as v from "valibot";
import { changeOf, commaList, listFrom, optionalText, pageQuery, reasonFields } from "./body";
import { paymentAccountKinds, paymentAccountStatuses } from "./payment-accounts";
import { currency, day, id, oneOf, record, wrong } from "./values";

const details = {
  institutionName: optionalText(200),
  institutionCode: optionalText(50),
  accountNumber: optionalText(64),
  iban: v.nullish(
    v.pipe(v.string(wrong("INVALID_FORMAT")), v.trim(), v.regex(/^[A-Z]{2}\d{2}[A-Z0-9]{1,30}$/, "INVALID_FORMAT")),
  ),
  walletNumber: optionalText(64),
};
const newStatus = { status: oneOf(paymentAccountStatuses), statusChangedOn: v.optional(day) };

export const CreatePaymentAccount = record({
  employeeId: id,
  kind: oneOf(paymentAccountKinds),
  currency,
  ...details,
  ...newStatus,
  status: v.optional(newStatus.status),
  ...reasonFields,
});
export type CreatePaymentAccount = v.InferInput<typeof CreatePaymentAccount>;

export const ChangePaymentAccount = changeOf(details, reasonFields);
export type ChangePaymentAccount = v.InferInput<typeof ChangePaymentAccount>;

export const SetPaymentAccountStatus = record({ ...newStatus, ...reasonFields });
export type SetPaymentAccountStatus = v.InferInput<typeof SetPaymentAccountStatus>;

/** Applies to all the accounts or to none. */
export const BulkAccountStatusInput = record({
  paymentAccountIds: listFrom(1, 500, id),
  ...newStatus,
  ...reasonFields,
});
export type BulkAccountStatusInput = v.InferInput<typeof BulkAccountStatusInput>;

export const PaymentAccountListQuery = record({
  ...pageQuery,
  employeeId: v.optional(id),
  kind: v.optional(oneOf(paymentAccountKinds)),
  status: v.optional(commaList(paymentAccountStatuses)),
});
export type PaymentAccountListQuery = v.InferInput<typeof PaymentAccountListQuery>;
