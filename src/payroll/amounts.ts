import { compareDecimals } from "../contracts/decimal";
import type { MoneyPair } from "../contracts/payroll-runs";
import type { Currency, Money } from "../contracts/values";

/** What a form was given in Arabic-Indic digits, as the server reads it. */
export const normalizeAmountText = (text: string) =>
  text
    .replace(/[٠-٩]/g, (digit) => String(digit.charCodeAt(0) - 0x660))
    .replace(/٫/g, ".")
    .trim();

/** An amount above zero with at most two decimals, or null. Whatever else was typed is not guessed at. */
export function parseMoney(text: string, currency: Currency): Money | null {
  const amount = normalizeAmountText(text);
  return /^\d+(\.\d{1,2})?$/.test(amount) && /[1-9]/.test(amount) ? { amount, currency } : null;
}

/** Pounds always, dollars only where there are some. */
export const moneyValuesToShow = (pair: MoneyPair | null) =>
  pair ? [pair.SYP, pair.USD].filter(({ amount, currency }) => currency === "SYP" || compareDecimals(amount, "0")) : [];
