import { NativeSelect, SegmentedControl } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { DecimalField } from "../../client/kit/decimal-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { QueryView } from "../../client/kit/query-view";
import { useReason } from "../../client/kit/reason";
import { ReasonFields } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { SetPayComponentValue } from "../../contracts/pay-profile-bodies";
import { currencyCodes } from "../../contracts/values";
import { isAmount } from "../amounts";
import { EffectiveFromField } from "../effective-from-field";
import { refreshEmployee } from "../employees-data";
import { minimumWageFromError } from "./minimum-wage";
import { payComponentsQuery } from "./pay-components-data";
import { addPayComponent } from "./pay-data";

type PayComponentDialogProps = { employeeId: string; firstDay: string; onClose: () => void };

/** Gives a part of the salary a new amount from a day on, or ends it. */
export function PayComponentDialog({ employeeId, firstDay, onClose }: PayComponentDialogProps) {
  const t = useT();
  const { number } = useFormat();
  const nameOf = useLocalizedName();
  const catalogue = useQuery(payComponentsQuery);
  const [mode, setMode] = useState<"set" | "end">("set");
  const reasons = {
    set: useReason("employees.payComponentValue.changed"),
    end: useReason("employees.payComponentValue.ended"),
  };
  const reason = reasons[mode];

  const save = useCommand({
    send: (body: SetPayComponentValue) => addPayComponent(employeeId, body),
    refresh: refreshEmployee(employeeId),
    onDone: onClose,
  });
  const { field, submit } = useForm(
    {
      payComponentId: "",
      currency: "SYP" as SetPayComponentValue["currency"],
      amount: "",
      effectiveFrom: firstDay,
    },
    ({ payComponentId, amount, effectiveFrom }) => ({
      payComponentId: !payComponentId && "employees.form.required",
      amount: mode === "set" && !isAmount(amount) && "employees.pay.amountInvalid",
      effectiveFrom: !effectiveFrom && "employees.form.required",
    }),
    save.error,
    reason,
  );
  const minimum = minimumWageFromError(save.error);
  const amount = field("amount");
  return (
    <FormDialog
      title={t("employees.pay.changeComponent")}
      columns={2}
      command={save}
      onSubmit={submit((values) =>
        save.run({ ...values, amount: mode === "set" ? values.amount.trim() : null, ...reason.body }),
      )}
      onClose={onClose}
    >
      <FullRow>
        <SegmentedControl
          fullWidth
          aria-label={t("employees.pay.changeComponent")}
          data={[
            { value: "set", label: t("employees.pay.setAmount") },
            { value: "end", label: t("employees.pay.endComponent") },
          ]}
          value={mode}
          onChange={setMode}
        />
      </FullRow>
      <QueryView query={catalogue} loading="inline" isKept>
        {(components) => (
          <NativeSelect
            label={t("employees.pay.component")}
            withAsterisk
            data={[
              { value: "", label: t("employees.form.pick") },
              ...components
                .filter(({ archivedAt }) => !archivedAt)
                .map((component) => ({ value: component.id, label: nameOf(component) || component.code })),
            ]}
            {...field("payComponentId")}
          />
        )}
      </QueryView>
      <NativeSelect
        label={t("employees.pay.currency")}
        data={currencyCodes.map((code) => ({ value: code, label: t(`employees.currencies.${code}`) }))}
        {...field("currency")}
      />
      {mode === "set" && (
        <DecimalField
          label={t("employees.pay.amount")}
          withAsterisk
          {...amount}
          error={amount.error ?? (minimum && t("employees.pay.belowMinimumWage", { minimum: number(minimum) }))}
        />
      )}
      <EffectiveFromField {...field("effectiveFrom")} />
      <ReasonFields state={reason} />
    </FormDialog>
  );
}
