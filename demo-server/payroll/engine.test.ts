import * as v from "valibot";
import { expect, test } from "vitest";
import type { ExplanationNode } from "../../src/contracts/explanation";
import { EngineResult } from "../../src/contracts/payroll-run-details";
import { calculatePay, type EngineInput, type PaidComponent, type PayItem } from "./engine";
import { payRules } from "./rules";

const component = (code: string, amount: string, more: Partial<PaidComponent> = {}): PaidComponent => ({
  id: code,
  code,
  nameAr: code,
  nameEn: code,
  currency: "SYP",
  effect: "earning",
  taxable: true,
  inDayRateBase: code === "basic",
  prorate: true,
  parts: [{ amount, days: 30 }],
  ...more,
});
const item = (code: string, value: PayItem["value"], more: Partial<PayItem> = {}): PayItem => ({
  code,
  value,
  source: { entityType: "test", entityId: code },
  ...more,
});
const pounds = (amount: string) => ({ amount: `${amount}.0000`, currency: "SYP" as const });

const input = (changes: Partial<EngineInput>): EngineInput => ({
  month: "2026-06",
  monthDays: 30,
  employedDays: 30,
  rate: "110",
  rules: payRules,
  components: [component("basic", "60000")],
  insurance: null,
  tax: { spouseAllowance: false, childrenCount: 0, taxBearer: "employee" },
  items: [],
  plan: { id: null, lines: [], fallbackFrom: null },
  ...changes,
});

/** Each line as its code and amount, and the net. */
function payOf(changes: Partial<EngineInput>) {
  const { result, issues } = calculatePay(input(changes));
  if (!result) return issues.map(({ code }) => code);
  v.parse(EngineResult, result);
  expectSums(result.explanation);
  for (const line of result.lines) expectSums(line.explanation);
  const paid = { SYP: 0, USD: 0 };
  for (const { amount } of result.payments) paid[amount.currency] += Number(amount.amount);
  expect(paid).toEqual({
    SYP: Math.max(Number(result.net.SYP.amount), 0),
    USD: Math.max(Number(result.net.USD.amount), 0),
  });
  const lines = result.lines.map(({ code, amount }) => `${code} ${Number(amount.amount)}`);
  return [
    ...lines,
    `= ${Number(result.net.SYP.amount)} ${Number(result.net.USD.amount)}`,
    ...result.warnings.map(({ code }) => code),
  ];
}

/** Figures under a figure add up to it. */
function expectSums({ code, value, children = [] }: ExplanationNode) {
  const valued = children.filter((child) => child.value !== undefined);
  const amountOf = (money: ExplanationNode["value"]) =>
    typeof money === "object" ? Number(money.amount) : Number(money);
  if (value !== undefined && valued.length)
    expect([code, valued.reduce((sum, child) => sum + amountOf(child.value), 0)]).toEqual([
      code,
      expect.closeTo(amountOf(value)),
    ]);
  for (const child of children) expectSums(child);
}

const untaxed = { taxable: false };
test.each<[string, Partial<EngineInput>, string[]]>([
  ["a whole month", {}, ["earning 60000", "income_tax 3630", "= 56370 0"]], // 5% of 16,600 and 8% of 35,000
  [
    "insurance comes off before tax",
    { insurance: { insuredWage: pounds("50000") } },
    ["earning 60000", "insurance_employee 3500", "insurance_employer 8500", "income_tax 3350", "= 53150 0"],
  ],
  [
    "a raise in the middle of the month",
    {
      components: [
        component("basic", "", {
          ...untaxed,
          parts: [
            { amount: "30000", days: 10 },
            { amount: "45000", days: 20 },
          ],
        }),
      ],
    },
    ["earning 40000", "= 40000 0"],
  ],
  [
    "days and hours at the rate of the basic salary",
    {
      components: [component("basic", "48000", untaxed), component("phone", "1000", { ...untaxed, prorate: false })],
      items: [
        item("overtime", { minutes: 120 }, untaxed),
        item("unpaid_leave", { days: "1.5" }),
        item("lateness", { minutes: 45 }),
      ],
    },
    ["earning 48000", "earning 1000", "overtime 600", "unpaid_leave 2400", "lateness 150", "= 47050 0"],
  ],
  [
    "an installment takes no more than there is",
    { components: [component("basic", "9000", untaxed)], items: [item("advance_installment", pounds("12000"))] },
    ["earning 9000", "advance_installment 9000", "= 0 0", "ADVANCE_INSTALLMENT_REDUCED"],
  ],
  [
    "dollars cover what the pounds do not",
    {
      components: [component("basic", "10000", untaxed), component("housing", "500", { ...untaxed, currency: "USD" })],
      items: [item("deduction", pounds("21000"))],
    },
    ["earning 10000", "earning 500", "deduction 21000", "= 0 400"],
  ],
  [
    "a deduction that nothing covers",
    { components: [component("basic", "10000", untaxed)], items: [item("deduction", pounds("21000"))] },
    ["earning 10000", "deduction 21000", "= -11000 0", "NET_NEGATIVE"],
  ],
  [
    "a penalty stops at five days' pay",
    {
      components: [component("basic", "30000", untaxed)],
      items: [item("penalty", { days: "4" }), item("penalty", { days: "3" })],
    },
    ["earning 30000", "penalty 4000", "penalty 1000", "= 25000 0", "PENALTY_CAPPED"],
  ],
  [
    "tax that the company bears",
    { tax: { spouseAllowance: true, childrenCount: 2, taxBearer: "employer" } },
    ["earning 60000", "income_tax_employer 3470", "= 60000 0", "TAX_EMPLOYER_BORNE"],
  ],
  [
    "a salary in dollars is taxed in dollars",
    { components: [component("basic", "750", { currency: "USD" })] },
    ["earning 750", "income_tax 57.55", "= 0 692.45"],
  ],
  [
    "dollars without a rate",
    { rate: null, components: [component("basic", "750", { currency: "USD" })] },
    ["EXCHANGE_RATE_REQUIRED"],
  ],
  ["nothing to pay", { components: [] }, ["VALIDATION_FAILED"]],
  [
    "a formula",
    {
      components: [
        component("basic", "40000", untaxed),
        component("bonus", "", {
          ...untaxed,
          prorate: false,
          parts: [],
          formula: "min(basic * 0.1, 3000) + 2 * (5 - 1)",
        }),
      ],
    },
    ["earning 40000", "earning 3008", "= 43008 0"],
  ],
  [
    "a formula that makes no sense",
    { components: [component("bonus", "", { prorate: false, parts: [], formula: "basic * (2" })] },
    ["FORMULA_FAILED"],
  ],
])("%s", (_, changes, expected) => {
  expect(payOf(changes)).toEqual(expected);
});

test("a plan pays fixed amounts first, and the rest where it says", () => {
  const line = { lineNo: 1, currency: "SYP", amount: null, rate: null, paymentAccountId: "a" } as const;
  const { result } = calculatePay(
    input({
      components: [component("basic", "40000", untaxed)],
      plan: {
        id: "p",
        fallbackFrom: null,
        lines: [
          { ...line, method: "bank", allocation: "remainder" },
          { ...line, method: "sham_cash", allocation: "percent", rate: "0.25" },
          { ...line, method: "cash", allocation: "fixed", amount: pounds("15000"), paymentAccountId: null },
        ],
      },
    }),
  );
  expect(result?.payments.map(({ method, amount }) => [method, Number(amount.amount)])).toEqual([
    ["cash", 15000],
    ["sham_cash", 10000],
    ["bank", 15000],
  ]);
});
