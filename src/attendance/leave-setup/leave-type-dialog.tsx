/*
 * Shows one form for both creating and editing a leave type. leaveTypeForm fills it,
 * checkLeaveType judges it, and bodyOfLeaveType or changesOfLeaveType turns it into what is sent.
 * Code, kind and pay percent are offered for a new type alone, since the changes sent for an
 * existing one do not carry them.
 */
import { NativeSelect, Switch, Text, TextInput } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { DecimalField } from "../../client/kit/decimal-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { useForm } from "../../client/kit/use-form";
import { WholeField } from "../../client/kit/whole-field";
import { useT } from "../../client/prefs/translate";
import type { LeaveType } from "../../contracts/leave-types";
import { refreshLeave } from "../leave-data";
import { createLeaveType, updateLeaveType } from "../leave-setup-data";
import {
  type ApprovalChoice,
  approvalSteps,
  bodyOfLeaveType,
  changesOfLeaveType,
  checkLeaveType,
  isTypedKind,
  type LeaveTypeForm,
  leaveTypeForm,
  typedKinds,
} from "./leave-type-form";

type LeaveTypeDialogProps = {
  /** Null for a new one. */
  type: LeaveType | null;
  /**
   * Also handed to the command as onDone, so a finished save ends the same way as closing by hand.
   */
  onClose: () => void;
};

/**
 * The code field displays custom_ in front but holds only what follows it. bodyOfLeaveType adds
 * the prefix, so typing exam sends custom_exam.
 */
export function LeaveTypeDialog({ type, onClose }: LeaveTypeDialogProps) {
  const t = useT();
  const save = useCommand({
    // The stored type goes along with the form because its entitlement is the base into which the
    // typed days are put.
    send: (form: LeaveTypeForm) =>
      type ? updateLeaveType(type, changesOfLeaveType(type, form)) : createLeaveType(bodyOfLeaveType(form)),
    refresh: refreshLeave,
    onDone: onClose,
  });
  // The initializer runs on the first render alone, so the starting values stay the same object
  // even if the type is passed in anew.
  const [initial] = useState(() => leaveTypeForm(type));
  // checkLeaveType takes the type first and returns the check for a form, so the rules for a new
  // type, such as a valid code, are settled here.
  const { values, set, field, box, submit } = useForm(initial, checkLeaveType(type), save.error);
  // An existing type may be of a kind whose days are not typed, and the days field is then left
  // out. Choosing another kind for a new type also empties the days, since a list such as 3, 2
  // fits occasions but not a yearly allowance.
  const { kind } = values;
  return (
    <FormDialog
      title={t(type ? "leave.types.edit" : "leave.types.add")}
      columns={2}
      command={save}
      onSubmit={submit(save.run)}
      onClose={onClose}
    >
      {!type && (
        <FullRow>
          <TextInput
            label={t("leave.types.code")}
            description={t("leave.types.codeHint")}
            withAsterisk
            maxLength={40}
            autoCapitalize="none"
            autoComplete="off"
            spellCheck={false}
            leftSection={
              <Text span size="sm" c="dimmed">
                custom_
              </Text>
            }
            leftSectionWidth={72}
            inputContainer={(input) => <div dir="ltr">{input}</div>}
            {...field("code")}
          />
        </FullRow>
      )}
      <TextInput label={t("leave.types.nameAr")} maxLength={200} {...field("nameAr")} />
      <TextInput label={t("leave.types.nameEn")} dir="ltr" maxLength={200} {...field("nameEn")} />
      {!type && (
        <>
          <NativeSelect
            label={t("leave.types.kind")}
            data={typedKinds.map((value) => ({ value, label: t(`leave.types.kinds.${value}`) }))}
            {...field("kind")}
            onChange={(event) => set({ kind: event.currentTarget.value as LeaveTypeForm["kind"], days: "" })}
          />
          <WholeField label={t("leave.types.payPercent")} max={100} {...field("payPercent")} />
        </>
      )}
      {isTypedKind(kind) && (
        <FullRow>
          <DecimalField
            label={t(`leave.types.daysLabel.${kind}`)}
            description={t(`leave.types.daysHint.${kind}`)}
            withAsterisk={kind !== "unlimited"}
            {...field("days")}
          />
        </FullRow>
      )}
      <NativeSelect
        label={t("leave.types.steps")}
        data={(Object.keys(approvalSteps) as ApprovalChoice[]).map((value) => ({
          value,
          label: t(`leave.types.stepsOptions.${value}`),
        }))}
        {...field("steps")}
      />
      <WholeField
        label={t("leave.types.attachmentAfter")}
        description={t("leave.types.attachmentAfterHint")}
        max={366}
        {...field("attachmentAfter")}
      />
      <FullRow>
        <Switch label={t("leave.types.active")} description={t("leave.types.activeHint")} {...box("active")} />
      </FullRow>
    </FormDialog>
  );
}
