import { Input } from "@mantine/core";
import { useId } from "react";
import classes from "./choice-chips.module.css";

type ChoiceChipsProps = {
  label: string;
  description?: string;
  options: { value: string; label: string }[];
  value: string[];
  onChange: (chosen: string[]) => void;
  /** A chip that stands for no choice, such as "All branches". */
  noneLabel?: string;
  error?: string;
};

/** Any of a few, all in sight: one tap each. */
export function ChoiceChips({ options, value, onChange, noneLabel, ...field }: ChoiceChipsProps) {
  const id = useId();
  const toggle = (one: string) =>
    onChange(value.includes(one) ? value.filter((each) => each !== one) : [...value, one]);
  return (
    <Input.Wrapper labelElement="div" labelProps={{ id }} {...field}>
      <fieldset aria-labelledby={id} className={classes.chips}>
        {noneLabel && <Chip label={noneLabel} checked={value.length === 0} onChange={() => onChange([])} />}
        {options.map((option) => (
          <Chip
            key={option.value}
            label={option.label}
            checked={value.includes(option.value)}
            onChange={() => toggle(option.value)}
          />
        ))}
      </fieldset>
    </Input.Wrapper>
  );
}

const Chip = ({ label, ...box }: { label: string; checked: boolean; onChange: () => void }) => (
  <label>
    <input type="checkbox" {...box} />
    {label}
  </label>
);
