import { normalizeAmountText } from "../amounts";

/** Pounds for a dollar as it was typed, above zero with at most six decimals; else null. */
export function parseRate(typed: string) {
  const rate = normalizeAmountText(typed);
  return /^\d+(\.\d{1,6})?$/.test(rate) && /[1-9]/.test(rate) ? rate : null;
}
