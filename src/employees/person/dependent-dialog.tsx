import { Checkbox, NativeSelect, TextInput } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import { type Dependant, dependantRelations } from "../../contracts/dependants";
import { refreshEmployeeFile } from "../employees-data";
import { bodyOfDependent, checkDependent, type DependentForm, dependentForm } from "./dependent-form";
import { addDependent, updateDependent } from "./dependents-data";

type DependentDialogProps = { employeeId: string; dependent: Dependant | null; onClose: () => void };

/** Adds a dependent, or changes the one given. */
export function DependentDialog({ employeeId, dependent, onClose }: DependentDialogProps) {
  const t = useT();
  const save = useCommand({
    send: (form: DependentForm) =>
      dependent
        ? updateDependent(dependent.id, bodyOfDependent(form), dependent.version)
        : addDependent(employeeId, bodyOfDependent(form)),
    refresh: refreshEmployeeFile(employeeId),
    onDone: onClose,
  });
  const { values, field, box, submit } = useForm(dependentForm(dependent), checkDependent, save.error);
  return (
    <FormDialog
      title={t(dependent ? "employees.dependents.editTitle" : "employees.dependents.add")}
      columns={2}
      command={save}
      onSubmit={submit(save.run)}
      onClose={onClose}
    >
      <FullRow>
        <NativeSelect
          label={t("employees.dependents.relation")}
          withAsterisk
          data={[
            { value: "", label: t("employees.form.pick") },
            ...dependantRelations.map((value) => ({ value, label: t(`employees.relations.${value}`) })),
          ]}
          {...field("relation")}
        />
      </FullRow>
      <TextInput label={t("employees.fields.nameAr")} maxLength={200} {...field("nameAr")} />
      <TextInput label={t("employees.fields.nameEn")} maxLength={200} dir="ltr" {...field("nameEn")} />
      <DateField label={t("employees.fields.birthDate")} {...field("birthDate")} />
      {values.relation === "spouse" && (
        <FullRow>
          <Checkbox
            label={t("employees.dependents.isWorking")}
            indeterminate={values.isWorking === null}
            {...box("isWorking")}
          />
        </FullRow>
      )}
    </FormDialog>
  );
}
