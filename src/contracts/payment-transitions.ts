import * as v from "valibot";
import { paymentAccountStatuses } from "./payment-accounts";
import { paymentMethods } from "./shared-lists";
import { code, currency, day, id, listOf, names, nullableId, record, whole } from "./values";

/** An employee on the way from being paid in cash to a bank account or a wallet. */
export const PaymentTransitionRow = record({
  employeeId: id,
  employeeCode: v.string(),
  ...names,
  departmentId: nullableId,
  currentMethods: v.array(code(paymentMethods)),
  account: v.nullable(record({ id, status: code(paymentAccountStatuses), statusChangedOn: day, currency })),
  pendingPlan: v.nullable(record({ id, validFrom: day })),
  paysNewMethod: v.boolean(),
});
export type PaymentTransitionRow = v.InferOutput<typeof PaymentTransitionRow>;

/** Employees by the status of their account; `none` counts those without one. */
export const PaymentTransitionSummary = record({
  none: whole,
  not_requested: whole,
  requested: whole,
  opened: whole,
  confirmed: whole,
  closed: whole,
});
export type PaymentTransitionSummary = v.InferOutput<typeof PaymentTransitionSummary>;

export const PaymentTransitionResult = listOf(record({ employeeId: id, paymentAccountId: id, paymentPlanId: id }));
