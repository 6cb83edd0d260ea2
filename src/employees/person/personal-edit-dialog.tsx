import { NativeSelect, Textarea, TextInput } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { changedFields } from "../../client/kit/body";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FormSection } from "../../client/kit/form";
import { FullRow } from "../../client/kit/full-row";
import { normalizePhone } from "../../client/kit/normalize-phone";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import { type Employee, maritalStatuses } from "../../contracts/employees";
import type { EmployeeUpdateInput } from "../../contracts/employees-bodies";
import { genders } from "../../contracts/shared-lists";
import { refreshEmployee, updateEmployee } from "../employees-data";
import { type FieldKind, type PersonalField, personalFieldGroups, personalFields } from "./personal-fields";

type PersonalEditDialogProps = { employee: Employee; onClose: () => void };

export function PersonalEditDialog({ employee: current, onClose }: PersonalEditDialogProps) {
  const t = useT();
  const [employee] = useState(current); // what others change meanwhile is a conflict to tell, not to overwrite
  const groups = personalFieldGroups
    .map((group) => ({ group, fields: personalFields(employee, group) }))
    .filter(({ fields }) => fields.length > 0);
  const initial = Object.fromEntries(
    groups.flatMap(({ fields }) => fields.map(([name]) => [name, employee[name] ?? ""])),
  ) as Values;

  const save = useCommand({
    send: (changes: EmployeeUpdateInput) => updateEmployee(employee.id, changes, employee.version),
    refresh: refreshEmployee(employee.id),
    onDone: onClose,
  });
  const { field, submit } = useForm(initial, () => ({}), save.error); // the server knows the rules
  const saveChanges = (values: Values) => {
    const changes = changedFields(initial, values) as EmployeeUpdateInput; // the selects offer nothing else
    for (const name of ["mobile", "emergencyContactPhone"] as const)
      if (changes[name]) changes[name] = normalizePhone(changes[name]);
    if (Object.keys(changes).length > 0) save.run(changes);
    else onClose();
  };
  return (
    <FormDialog
      title={t("employees.personal.editTitle")}
      command={save}
      onSubmit={submit(saveChanges)}
      onClose={onClose}
    >
      {groups.map(({ group, fields }) => (
        <FormSection key={group} title={t(`employees.personal.${group}`)} columns={2}>
          {fields.map(([name, kind]) => (
            <PersonalFieldInput key={name} kind={kind} label={t(`employees.fields.${name}`)} {...field(name)} />
          ))}
        </FormSection>
      ))}
    </FormDialog>
  );
}

type Values = Record<PersonalField, string>;

type PersonalFieldInputProps = { kind: FieldKind; label: string } & ReturnType<
  ReturnType<typeof useForm<Values>>["field"]
>;

function PersonalFieldInput({ kind, ...props }: PersonalFieldInputProps) {
  const t = useT();
  if (kind === "date") return <DateField {...props} />;
  if (kind === "long")
    return (
      <FullRow>
        <Textarea rows={3} {...props} />
      </FullRow>
    );
  if (kind === "gender")
    return (
      <NativeSelect data={genders.map((value) => ({ value, label: t(`employees.genders.${value}`) }))} {...props} />
    );
  if (kind === "marital")
    return (
      <NativeSelect
        data={[
          { value: "", label: t("employees.form.pick") },
          ...maritalStatuses.map((value) => ({ value, label: t(`employees.marital.${value}`) })),
        ]}
        {...props}
      />
    );
  return <TextInput dir={kind === "ltr" ? "ltr" : undefined} {...props} />;
}
