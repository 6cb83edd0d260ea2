import * as v from "valibot";
import { commaList, effective, listFrom, pageQuery, trimmed } from "./body";
import { paymentAccountFilterStatuses, paymentAccountKinds } from "./payment-accounts";
import { currency, id, oneOf, record } from "./values";

/** Starts for all the employees or for none. */
export const PaymentTransitionInput = record({
  employeeIds: listFrom(1, 500, id),
  kind: oneOf(paymentAccountKinds),
  currency,
  institutionName: v.optional(trimmed(200)),
  institutionCode: v.optional(trimmed(50)),
  initialStatus: oneOf(["not_requested", "requested"]),
  ...effective,
});
export type PaymentTransitionInput = v.InferInput<typeof PaymentTransitionInput>;

const kind = v.optional(oneOf(paymentAccountKinds), "bank");

export const PaymentTransitionQuery = record({
  ...pageQuery,
  kind,
  accountStatus: v.optional(commaList(paymentAccountFilterStatuses)),
  branchId: v.optional(id),
  departmentId: v.optional(id),
  q: v.optional(trimmed(100)),
});
export type PaymentTransitionQuery = v.InferInput<typeof PaymentTransitionQuery>;

export const PaymentTransitionSummaryQuery = record({ kind });
export type PaymentTransitionSummaryQuery = v.InferInput<typeof PaymentTransitionSummaryQuery>;
