import type { PaymentAccount } from "../../contracts/payment-accounts";
import type { PaymentPlan, PaymentPlanLine } from "../../contracts/payment-plans";
import type { PaymentPlanInput } from "../../contracts/payment-plans-bodies";
import type { MessageKey } from "../../messages/keys";
import { isAmount, trimTrailingZeros } from "../amounts";

export type PlanLine = Pick<PaymentPlanLine, "method" | "currency" | "allocation"> & {
  amount: string;
  /** 25 for a quarter, of which the server speaks as 0.25. */
  percent: string;
  paymentAccountId: string;
};

export const mostLines = 20;

export const newLine: PlanLine = {
  method: "cash",
  currency: "SYP",
  allocation: "remainder",
  amount: "",
  percent: "",
  paymentAccountId: "",
};

// A share has six decimals at most: rounded to as many, the quotient or product is exact again.
export const percentToRate = (percent: string) => trimTrailingZeros((Number(percent) / 100).toFixed(6));
export const rateToPercent = (rate: string) => trimTrailingZeros((Number(rate) * 100).toFixed(4));

/** The plan that a change starts from: the latest one, whether or not its day has come. */
export const latestPlan = (plans: PaymentPlan[]) =>
  plans
    .filter(({ voidedAt }) => !voidedAt)
    .reduce<PaymentPlan | undefined>(
      (latest, plan) => (latest && latest.validFrom >= plan.validFrom ? latest : plan),
      undefined,
    );

export const linesOf = (plan: PaymentPlan | undefined): PlanLine[] =>
  plan?.lines.length
    ? plan.lines.map(({ method, currency, allocation, amount, rate, paymentAccountId }) => ({
        method,
        currency,
        allocation,
        amount: amount ? trimTrailingZeros(amount.amount) : "",
        percent: rate ? rateToPercent(rate) : "",
        paymentAccountId: paymentAccountId ?? "",
      }))
    : [newLine];

/** Where a line may pay into. A closed account stands only at the line that already names it. */
export const accountsFor = ({ method, currency, paymentAccountId }: PlanLine, accounts: PaymentAccount[]) =>
  accounts.filter(
    (account) =>
      account.kind === method &&
      account.currency === currency &&
      (account.status !== "closed" || account.id === paymentAccountId),
  );

const isPercent = (typed: string) => /^\d{1,3}(\.\d{1,4})?$/.test(typed) && Number(typed) > 0 && Number(typed) <= 100;

export function planLineErrors(line: PlanLine, accounts: PaymentAccount[]) {
  const { method, allocation, amount, percent, paymentAccountId } = line;
  const missingAccount = accountsFor(line, accounts).length
    ? "employees.form.required"
    : "employees.payment.noMatchingAccount";
  return {
    amount: allocation === "fixed" && !isAmount(amount) && "employees.pay.amountInvalid",
    percent: allocation === "percent" && !isPercent(percent.trim()) && "employees.payment.percentInvalid",
    paymentAccountId: method !== "cash" && !paymentAccountId && missingAccount,
  } satisfies { [Name in keyof PlanLine]?: MessageKey | false };
}

export const bodyOfLine = (line: PlanLine): PaymentPlanInput["lines"][number] => {
  const { method, currency, allocation, amount, percent, paymentAccountId } = line;
  return {
    method,
    currency,
    allocation,
    ...(allocation === "fixed" && { amount: amount.trim() }),
    ...(allocation === "percent" && { rate: percentToRate(percent) }),
    ...(method !== "cash" && { paymentAccountId }),
  };
};
