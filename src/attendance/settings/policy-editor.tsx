/*
 * Renders the form that adds an attendance policy for the company or one branch. The policy shown
 * before becomes typed text through policyForm, useForm holds the edits and runs checkPolicy, and
 * bodyOfPolicy turns the text back into numbers when the command sends it. The reason for the
 * change is kept in its own state beside the form and joined to the body only on sending. Saving
 * creates a new row and does not edit an old one.
 */
import { Checkbox, NativeSelect } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormGrid } from "../../client/kit/form";
import { useReason } from "../../client/kit/reason";
import { TimeField } from "../../client/kit/time-field";
import { useForm } from "../../client/kit/use-form";
import { WholeField } from "../../client/kit/whole-field";
import { todayIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import {
  lateModes,
  missingPunchAtCloseRules,
  overtimeApprovalModes,
  overtimeRoundingSteps,
  type PolicyValues,
} from "../../contracts/attendance-policies";
import { refreshAttendance } from "../attendance-data";
import { AttendanceReasonFields } from "../attendance-reason";
import { createAttendancePolicy } from "../attendance-settings-data";
import { bodyOfPolicy, checkPolicy, type PolicyForm, policyForm } from "./policy";

/**
 * The policy only fills the form; the branch decides whom the new row is for. They need not match:
 * a branch without its own policy starts from the company's values or the defaults, and saving
 * gives it its first own row.
 */
type PolicyEditorProps = {
  /** What holds now. */
  policy: PolicyValues;
  /** Null for the whole company. */
  branchId: string | null;
  /**
   * Called after a save, on cancel and on reload alike, so it must not be taken as a sign that
   * something was saved.
   */
  onClose: () => void;
};

/** A new policy from a day on. The days before stay as they were judged. */
export function PolicyEditor({ policy, branchId, onClose }: PolicyEditorProps) {
  const t = useT();
  const { number } = useFormat();
  // The same reason state goes to three places: the fields that show it, useForm, and the body
  // that is sent. Leave one out and the reason would not be asked for, checked or sent.
  const reason = useReason("attendance.policy.changed");
  const save = useCommand({
    send: (form: PolicyForm) => createAttendancePolicy({ ...bodyOfPolicy(form, branchId), ...reason.body }),
    refresh: refreshAttendance,
    onDone: onClose,
  });
  // Built once, on the first render. The caller makes a new policy object at each render, and the
  // day could change at midnight; neither may replace what the form started from.
  const [initial] = useState(() => policyForm(policy, todayIsoDate()));
  const { field, box, submit } = useForm(initial, checkPolicy, save.error, reason);
  // The name of a policy field is also the last part of its translation key, so renaming a field
  // in the contract means renaming its text too.
  const labelOf = (name: keyof PolicyValues) => t(`attendance.policy.fields.${name}`);
  return (
    <FormGrid
      label={t("attendance.policy.change")}
      columns={2}
      command={save}
      onSubmit={submit(save.run)}
      onCancel={onClose}
      onReload={onClose}
    >
      <DateField
        label={t("attendance.policy.validFrom")}
        description={t("attendance.policy.validFromHint")}
        withAsterisk
        {...field("validFrom")}
      />
      <NativeSelect
        label={labelOf("lateMode")}
        data={lateModes.map((value) => ({ value, label: t(`attendance.policy.lateModes.${value}`) }))}
        {...field("lateMode")}
      />
      <WholeField label={labelOf("graceLateMinutes")} max={60} {...field("graceLateMinutes")} />
      <WholeField label={labelOf("graceEarlyMinutes")} max={60} {...field("graceEarlyMinutes")} />
      <WholeField label={labelOf("overtimeMinMinutes")} max={120} {...field("overtimeMinMinutes")} />
      <NativeSelect
        label={labelOf("overtimeRoundingMinutes")}
        data={overtimeRoundingSteps.map((step) => ({ value: String(step), label: number(step) }))}
        {...field("overtimeRoundingMinutes")}
      />
      <NativeSelect
        label={labelOf("overtimeApproval")}
        data={overtimeApprovalModes.map((value) => ({ value, label: t(`attendance.policy.approvals.${value}`) }))}
        {...field("overtimeApproval")}
      />
      <NativeSelect
        label={labelOf("missingPunchAtClose")}
        data={missingPunchAtCloseRules.map((value) => ({ value, label: t(`attendance.policy.missing.${value}`) }))}
        {...field("missingPunchAtClose")}
      />
      <TimeField label={labelOf("nightStart")} withAsterisk {...field("nightStart")} />
      <TimeField label={labelOf("nightEnd")} withAsterisk {...field("nightEnd")} />
      <WholeField
        label={labelOf("minRestBetweenShiftsMinutes")}
        description={t("attendance.policy.emptyIsOff")}
        max={1440}
        {...field("minRestBetweenShiftsMinutes")}
      />
      <div>
        <Checkbox mb="sm" label={labelOf("countEarlyArrival")} {...box("countEarlyArrival")} />
        <Checkbox label={labelOf("missionOvertime")} {...box("missionOvertime")} />
      </div>
      <AttendanceReasonFields state={reason} required />
    </FormGrid>
  );
}
