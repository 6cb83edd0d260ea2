import { Checkbox, NativeSelect } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { DecimalField } from "../../client/kit/decimal-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { useReason } from "../../client/kit/reason";
import { ReasonFields } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import type { EmployeeInsurance } from "../../contracts/pay-profile";
import { EffectiveFromField } from "../effective-from-field";
import { refreshEmployee } from "../employees-data";
import { bodyOfInsurance, checkInsurance, hasInsuredWage, type InsuranceForm, insuranceForm } from "./insurance-form";
import { setInsurance } from "./pay-data";

type InsuranceDialogProps = {
  employeeId: string;
  firstDay: string;
  current: EmployeeInsurance | null;
  onClose: () => void;
};

export function InsuranceDialog({ employeeId, firstDay, current, onClose }: InsuranceDialogProps) {
  const t = useT();
  const reason = useReason("employees.employeeInsurance.changed");
  const save = useCommand({
    send: (form: InsuranceForm) => setInsurance(employeeId, { ...bodyOfInsurance(form), ...reason.body }),
    refresh: refreshEmployee(employeeId),
    onDone: onClose,
  });
  const { values, field, box, submit } = useForm(insuranceForm(current, firstDay), checkInsurance, save.error, reason);
  return (
    <FormDialog
      title={t("employees.pay.changeInsurance")}
      columns={2}
      command={save}
      onSubmit={submit(save.run)}
      onClose={onClose}
    >
      <FullRow>
        <Checkbox label={t("employees.pay.insured")} {...box("insured")} />
      </FullRow>
      {values.insured && (
        <NativeSelect
          label={t("employees.pay.basis")}
          data={(["partial", "full"] as const).map((value) => ({ value, label: t(`employees.pay.bases.${value}`) }))}
          {...field("basis")}
        />
      )}
      {hasInsuredWage(values) && (
        <DecimalField
          label={t("employees.pay.insuredWage")}
          description={t("employees.pay.insuredWageHint")}
          withAsterisk
          {...field("insuredWage", "insuredWage.amount")}
        />
      )}
      {values.insured && <DateField label={t("employees.pay.registeredOn")} {...field("registeredOn")} />}
      <EffectiveFromField {...field("effectiveFrom")} />
      <ReasonFields state={reason} />
    </FormDialog>
  );
}
