import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { useReason } from "../../client/kit/reason";
import { ReasonFields } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import type { Employee } from "../../contracts/employees";
import { changeHireDate, refreshEmployee } from "../employees-data";

type HireDateDialogProps = { employee: Employee; onClose: () => void };

/** For a hire date that was entered wrong: what began on it moves along. */
export function HireDateDialog({ employee: current, onClose }: HireDateDialogProps) {
  const t = useT();
  const [{ id, version, hireDate }] = useState(current);
  const reason = useReason("employees.employee.hireDateCorrected");
  const correct = useCommand({
    send: (values: { hireDate: string }) => changeHireDate(id, { ...values, ...reason.body }, version),
    refresh: refreshEmployee(id),
    onDone: onClose,
  });
  const { field, submit } = useForm(
    { hireDate },
    (values) => ({ hireDate: !values.hireDate && "employees.form.required" }),
    correct.error,
    reason,
  );
  return (
    <FormDialog
      title={t("employees.hireDate.title")}
      intro={t("employees.hireDate.intro")}
      command={correct}
      onSubmit={submit(correct.run)}
      onClose={onClose}
    >
      <DateField label={t("employees.fields.hireDate")} withAsterisk {...field("hireDate")} />
      <ReasonFields state={reason} />
    </FormDialog>
  );
}
