import { NativeSelect, TextInput } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useDeferredValue } from "react";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { EmployeeSearchSelect } from "../../client/kit/employee-search";
import { FormSection } from "../../client/kit/form";
import { FullRow } from "../../client/kit/full-row";
import { ErrorRetry } from "../../client/kit/query-view";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import type { Employee } from "../../contracts/employees";
import { createEmployee, refreshEmployeeLists } from "../employees-data";
import type { OrgNames } from "../org-data";
import { CustomFieldInput } from "../person/custom-field-input";
import { customFieldsQuery } from "../person/custom-fields-data";
import {
  bodyOfNewEmployee,
  checkNewEmployee,
  type NewEmployee,
  newEmployee,
  requiredCustomFields,
} from "./new-employee";

type AddEmployeeDialogProps = { names: OrgNames; onClose: () => void; onCreated: (employee: Employee) => void };

/** Asks for as much as a file begins with: who, from when, and where they work. */
export function AddEmployeeDialog({ names, onClose, onCreated }: AddEmployeeDialogProps) {
  const t = useT();
  const definitions = useQuery(customFieldsQuery);
  const customFields = requiredCustomFields(definitions.data ?? []);
  const departments = names.options.departmentsOf;
  /** A department of another branch is not offered, and counts as not chosen. */
  const placed = (form: NewEmployee) =>
    departments(form.branchId).some(({ value }) => value === form.departmentId) ? form : { ...form, departmentId: "" };
  const create = useCommand({
    send: (form: NewEmployee) => createEmployee(bodyOfNewEmployee(placed(form), customFields)),
    refresh: refreshEmployeeLists,
    onDone: (employee) => {
      onClose();
      onCreated(employee);
    },
  });
  const { values, field, submit } = useForm(
    newEmployee(),
    (form) => checkNewEmployee(placed(form), customFields),
    create.error,
  );
  const shown = placed(values);
  const { value: manager, ...managerField } = field("managerEmployeeId", "assignment.managerEmployeeId");

  // The form first, then what may be hundreds of departments.
  const hasOptions = useDeferredValue(true, false);
  const pick = { value: "", label: t("employees.form.pick") };
  const places = [
    ["branchId", names.options.branches],
    ["departmentId", departments(values.branchId)],
    ["jobTitleId", names.options.jobTitles],
  ] as const;
  return (
    <FormDialog
      title={t("employees.add")}
      columns={2}
      command={create}
      submitLabel={t("employees.form.create")}
      cancelLabel={t("org.cancel")}
      onSubmit={submit(create.run)}
      onClose={onClose}
    >
      <TextInput data-autofocus label={t("employees.fields.nameAr")} maxLength={200} {...field("nameAr")} />
      <TextInput label={t("employees.fields.nameEn")} maxLength={200} dir="ltr" {...field("nameEn")} />
      <NativeSelect
        label={t("employees.fields.gender")}
        withAsterisk
        data={[
          pick,
          ...(["female", "male"] as const).map((value) => ({ value, label: t(`employees.genders.${value}`) })),
        ]}
        {...field("gender")}
      />
      <DateField label={t("employees.fields.hireDate")} withAsterisk {...field("hireDate")} />
      <TextInput
        label={t("employees.fields.employeeCode")}
        description={t("employees.form.codeHint")}
        maxLength={50}
        dir="ltr"
        {...field("employeeCode")}
      />
      <TextInput
        type="tel"
        label={t("employees.fields.mobile")}
        description={t("employees.form.mobileHint")}
        dir="ltr"
        {...field("mobile")}
      />
      <TextInput type="email" label={t("employees.fields.email")} dir="ltr" {...field("email")} />

      <FormSection title={t("employees.form.assignment")} description={t("employees.form.assignmentHint")} columns={2}>
        {places.map(([name, options]) => (
          <NativeSelect
            key={name}
            label={t(`employees.fields.${name}`)}
            withAsterisk
            data={hasOptions ? [pick, ...options] : [pick]}
            {...field(name, `assignment.${name}`)}
            value={shown[name]}
          />
        ))}
        <EmployeeSearchSelect
          label={t("employees.fields.managerEmployeeId")}
          nobody={t("employees.form.noManager")}
          value={manager}
          {...managerField}
        />
      </FormSection>

      {customFields.length > 0 && (
        <FormSection title={t("employees.tabs.custom")} columns={2}>
          {customFields.map((each) => (
            <CustomFieldInput key={each.key} field={each} {...field(`customFields.${each.key}`)} />
          ))}
        </FormSection>
      )}
      {definitions.isError && (
        <FullRow>
          <ErrorRetry error={definitions.error} onRetry={() => void definitions.refetch()} />
        </FullRow>
      )}
    </FormDialog>
  );
}
