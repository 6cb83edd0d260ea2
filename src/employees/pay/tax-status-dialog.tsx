import { Checkbox, NativeSelect } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { DecimalField } from "../../client/kit/decimal-field";
import { FormDialog } from "../../client/kit/dialogs";
import { useReason } from "../../client/kit/reason";
import { ReasonFields } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import { type EmployeeTaxStatus, taxBearers } from "../../contracts/pay-profile";
import type { SetEmployeeTaxStatus } from "../../contracts/pay-profile-bodies";
import { EffectiveFromField } from "../effective-from-field";
import { refreshEmployee } from "../employees-data";
import { setTaxStatus } from "./pay-data";

const mostChildren = 20;
const childrenIn = (typed: string) => Math.min(Number(typed.replace(/\D/g, "")), mostChildren);

type TaxStatusDialogProps = {
  employeeId: string;
  firstDay: string;
  current: EmployeeTaxStatus | null;
  onClose: () => void;
};

export function TaxStatusDialog({ employeeId, firstDay, current, onClose }: TaxStatusDialogProps) {
  const t = useT();
  const reason = useReason("employees.employeeTaxStatus.changed");
  const save = useCommand({
    send: (body: SetEmployeeTaxStatus) => setTaxStatus(employeeId, { ...body, ...reason.body }),
    refresh: refreshEmployee(employeeId),
    onDone: onClose,
  });
  const { values, set, field, box, submit } = useForm(
    {
      spouseAllowance: current?.spouseAllowance ?? false,
      childrenCount: current?.childrenCount ?? 0,
      taxBearer: current?.taxBearer ?? "employee",
      effectiveFrom: firstDay,
    },
    ({ effectiveFrom }) => ({ effectiveFrom: !effectiveFrom && "employees.form.required" }),
    save.error,
    reason,
  );
  return (
    <FormDialog title={t("employees.pay.changeTax")} command={save} onSubmit={submit(save.run)} onClose={onClose}>
      <Checkbox label={t("employees.pay.spouseAllowance")} {...box("spouseAllowance")} />
      <DecimalField
        label={t("employees.pay.childrenCount")}
        inputMode="numeric"
        error={field("childrenCount").error}
        value={String(values.childrenCount)}
        onChange={(typed) => set({ childrenCount: childrenIn(typed) })}
        onFocus={(event) => event.currentTarget.select()} // else a 3 typed before the 0 makes 30
      />
      <NativeSelect
        label={t("employees.pay.taxBearer")}
        description={t("employees.pay.taxBearerHint")}
        data={taxBearers.map((value) => ({ value, label: t(`employees.pay.taxBearers.${value}`) }))}
        {...field("taxBearer")}
      />
      <EffectiveFromField {...field("effectiveFrom")} />
      <ReasonFields state={reason} />
    </FormDialog>
  );
}
