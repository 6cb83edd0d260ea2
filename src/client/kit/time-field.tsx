import "@mantine/dates/styles.layer.css";
import { TimePicker, type TimePickerProps } from "@mantine/dates";
import { type FormEvent, useState } from "react";
import { toLatinDigits } from "../prefs/digits";
import { useT } from "../prefs/translate";
import classes from "./date-field.module.css";

const parts = {
  field: classes.choice,
  controlsListGroup: classes.times,
  control: `${classes.time} ${classes.choice}`,
};

type TimeFieldProps = Omit<TimePickerProps, "value" | "onChange"> & {
  /** HH:mm, or the empty text. */
  value: string;
  onChange: (time: string) => void;
};

export function TimeField(props: TimeFieldProps) {
  const t = useT();
  const [open, setOpen] = useState(false);
  const input = {
    // Escape closes the open list first, the dialog around it next.
    "data-mantine-stop-propagation": open || undefined,
    // The kit drops every digit that is not a Latin one.
    onInput: ({ currentTarget }: FormEvent<HTMLInputElement>) => {
      currentTarget.value = toLatinDigits(currentTarget.value);
    },
  };
  return (
    <TimePicker
      classNames={parts}
      withDropdown
      clearable={!props.required && !props.withAsterisk}
      clearButtonProps={{ "aria-label": t("common.clear") }}
      minutesInputLabel={t("common.minutes")}
      hoursInputProps={input}
      minutesInputProps={input}
      popoverProps={{ opened: open }}
      onClick={() => setOpen(true)}
      onFocusCapture={() => setOpen(true)}
      onBlurCapture={() => setOpen(false)}
      onKeyDown={({ key }) => key === "Escape" && setOpen(false)}
      {...props}
    />
  );
}
