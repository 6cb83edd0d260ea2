/*
 * Renders the dialog that adds or changes a work schedule. The form starts from the given schedule
 * or from the defaults, and its kind decides which fields are shown: a cycle with its anchor day,
 * or workdays with daily hours, to which flexible adds core times, or just a hint for a roster.
 * checkSchedule and bodyOfSchedule branch on the same kind, so a new kind has to be handled in all
 * three places. After saving, the attendance data is refreshed and the dialog closes.
 */
import { Checkbox, Input, SegmentedControl, Text, TextInput } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { ChoiceChips } from "../../client/kit/choice-chips";
import { DateField } from "../../client/kit/date-field";
import { DecimalField } from "../../client/kit/decimal-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { TimeField } from "../../client/kit/time-field";
import { useForm } from "../../client/kit/use-form";
import { todayIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { scheduleKinds, type WorkSchedule } from "../../contracts/schedules";
import { refreshAttendance } from "../attendance-data";
import { createWorkSchedule, updateWorkSchedule } from "../schedules-data";
import { CycleField } from "./cycle-field";
import { bodyOfSchedule, checkSchedule, type ScheduleForm, scheduleForm } from "./schedule-form";

/**
 * Kept as literal numbers so that the translation keys built from them are checked by type. The
 * chips work with text, so each day is passed as "0" to "6", the way the form holds it.
 */
const weekdays = [0, 1, 2, 3, 4, 5, 6] as const;

type WorkScheduleDialogProps = {
  /** Null for a new one. */
  schedule: WorkSchedule | null;
  /**
   * Called both on dismissal and after a save; the parent then stops rendering the dialog.
   */
  onClose: () => void;
};

/** What the company expects of an employee on each day. */
export function WorkScheduleDialog({ schedule, onClose }: WorkScheduleDialogProps) {
  const t = useT();
  const { number } = useFormat();
  const save = useCommand({
    // Only a new schedule sends its kind. An update leaves it out, in line with the kind switch,
    // which is shown only while adding. The update also gets the schedule as it was when the
    // dialog opened or was last rendered, not just its id.
    send: (form: ScheduleForm) =>
      schedule
        ? updateWorkSchedule(schedule, bodyOfSchedule(form))
        : createWorkSchedule({ ...bodyOfSchedule(form), kind: form.kind }),
    refresh: refreshAttendance,
    onDone: onClose,
  });
  // The starting values are taken once. A later render with a refetched schedule, or a new day,
  // does not change them under the user's hands.
  const [initial] = useState(() => scheduleForm(schedule, todayIsoDate()));
  // Fields take their value and handler from field, checkboxes from box. The switch for the kind
  // hands over the bare value, so it calls set itself.
  const { values, set, field, box, submit } = useForm(initial, checkSchedule, save.error);
  // Changing the kind hides fields but does not clear them. Shifts chosen for a pattern are still
  // there after a look at flexible and back, and if flexible is saved, bodyOfSchedule sends the
  // cycle as null. The check skips hidden fields too, so none can block a save unseen.
  const { kind } = values;
  return (
    <FormDialog
      title={t(schedule ? "attendance.schedules.edit" : "attendance.schedules.add")}
      columns={2}
      command={save}
      onSubmit={submit(save.run)}
      onClose={onClose}
    >
      <TextInput label={t("attendance.form.nameAr")} withAsterisk maxLength={200} {...field("nameAr")} />
      <TextInput label={t("attendance.form.nameEn")} dir="ltr" maxLength={200} {...field("nameEn")} />
      {!schedule && (
        <FullRow>
          <SegmentedControl
            fullWidth
            aria-label={t("attendance.settings.tabs.schedules")}
            data={scheduleKinds.map((value) => ({ value, label: t(`attendance.schedules.kinds.${value}`) }))}
            value={kind}
            onChange={(chosen) => set({ kind: chosen })}
          />
          <Input.Description mt="xs">
            {t(`attendance.schedules.kindHints.${kind}`, { days: number(7) })}
          </Input.Description>
        </FullRow>
      )}
      {kind === "pattern" && (
        <>
          <FullRow>
            <DateField
              label={t("attendance.schedules.anchor")}
              description={t("attendance.schedules.anchorHint", { slot: number(1) })}
              withAsterisk
              {...field("anchorDate")}
            />
          </FullRow>
          <FullRow>
            <CycleField anchorDate={values.anchorDate} {...field("cycle")} />
          </FullRow>
        </>
      )}
      {(kind === "flexible" || kind === "hours") && (
        <>
          <FullRow>
            <ChoiceChips
              label={t("attendance.schedules.workdays")}
              options={weekdays.map((day) => ({ value: String(day), label: t(`attendance.weekdays.${day}`) }))}
              {...field("workdays")}
            />
          </FullRow>
          <FullRow>
            <DecimalField label={t("attendance.schedules.dailyHours")} withAsterisk maxLength={5} {...field("hours")} />
          </FullRow>
        </>
      )}
      {kind === "flexible" && (
        <>
          <TimeField
            label={t("attendance.schedules.coreStart")}
            description={t("attendance.schedules.coreHint")}
            {...field("coreStart")}
          />
          <TimeField
            label={t("attendance.schedules.coreEnd")}
            description={t("attendance.schedules.coreHint")}
            {...field("coreEnd")}
          />
        </>
      )}
      {kind === "roster" && (
        <FullRow>
          <Text size="sm">{t("attendance.schedules.rosterHint")}</Text>
        </FullRow>
      )}
      <FullRow>
        <Checkbox
          label={t("attendance.schedules.isDefault")}
          description={t("attendance.schedules.isDefaultHint")}
          {...box("isDefault")}
        />
      </FullRow>
    </FormDialog>
  );
}
