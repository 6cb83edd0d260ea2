import { isolateLtr, type useFormat } from "../../client/prefs/format";
import type { Translate } from "../../client/prefs/translate";
import { normalizeAmountText } from "../amounts";

/** Pounds for a dollar as it was typed, above zero with at most six decimals; else null. */
export function parseRate(typed: string) {
  const rate = normalizeAmountText(typed);
  return /^\d+(\.\d{1,6})?$/.test(rate) && /[1-9]/.test(rate) ? rate : null;
}

/** "1 USD = 132 SYP" */
export const rateText = (
  rate: string,
  { t, number }: { t: Translate } & Pick<ReturnType<typeof useFormat>, "number">,
) =>
  t("payroll.run.rateValue", {
    one: isolateLtr(number(1)),
    rate: isolateLtr(number(rate, { maximumFractionDigits: 6 })),
  });
