import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import type { CustomField } from "../../contracts/custom-fields";
import type { Employee } from "../../contracts/employees";
import { refreshEmployee, updateEmployee } from "../employees-data";
import { CustomFieldInput } from "./custom-field-input";
import { changedCustomValues } from "./custom-fields";

type CustomFieldsEditDialogProps = {
  employee: Employee;
  /** Those in use, in their order. */
  fields: CustomField[];
  onClose: () => void;
};

export function CustomFieldsEditDialog({ employee: current, fields, onClose }: CustomFieldsEditDialogProps) {
  const t = useT();
  const [employee] = useState(current); // what others change meanwhile is a conflict to tell, not to overwrite
  const save = useCommand({
    send: (customFields: Employee["customFields"]) => updateEmployee(employee.id, { customFields }, employee.version),
    refresh: refreshEmployee(employee.id),
    onDone: onClose,
  });
  const { field, submit } = useForm(employee.customFields, () => ({}), save.error); // the server knows the rules
  const saveChanges = (values: Employee["customFields"]) => {
    const changes = changedCustomValues(fields, employee.customFields, values);
    if (Object.keys(changes).length > 0) save.run(changes);
    else onClose();
  };
  return (
    <FormDialog title={t("employees.custom.editTitle")} command={save} onSubmit={submit(saveChanges)} onClose={onClose}>
      {fields.map((each) => (
        <CustomFieldInput key={each.key} field={each} {...field(each.key, `customFields.${each.key}`)} />
      ))}
    </FormDialog>
  );
}
