import { expect, test } from "vitest";
import type { PaymentAccount } from "../../contracts/payment-accounts";
import type { PaymentPlan } from "../../contracts/payment-plans";
import { accountsFor, latestPlan, newLine, percentToRate, planLineErrors, rateToPercent } from "./payment-plan-form";

test.each([
  ["25", "0.25"],
  ["100", "1"],
  ["29", "0.29"],
  ["33.3333", "0.333333"],
  ["12.3456", "0.123456"],
  ["0.0001", "0.000001"],
  ["99.9999", "0.999999"],
])("%s per cent is the share %s, there and back", (percent, rate) => {
  expect(percentToRate(percent)).toBe(rate);
  expect(rateToPercent(rate)).toBe(percent);
});

test.each(["0", "0.0000", "100.5", "1000", "12.34567", "-5", "", "12,5"])("%s is no percentage", (percent) => {
  expect(planLineErrors({ ...newLine, allocation: "percent", percent }, []).percent).toBeTruthy();
});
test.each(["100", "0.0001", " 12.5 "])("%s is a percentage", (percent) => {
  expect(planLineErrors({ ...newLine, allocation: "percent", percent }, []).percent).toBe(false);
});

const account = (id: string, kind: string, currency: string, status: string) =>
  ({ id, kind, currency, status }) as PaymentAccount;
const accounts = [
  account("open", "bank", "SYP", "requested"),
  account("closed", "bank", "SYP", "closed"),
  account("dollars", "bank", "USD", "confirmed"),
  account("wallet", "sham_cash", "SYP", "confirmed"),
];

test("a closed account is offered only to the line that names it", () => {
  const line = { ...newLine, method: "bank" } as const;
  const offered = (paymentAccountId: string) =>
    accountsFor({ ...line, paymentAccountId }, accounts).map(({ id }) => id);
  expect(offered("")).toEqual(["open"]);
  expect(offered("closed")).toEqual(["open", "closed"]);
});

test("a line without an account says whether there is one to choose", () => {
  const messageFor = (method: "bank" | "cash" | "sham_cash", currency: "SYP" | "USD") =>
    planLineErrors({ ...newLine, method, currency }, accounts).paymentAccountId;
  expect(messageFor("bank", "SYP")).toBe("employees.form.required");
  expect(messageFor("sham_cash", "USD")).toBe("employees.payment.noMatchingAccount");
  expect(messageFor("cash", "USD")).toBe(false);
});

test("a change starts from the latest plan that stands, the first of two of one day", () => {
  const plan = (id: string, validFrom: string, voidedAt: string | null = null) =>
    ({ id, validFrom, voidedAt }) as PaymentPlan;
  const plans = [
    plan("old", "2026-01-01"),
    plan("first", "2026-05-01"),
    plan("second", "2026-05-01"),
    plan("mistake", "2026-09-01", "2026-04-02T08:00:00Z"),
  ];
  expect(latestPlan(plans)?.id).toBe("first");
  expect(latestPlan(plans.slice(3))).toBeUndefined();
});
