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

/** Most times that people choose lie in the working day, so the hours begin with its morning. */
function beginWithMorning(lists: HTMLElement | null) {
  const morning = lists?.querySelector<HTMLElement>('[data-value="8"]');
  const list = morning?.closest(".mantine-ScrollArea-viewport");
  if (list) list.scrollTop = morning?.offsetTop ?? 0;
}

export function TimeField({ value, onChange, ...props }: TimeFieldProps) {
  const t = useT();
  const [open, setOpen] = useState(false);
  const input = {
    inputMode: "none" as const, // on a phone the lists are enough: a keyboard would cover them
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
      value={value}
      onChange={(time) => {
        onChange(time);
        if (time.slice(3) !== value.slice(3)) setOpen(false); // the minutes are chosen last
      }}
      popoverProps={{ opened: open }}
      attributes={{ controlsListGroup: { ref: beginWithMorning } }}
      onClickCapture={() => setOpen(true)}
      onBlurCapture={() => setOpen(false)}
      onKeyDown={({ key }) => key === "Escape" && setOpen(false)}
      {...props}
    />
  );
}
