import { ActionIcon, Group } from "@mantine/core";
import IconChevronLeft from "@tabler/icons-react/icons/IconChevronLeft";
import IconChevronRight from "@tabler/icons-react/icons/IconChevronRight";
import type { ReactNode } from "react";
import { addMonths } from "../client/prefs/days";
import { useT } from "../client/prefs/translate";
import classes from "./attendance.module.css";

type MonthStepperProps = {
  month: string;
  /** There is nothing after it yet. */
  latest: string;
  onChange: (month: string) => void;
  /** Stands between the two steps. */
  children?: ReactNode;
};

export function MonthStepper({ month, latest, onChange, children }: MonthStepperProps) {
  const t = useT();
  const step = { variant: "subtle", color: "gray", size: 44, className: classes.step };
  return (
    <Group gap={0} wrap="nowrap" justify="space-between">
      <ActionIcon {...step} aria-label={t("attendance.month.previous")} onClick={() => onChange(addMonths(month, -1))}>
        <IconChevronLeft size={20} />
      </ActionIcon>
      {children}
      <ActionIcon
        {...step}
        aria-label={t("attendance.month.next")}
        disabled={month >= latest}
        onClick={() => onChange(addMonths(month, 1))}
      >
        <IconChevronRight size={20} />
      </ActionIcon>
    </Group>
  );
}
