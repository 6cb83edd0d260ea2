import { TextInput, type TextInputProps } from "@mantine/core";
import { toDecimalText } from "../prefs/digits";

type DecimalFieldProps = Omit<TextInputProps, "value" | "onChange"> & {
  value: string;
  onChange: (typed: string) => void;
};

/** A number as text, typed in any digits and kept in Latin ones with a point. */
export const DecimalField = ({ onChange, ...props }: DecimalFieldProps) => (
  <TextInput
    inputMode="decimal"
    autoComplete="off"
    dir="ltr"
    onChange={({ currentTarget }) => onChange(toDecimalText(currentTarget.value))}
    {...props}
  />
);
