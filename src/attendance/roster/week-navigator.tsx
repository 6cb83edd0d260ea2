/*
 * Moves a roster view back or forth by a week and names the week on show. It keeps no state: the
 * parent owns the start date and receives the new one through onMove. The limits only disable the
 * buttons.
 */
import { ActionIcon, Group, Text } from "@mantine/core";
import IconChevronLeft from "@tabler/icons-react/icons/IconChevronLeft";
import IconChevronRight from "@tabler/icons-react/icons/IconChevronRight";
import { addDays } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import classes from "./roster.module.css";

type WeekNavigatorProps = {
  /**
   * An ISO date such as 2026-04-05. The limits are compared with it as text, which works because
   * year, month and day have fixed widths.
   */
  start: string;
  onMove: (start: string) => void;
  /** Where the weeks that can be shown begin and end. */
  from?: string;
  to?: string;
};

/**
 * Today's dates begin with a 2 and sort before "9", so the way forward stays open when no end is
 * given.
 */
export function WeekNavigator({ start, onMove, from = "", to = "9" }: WeekNavigatorProps) {
  const t = useT();
  const { date } = useFormat();
  // With a start of 2026-04-05 this is 2026-04-12. If the range ends on 2026-04-11, the button is
  // disabled, since that week would begin outside it.
  const next = addDays(start, 7);
  return (
    <Group gap="xs" wrap="nowrap">
      <ActionIcon
        variant="default"
        aria-label={t("roster.previousWeek")}
        disabled={start <= from}
        onClick={() => onMove(addDays(start, -7))}
      >
        <IconChevronLeft size={18} className={classes.arrow} />
      </ActionIcon>
      <Text size="sm" fw={500} aria-live="polite">
        {t("roster.weekOf", { date: date(start) })}
      </Text>
      <ActionIcon variant="default" aria-label={t("roster.nextWeek")} disabled={next > to} onClick={() => onMove(next)}>
        <IconChevronRight size={18} className={classes.arrow} />
      </ActionIcon>
    </Group>
  );
}
