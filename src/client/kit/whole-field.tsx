import type { ComponentProps } from "react";
import { DecimalField } from "./decimal-field";

type WholeFieldProps = ComponentProps<typeof DecimalField> & { max: number };

/** A whole number, typed in any digits. Nothing else is taken, and what is above `max` becomes it. */
export const WholeField = ({ max, onChange, ...props }: WholeFieldProps) => (
  <DecimalField
    inputMode="numeric"
    onChange={(typed) => {
      const digits = typed.replace(/\D/g, "");
      onChange(digits && String(Math.min(Number(digits), max)));
    }}
    {...props}
  />
);
