import * as v from "valibot";
import { paymentMethods } from "./shared-lists";
import { code, currency, datedRow, decimal, Money, nullableId, record, whole } from "./values";

export const paymentAllocations = ["fixed", "percent", "remainder"] as const;

export const PaymentPlanLine = record({
  lineNo: whole,
  method: code(paymentMethods),
  currency,
  allocation: code(paymentAllocations),
  amount: v.nullable(Money), // of a fixed line
  rate: v.nullable(decimal), // of a percent line, from 0 to 1
  paymentAccountId: nullableId,
});
export type PaymentPlanLine = v.InferOutput<typeof PaymentPlanLine>;

/** How the net pay is split over methods and accounts from a day on. */
export const PaymentPlan = record({ ...datedRow, lines: v.array(PaymentPlanLine) });
export type PaymentPlan = v.InferOutput<typeof PaymentPlan>;
