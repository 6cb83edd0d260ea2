/*
 * Shows the form that creates a shift or edits an existing one, depending on whether a shift is
 * passed in. The typed values live in useForm as a ShiftForm; checkShift judges them, and
 * bodyOfShift turns them into the request when the command runs. After a save the attendance data
 * is refreshed and the dialog closes. While the person types, one line under the times shows
 * either the required working time or what is wrong with the times.
 */
import { Checkbox, Text, TextInput } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { useReason } from "../../client/kit/reason";
import { TimeField } from "../../client/kit/time-field";
import { useForm } from "../../client/kit/use-form";
import { WholeField } from "../../client/kit/whole-field";
import { useT } from "../../client/prefs/translate";
import type { Shift } from "../../contracts/schedules";
import { refreshAttendance } from "../attendance-data";
import { useAttendanceFormat } from "../attendance-format";
import { AttendanceReasonFields } from "../attendance-reason";
import { createShift, updateShift } from "../schedules-data";
import { ColorField } from "./color-field";
import { bodyOfShift, checkShift, requiredMinutes, type ShiftForm, shiftForm } from "./shift-form";

type ShiftDialogProps = {
  /** Null for a new one. */
  shift: Shift | null;
  /**
   * Called after a successful save as well as when the dialog is dismissed.
   */
  onClose: () => void;
};

/** A working time of one or two parts in a day. */
export function ShiftDialog({ shift, onClose }: ShiftDialogProps) {
  const t = useT();
  const { minutes } = useAttendanceFormat();
  // Made on every render because hooks can't be conditional, but used only when editing: a new
  // shift neither shows the reason fields nor sends them.
  const reason = useReason("attendance.shift.updated");
  const save = useCommand({
    // An update adds the reason to the same body that a creation sends, so both go through
    // bodyOfShift.
    send: (form: ShiftForm) =>
      shift ? updateShift(shift, { ...bodyOfShift(form), ...reason.body }) : createShift(bodyOfShift(form)),
    refresh: refreshAttendance,
    onDone: onClose,
  });
  // Worked out once, when the dialog mounts, so a refreshed list behind it doesn't hand the form
  // new starting values. Showing another shift therefore takes a newly mounted dialog.
  const [initial] = useState(() => shiftForm(shift));
  // The reason joins the form's own handling only for an edit; a new shift has none to give.
  const { values, field, box, submit } = useForm(initial, checkShift, save.error, shift ? reason : undefined);
  // checkShift files the error for all times under "start". It is taken out of the field's props
  // here so that its text appears once, in the line below the times, rather than under the first
  // field.
  const { error: timesError, ...start } = field("start");
  // Marks each visible time field as wrong without a text of its own, as the fault may lie in the
  // times taken together.
  const isWrong = Boolean(timesError);
  return (
    <FormDialog
      title={t(shift ? "attendance.shifts.edit" : "attendance.shifts.add")}
      columns={2}
      command={save}
      onSubmit={submit(save.run)}
      onClose={onClose}
    >
      <TextInput label={t("attendance.form.nameAr")} withAsterisk maxLength={200} {...field("nameAr")} />
      <TextInput label={t("attendance.form.nameEn")} dir="ltr" maxLength={200} {...field("nameEn")} />
      <TimeField label={t("attendance.shifts.start")} withAsterisk {...start} error={isWrong} />
      <TimeField label={t("attendance.shifts.end")} withAsterisk {...field("end")} error={isWrong} />
      <FullRow>
        <Checkbox label={t("attendance.shifts.split")} {...box("isSplit")} />
      </FullRow>
      {values.isSplit && (
        <>
          <TimeField label={t("attendance.shifts.start2")} withAsterisk {...field("start2")} error={isWrong} />
          <TimeField label={t("attendance.shifts.end2")} withAsterisk {...field("end2")} error={isWrong} />
        </>
      )}
      <FullRow>
        <Text size="sm" c={isWrong ? "danger" : "dimmed"} aria-live="polite">
          {timesError ??
            t("attendance.shifts.requiredIs", { minutes: minutes(Math.max(0, requiredMinutes(values) ?? 0)) })}
        </Text>
      </FullRow>
      <WholeField label={t("attendance.shifts.break")} max={600} {...field("breakMinutes")} />
      <TextInput label={t("attendance.shifts.code")} dir="ltr" maxLength={40} {...field("code")} />
      <WholeField
        label={t("attendance.shifts.graceLate")}
        description={t("attendance.shifts.graceHint")}
        max={60}
        {...field("graceLateMinutes")}
      />
      <WholeField
        label={t("attendance.shifts.graceEarly")}
        description={t("attendance.shifts.graceHint")}
        max={60}
        {...field("graceEarlyMinutes")}
      />
      <ColorField label={t("attendance.shifts.color")} {...field("color")} />
      <Checkbox label={t("attendance.shifts.isNight")} {...box("isNight")} />
      {shift && (
        <FullRow>
          <Text size="sm">{t("attendance.shifts.editHint")}</Text>
        </FullRow>
      )}
      {shift && <AttendanceReasonFields state={reason} />}
    </FormDialog>
  );
}
