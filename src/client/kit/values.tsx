import type { ReactNode } from "react";
import type { Money } from "../../contracts/values";
import { formatNumber, useFormat } from "../prefs/format";
import { usePrefs } from "../prefs/prefs";
import { useT } from "../prefs/translate";

/** Codes, phone numbers and figures keep their order inside Arabic text, and their digits stand under each other. */
export const LtrText = ({ children }: { children: ReactNode }) => (
  <bdi dir="ltr" className="zarnel-num">
    {children}
  </bdi>
);

export const NumberText = ({ value }: { value: number }) => <LtrText>{useFormat().number(value)}</LtrText>;

/** Whole amounts without decimals, others with two or three. The currency follows the figure in both languages. */
export function MoneyText({ value, currency }: { value: number | string; currency: Money["currency"] }) {
  const t = useT();
  const { prefs } = usePrefs();
  const decimals = Number(value) % 1 === 0 ? { maximumFractionDigits: 0 } : { minimumFractionDigits: 2 };
  return (
    <LtrText>
      {formatNumber(value, prefs, decimals)}
      {"\u00A0"}
      <bdi>{t(`currency.${currency}`)}</bdi>
    </LtrText>
  );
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
