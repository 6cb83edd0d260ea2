import * as v from "valibot";
import { ExplanationNode } from "./explanation";
import { exchangeRateKinds, paymentMethods } from "./shared-lists";
import { code, currency, day, decimal, id, listOf, Money, month, names, nullableText, record } from "./values";

const amounts = v.array(Money); // one for each currency
const slip = { payrollRunId: id, period: month, payDate: day };

export const PayslipSummary = record({ ...slip, net: amounts });
export type PayslipSummary = v.InferOutput<typeof PayslipSummary>;
export const PayslipList = listOf(PayslipSummary);

export const PayslipLine = record({
  lineCode: v.string(),
  refId: nullableText,
  labelAr: nullableText,
  labelEn: nullableText,
  quantity: v.nullable(decimal),
  unit: v.nullable(code(["days", "minutes", "hours"])),
  month: v.nullable(month), // when the line belongs to another one
  amount: Money,
});
export type PayslipLine = v.InferOutput<typeof PayslipLine>;
const lines = v.array(PayslipLine);

export const Payslip = record({
  ...slip,
  referenceNo: nullableText,
  employee: record({
    employeeId: id,
    employeeCode: v.string(),
    ...names,
    jobTitleAr: nullableText,
    jobTitleEn: nullableText,
    departmentAr: nullableText,
    departmentEn: nullableText,
    branchAr: nullableText,
    branchEn: nullableText,
    hireDate: day,
  }),
  exchangeRate: v.nullable(record({ rate: decimal, source: code(exchangeRateKinds) })),
  earnings: lines,
  deductions: lines,
  employerBorneTax: lines,
  totals: record({ earnings: amounts, deductions: amounts, net: amounts }),
  // Net pay moved from one currency because the other fell short.
  currencyTransfer: v.nullable(record({ from: currency, to: currency, shortfall: Money, converted: Money })),
  payments: v.array(
    record({
      method: code(paymentMethods),
      institutionName: nullableText,
      accountMasked: nullableText,
      amount: Money,
      temporary: v.boolean(), // until the planned method can be used
    }),
  ),
  advances: v.array(record({ advanceId: v.string(), installment: Money, remainingAfter: Money })),
  insuredWage: v.nullable(Money),
  explanation: v.optional(ExplanationNode),
});
export type Payslip = v.InferOutput<typeof Payslip>;
