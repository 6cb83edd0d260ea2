import { Textarea, TextInput } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { ChoiceChips } from "../../client/kit/choice-chips";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import type { Holiday, HolidaySuggestion } from "../../contracts/holidays";
import type { OrgNames } from "../../employees/org-data";
import { refreshLeave } from "../leave-data";
import { createHoliday, updateHoliday } from "../leave-setup-data";
import { bodyOfHoliday, checkHoliday, type HolidayForm, holidayForm } from "./holiday-form";

type HolidayDialogProps = {
  holiday?: Holiday;
  /** What a new one starts from. */
  suggestion?: HolidaySuggestion;
  names: OrgNames;
  onClose: () => void;
};

export function HolidayDialog({ holiday, suggestion, names, onClose }: HolidayDialogProps) {
  const t = useT();
  const save = useCommand({
    send: (form: HolidayForm) => {
      const body = bodyOfHoliday(form);
      if (holiday) return updateHoliday(holiday, body);
      return createHoliday({ ...body, ...(suggestion && { templateCode: suggestion.code }) });
    },
    refresh: refreshLeave,
    onDone: onClose,
  });
  const [initial] = useState(() => holidayForm({ holiday, suggestion }));
  const { values, set, field, submit } = useForm(initial, checkHoliday, save.error);
  const { branches } = names.options;
  // Who may not read the company's branches still sees how many there are, and saves them as they were.
  const unknown = initial.branchIds.filter((id) => !branches.some(({ value }) => value === id));
  return (
    <FormDialog
      title={t(holiday ? "leave.holidays.edit" : "leave.holidays.add")}
      columns={2}
      command={save}
      onSubmit={submit(save.run)}
      onClose={onClose}
    >
      <TextInput label={t("leave.holidays.nameAr")} maxLength={200} {...field("nameAr")} />
      <TextInput label={t("leave.holidays.nameEn")} dir="ltr" maxLength={200} {...field("nameEn")} />
      <DateField
        label={t("leave.holidays.from")}
        withAsterisk
        {...field("startDate")}
        onChange={(startDate) => set({ startDate, endDate: values.endDate < startDate ? startDate : values.endDate })}
      />
      <DateField label={t("leave.holidays.to")} withAsterisk {...field("endDate")} />
      <FullRow>
        <ChoiceChips
          label={t("leave.holidays.branches")}
          description={t("leave.holidays.branchesHint")}
          noneLabel={t("leave.holidays.allBranches")}
          options={[...branches, ...unknown.map((value) => ({ value, label: t("attendance.stations.branch") }))]}
          {...field("branchIds")}
        />
      </FullRow>
      <FullRow>
        <Textarea
          label={t("leave.holidays.note")}
          description={t("leave.holidays.noteHint")}
          rows={2}
          maxLength={500}
          {...field("note")}
        />
      </FullRow>
    </FormDialog>
  );
}
