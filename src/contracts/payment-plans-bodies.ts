import * as v from "valibot";
import { effective, listFrom, positiveDecimal } from "./body";
import { paymentAllocations } from "./payment-plans";
import { paymentMethods } from "./shared-lists";
import { currency, id, matching, oneOf, record } from "./values";

const line = record({
  method: oneOf(paymentMethods),
  currency,
  allocation: oneOf(paymentAllocations),
  amount: v.optional(positiveDecimal),
  rate: v.optional(matching(/^(0(\.\d{1,6})?|1(\.0{1,6})?)$/, "INVALID_DECIMAL")), // a fraction: 0.25 is a quarter
  paymentAccountId: v.optional(id),
});

export const PaymentPlanInput = record({ lines: listFrom(1, 20, line), ...effective });
export type PaymentPlanInput = v.InferInput<typeof PaymentPlanInput>;
