import type { ReactNode } from "react";
import type { Money } from "../../contracts/values";
import { formatNumber, isolate, isolateLtr, useFormat } from "../prefs/format";
import { type Prefs, usePrefs } from "../prefs/prefs";
import { useT } from "../prefs/translate";

/** Codes, phone numbers and figures keep their order inside Arabic text, and their digits stand under each other. */
export const LtrText = ({ children }: { children: ReactNode }) => (
  <bdi dir="ltr" className="zarnel-num">
    {children}
  </bdi>
);

export const NumberText = ({ value }: { value: number }) => <LtrText>{useFormat().number(value)}</LtrText>;

/** Whole amounts without decimals, others with two or three. */
const amountText = (value: number | string, prefs: Prefs) =>
  formatNumber(value, prefs, Number(value) % 1 === 0 ? { maximumFractionDigits: 0 } : { minimumFractionDigits: 2 });

/** The currency follows the figure in both languages. */
export function MoneyText({ value, currency }: { value: number | string; currency: Money["currency"] }) {
  const t = useT();
  const { prefs } = usePrefs();
  return (
    <LtrText>
      {amountText(value, prefs)}
      {"\u00A0"}
      <bdi>{t(`currency.${currency}`)}</bdi>
    </LtrText>
  );
}

/** The same for the middle of a sentence. */
export function useMoneyText() {
  const t = useT();
  const { prefs } = usePrefs();
  return ({ amount, currency }: Money) =>
    isolateLtr(`${amountText(amount, prefs)}\u00A0${isolate(t(`currency.${currency}`))}`);
}

export const MoneyAmount = ({ value }: { value: Money }) => (
  <MoneyText value={value.amount} currency={value.currency} />
);

export function DateText({ value, withTime = false }: { value: string; withTime?: boolean }) {
  const { date, moment } = useFormat();
  return <span>{withTime ? moment(value) : date(value)}</span>;
}

/** The time of day on the company's clocks. */
export const TimeText = ({ value }: { value: string }) => <bdi>{useFormat().time(value)}</bdi>;
