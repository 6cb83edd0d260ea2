import * as v from "valibot";
import { boolean, effective, positiveDecimal, rule, wholeFrom } from "./body";
import { insuranceBases, taxBearers } from "./pay-profile";
import { currency, day, id, oneOf, record } from "./values";

export const SetPayComponentValue = record({
  payComponentId: id,
  currency,
  amount: v.nullable(positiveDecimal), // null ends the component
  ...effective,
});
export type SetPayComponentValue = v.InferInput<typeof SetPayComponentValue>;

export const SetEmployeeInsurance = v.pipe(
  record({
    insured: boolean,
    basis: v.nullish(oneOf(insuranceBases)),
    insuredWage: v.nullish(record({ amount: positiveDecimal, currency: oneOf(["SYP"]) })),
    registeredOn: v.nullish(day),
    ...effective,
  }),
  rule("basis", "INVALID_VALUE", ({ insured, basis }) => insured !== false || basis == null),
  rule("registeredOn", "INVALID_VALUE", ({ insured, registeredOn }) => insured !== false || registeredOn == null),
  rule("basis", "REQUIRED", ({ insured, basis }) => insured !== true || basis != null),
  // Only who is insured on a part of the salary has a wage for it.
  rule(
    "insuredWage",
    "INVALID_VALUE",
    ({ insured, basis, insuredWage }) => (insured !== false && basis !== "full") || insuredWage == null,
  ),
  rule(
    "insuredWage",
    "REQUIRED",
    ({ insured, basis, insuredWage }) => insured !== true || basis !== "partial" || insuredWage != null,
  ),
);
export type SetEmployeeInsurance = v.InferInput<typeof SetEmployeeInsurance>;

export const SetEmployeeTaxStatus = record({
  spouseAllowance: boolean,
  childrenCount: wholeFrom(0, 20),
  taxBearer: oneOf(taxBearers),
  ...effective,
});
export type SetEmployeeTaxStatus = v.InferInput<typeof SetEmployeeTaxStatus>;

export const PayProfileQuery = record({ on: v.optional(day) });
export type PayProfileQuery = v.InferInput<typeof PayProfileQuery>;

export const PayHistoryQuery = record({ table: oneOf(["components", "insurance", "taxStatus", "paymentPlans"]) });
export type PayHistoryQuery = v.InferInput<typeof PayHistoryQuery>;
