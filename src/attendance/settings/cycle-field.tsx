/*
 * Edits a repeating cycle of days by lengthening or shortening it and choosing a shift or rest for
 * each place. The cycle is an array owned by the parent, and its length is the number of days. The
 * shifts on offer come from the shared query, while the buttons for the length work without them.
 */
import { ActionIcon, Group, Input, NativeSelect, Text } from "@mantine/core";
import IconMinus from "@tabler/icons-react/icons/IconMinus";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { QueryView } from "../../client/kit/query-view";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useAttendanceFormat } from "../attendance-format";
import { shiftsQuery } from "../schedules-data";
import { longestCycle } from "./schedule-form";
import { useSlotLabel } from "./schedule-slots";
import classes from "./settings.module.css";

type CycleFieldProps = {
  /** A shift for each day, the empty text for rest. */
  value: string[];
  /**
   * Gets a whole new array each time; the old one is not altered. From ["a", "", "b"], adding
   * gives ["a", "", "b", ""], removing gives ["a", ""], and choosing c for the second place gives
   * ["a", "c", "b"].
   */
  onChange: (cycle: string[]) => void;
  error?: string;
  anchorDate: string;
};

/** The days that repeat, each with its shift. */
export function CycleField({ value, onChange, error, anchorDate }: CycleFieldProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { count } = useAttendanceFormat();
  // The labels depend on the anchor date and on the length, so adding or removing a day can change
  // the labels of the others.
  const labelOf = useSlotLabel(anchorDate, value.length);
  // This list leaves out archived shifts, so a cycle may name one that is missing here. Its select
  // then shows a dash and keeps the id, as otherwise the field would appear to hold something
  // else.
  const shifts = useQuery(shiftsQuery);
  // The length stays between one and longestCycle, as the buttons are disabled at either end. Days
  // are added and removed only at the end, so a place keeps its index, which is what makes the
  // index usable as a key.
  return (
    <>
      <Group justify="space-between" mb="xs">
        <Text size="sm" fw={500}>
          {t("attendance.schedules.cycle", { days: count("days", value.length) })}
        </Text>
        <Group gap="xs">
          <ActionIcon
            variant="default"
            aria-label={t("attendance.schedules.removeDay")}
            disabled={value.length === 1}
            onClick={() => onChange(value.slice(0, -1))}
          >
            <IconMinus size={16} />
          </ActionIcon>
          <ActionIcon
            variant="default"
            aria-label={t("attendance.schedules.addDay")}
            disabled={value.length === longestCycle}
            onClick={() => onChange([...value, ""])}
          >
            <IconPlus size={16} />
          </ActionIcon>
        </Group>
      </Group>
      <QueryView query={shifts} isKept loading="inline">
        {(known) => (
          <div className={classes.cycle}>
            {value.map((shift, slot) => (
              <NativeSelect
                // biome-ignore lint/suspicious/noArrayIndexKey: the days are places
                key={slot}
                label={labelOf(slot)}
                data={[
                  { value: "", label: t("attendance.schedules.restSlot") },
                  // One that is no longer offered stays until another is chosen.
                  ...(shift && !known.some(({ id }) => id === shift) ? [{ value: shift, label: "—" }] : []),
                  ...known.map((each) => ({ value: each.id, label: nameOf(each) })),
                ]}
                value={shift}
                onChange={(event) =>
                  onChange(value.map((each, at) => (at === slot ? event.currentTarget.value : each)))
                }
              />
            ))}
          </div>
        )}
      </QueryView>
      {error && <Input.Error mt="xs">{error}</Input.Error>}
    </>
  );
}
