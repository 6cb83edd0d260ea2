import type { Currency, Money } from "../../src/contracts/values";

// Payroll counts in whole hundredths, so that sums are exact.

export const toCents = (amount: string) => Math.round(Number(amount) * 100);

export function toMoney(cents: number, currency: Currency): Money {
  const digits = String(Math.abs(cents)).padStart(3, "0");
  return { amount: `${cents < 0 ? "-" : ""}${digits.slice(0, -2)}.${digits.slice(-2)}00`, currency };
}

/** Pounds are paid without hundredths, dollars with them. */
export const rounded = (cents: number, currency: Currency) =>
  (currency === "SYP" ? Math.round(cents / 100) * 100 : Math.round(cents)) || 0;

export type CentsPair = Record<Currency, number>;
export const toMoneyPair = ({ SYP, USD }: CentsPair) => ({ SYP: toMoney(SYP, "SYP"), USD: toMoney(USD, "USD") });
