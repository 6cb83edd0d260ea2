import * as v from "valibot";
import { payComponent } from "./pay-components";
import { PaymentPlan, PaymentPlanLine } from "./payment-plans";
import { code, currencyCodes, datedRow, day, id, Money, nullableDay, nullableId, record, whole } from "./values";

export const insuranceBases = ["full", "partial"] as const;
export const taxBearers = ["employee", "employer"] as const;

const componentValue = { ...datedRow, payComponentId: id, amount: Money };
export const PayComponentValue = record(componentValue);
export type PayComponentValue = v.InferOutput<typeof PayComponentValue>;

export const EmployeeInsurance = record({
  ...datedRow,
  insured: v.boolean(),
  basis: v.nullable(code(insuranceBases)),
  insuredWage: v.nullable(Money),
  registeredOn: nullableDay,
});
export type EmployeeInsurance = v.InferOutput<typeof EmployeeInsurance>;

export const EmployeeTaxStatus = record({
  ...datedRow,
  spouseAllowance: v.boolean(),
  childrenCount: whole,
  taxBearer: code(taxBearers),
});
export type EmployeeTaxStatus = v.InferOutput<typeof EmployeeTaxStatus>;

/** What an employee is paid on a day, and how. */
export const PayProfile = record({
  employeeId: id,
  on: day,
  salaryCurrency: v.nullable(code([...currencyCodes, "mixed"])),
  components: v.array(record({ ...componentValue, ...payComponent })),
  insurance: v.nullable(EmployeeInsurance),
  taxStatus: v.nullable(EmployeeTaxStatus),
  paymentPlan: record({
    planId: nullableId,
    lines: v.array(PaymentPlanLine),
    skippedPlanIds: v.array(id), // passed over, because an account of theirs is not confirmed yet
    fallback: v.nullable(code(["cash"])),
  }),
});
export type PayProfile = v.InferOutput<typeof PayProfile>;

/** All rows of one table, ended and voided ones too. */
export const PayHistoryTable = v.variant("table", [
  record({ table: v.literal("components"), data: v.array(PayComponentValue) }),
  record({ table: v.literal("insurance"), data: v.array(EmployeeInsurance) }),
  record({ table: v.literal("taxStatus"), data: v.array(EmployeeTaxStatus) }),
  record({ table: v.literal("paymentPlans"), data: v.array(PaymentPlan) }),
]);
export type PayHistoryTable = v.InferOutput<typeof PayHistoryTable>;
