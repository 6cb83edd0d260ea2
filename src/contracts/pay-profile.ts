import * as v from "valibot";
import { datedRow, id, Money, nullableDay, record, whole } from "./values";

export const insuranceBases = ["full", "partial"] as const;
export const taxBearers = ["employee", "employer"] as const;

export const PayComponentValue = record({ ...datedRow, payComponentId: id, amount: Money });
export type PayComponentValue = v.InferOutput<typeof PayComponentValue>;

export const EmployeeInsurance = record({
  ...datedRow,
  insured: v.boolean(),
  basis: v.nullable(v.picklist(insuranceBases)),
  insuredWage: v.nullable(Money),
  registeredOn: nullableDay,
});
export type EmployeeInsurance = v.InferOutput<typeof EmployeeInsurance>;

export const EmployeeTaxStatus = record({
  ...datedRow,
  spouseAllowance: v.boolean(),
  childrenCount: whole,
  taxBearer: v.picklist(taxBearers),
});
export type EmployeeTaxStatus = v.InferOutput<typeof EmployeeTaxStatus>;
