import { TextInput } from "@mantine/core";
import { toLatinDigits } from "../prefs/digits";
import { useFormat } from "../prefs/format";
import classes from "./session.module.css";

export const normalizeOneTimeCode = (typed: string) => toLatinDigits(typed).replace(/\s/g, "");
export const isOneTimeCode = (text: string) => /^\d{6}$/.test(text);

/** What the texts around a code say of it. */
export function useCodeHintValues() {
  const { number } = useFormat();
  return { digits: number(6), minutes: number(10) };
}

type OneTimeCodeInputProps = { label: string; value: string; onChange: (typed: string) => void; autoFocus?: boolean };

export const OneTimeCodeInput = ({ onChange, ...props }: OneTimeCodeInputProps) => (
  <TextInput
    {...props}
    data-autofocus // a dialog that opens with it
    onChange={(event) => onChange(event.currentTarget.value)}
    inputMode="numeric"
    autoComplete="one-time-code"
    maxLength={12}
    classNames={{ input: `${classes.ltr} ${classes.code}` }}
  />
);
