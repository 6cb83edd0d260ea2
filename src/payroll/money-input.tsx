/*
 * Renders an amount and its currency as one controlled pair. It keeps no state and does not parse:
 * what is typed goes up as text through `onChange` and comes back through the props, so half-typed
 * input such as "12." survives a render.
 */
import { NativeSelect, TextInput } from "@mantine/core";
import { useT } from "../client/prefs/translate";
import { type Currency, currencyCodes } from "../contracts/values";
import classes from "./payroll.module.css";

type MoneyInputProps = {
  label: string;
  description?: string;
  /** As typed: `parseMoney` reads it when the form is sent. */
  amount: string;
  currency: Currency;
  /** For an amount that is paid in the currency of another one. */
  isCurrencyFixed?: boolean;
  /**
   * Receives both values whichever control changed, the other being the current prop. The parent
   * can therefore store the pair as it comes, and changing the currency leaves the amount as
   * typed.
   */
  onChange: (amount: string, currency: Currency) => void;
  error?: string;
  disabled?: boolean;
};

export function MoneyInput(props: MoneyInputProps) {
  const { label, description, amount, currency, isCurrencyFixed, onChange, error, disabled } = props;
  const t = useT();
  return (
    <div className={classes.money}>
      <TextInput
        withAsterisk
        label={label}
        description={description}
        inputWrapperOrder={["label", "input", "description", "error"]}
        inputMode="decimal"
        autoComplete="off"
        dir="ltr"
        value={amount}
        onChange={({ currentTarget }) => onChange(currentTarget.value, currency)}
        error={error}
        disabled={disabled}
      />
      <NativeSelect
        label={t("payroll.currency")}
        data={currencyCodes.map((code) => ({ value: code, label: t(`currency.${code}`) }))}
        value={currency}
        onChange={({ currentTarget }) => onChange(amount, currentTarget.value as Currency)}
        disabled={disabled || isCurrencyFixed}
      />
    </div>
  );
}
