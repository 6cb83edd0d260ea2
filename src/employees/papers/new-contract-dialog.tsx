import { NativeSelect } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { useForm } from "../../client/kit/use-form";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ContractTemplate } from "../../contracts/contract-templates";
import type { Employee } from "../../contracts/employees";
import type { EmploymentContract } from "../../contracts/employment-contracts";
import { refreshEmployeeFile } from "../employees-data";
import { createEmploymentContract } from "./papers-data";

type NewContractDialogProps = { employee: Employee; templates: ContractTemplate[]; onClose: () => void };

export function NewContractDialog({ employee, templates, onClose }: NewContractDialogProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const create = useCommand({
    send: ({ contractType, templateId, startDate, endDate, probationEndDate }: typeof start) =>
      createEmploymentContract(employee.id, {
        contractType: contractType as EmploymentContract["contractType"], // checked: it is chosen
        startDate,
        endDate: contractType === "fixed" ? endDate : null,
        probationEndDate: probationEndDate || null,
        templateId: templateId || null,
      }),
    refresh: refreshEmployeeFile(employee.id),
    onDone: onClose,
  });
  const start = { contractType: "", templateId: "", startDate: employee.hireDate, endDate: "", probationEndDate: "" };
  const { values, set, field, submit } = useForm(
    start,
    ({ contractType, startDate, endDate }) => ({
      contractType: !contractType && "employees.form.required",
      startDate: !startDate && "employees.form.required",
      endDate: contractType === "fixed" && !endDate && "employees.form.required",
    }),
    create.error,
  );
  const { contractType } = values;
  return (
    <FormDialog
      title={t("employees.contracts.add")}
      columns={2}
      submitLabel={t("employees.contracts.create")}
      command={create}
      onSubmit={submit(create.run)}
      onClose={onClose}
    >
      <NativeSelect
        label={t("employees.contracts.type")}
        withAsterisk
        data={[
          { value: "", label: t("employees.form.pick") },
          ...(["indefinite", "fixed"] as const).map((value) => ({
            value,
            label: t(`employees.contracts.types.${value}`),
          })),
        ]}
        {...field("contractType")}
        onChange={(event) => set({ contractType: event.currentTarget.value, templateId: "" })}
      />
      <NativeSelect
        label={t("employees.contracts.template")}
        description={t("employees.contracts.templateHint")}
        disabled={!contractType}
        data={[
          { value: "", label: t("employees.contracts.noTemplate") },
          ...templates
            .filter((template) => template.contractType === contractType)
            .map((template) => ({ value: template.id, label: nameOf(template) || template.code })),
        ]}
        {...field("templateId")}
      />
      <DateField label={t("employees.contracts.startDate")} withAsterisk {...field("startDate")} />
      {contractType === "fixed" && (
        <DateField label={t("employees.contracts.endDate")} withAsterisk {...field("endDate")} />
      )}
      <DateField
        label={t("employees.contracts.probationEndDate")}
        description={t("employees.contracts.probationHint")}
        {...field("probationEndDate")}
      />
    </FormDialog>
  );
}
