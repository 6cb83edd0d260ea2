import { NativeSelect, type NativeSelectProps, TextInput } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { FullRow } from "../../client/kit/full-row";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import { type PaymentAccount, paymentAccountKinds, paymentAccountStatuses } from "../../contracts/payment-accounts";
import { currencyCodes } from "../../contracts/values";
import { refreshEmployee } from "../employees-data";
import { accountFieldsByKind, accountTexts, changedDetails } from "./payment-account-form";
import { createPaymentAccount, setPaymentAccountStatus, updatePaymentAccount } from "./payment-data";
import { useAccountName } from "./payment-parts";

type PaymentAccountDialogProps = { employeeId: string; account: PaymentAccount | null; onClose: () => void };

/** Opens a bank account or wallet for an employee, or changes what is written down of the one given. */
export function PaymentAccountDialog({ employeeId, account, onClose }: PaymentAccountDialogProps) {
  const t = useT();
  const nameOf = useAccountName();
  const save = useCommand({
    send: ({ kind, currency, status, reason, ...typed }: typeof initial & { reason: ReasonInput }) => {
      const details = changedDetails(account, kind, typed);
      return account
        ? updatePaymentAccount(account.id, { ...details, ...reason }, account.version)
        : createPaymentAccount({ employeeId, kind, currency, status, ...details, ...reason });
    },
    refresh: refreshEmployee(employeeId),
    onDone: onClose,
  });
  const initial = {
    kind: account?.kind ?? "bank",
    currency: account?.currency ?? "SYP",
    status: account?.status ?? "not_requested",
    ...accountTexts(account),
  };
  const { values, field, submit } = useForm(initial, () => ({}), save.error); // the server knows the rules
  const saveChanges = (reason: ReasonInput) => {
    const isSame = account && Object.keys(changedDetails(account, account.kind, values)).length === 0;
    if (isSame) onClose();
    else submit((form) => save.run({ ...form, reason }))();
  };
  return (
    <ReasonDialog
      action={account ? "employees.paymentAccount.updated" : "employees.paymentAccount.created"}
      title={t(account ? "employees.payment.editAccountTitle" : "employees.payment.newAccount")}
      intro={account ? nameOf(account) : t("employees.payment.numberHint")}
      columns={2}
      submitLabel={t("common.save")}
      command={save}
      onSubmit={saveChanges}
      onClose={onClose}
    >
      {!account && (
        <>
          <NativeSelect
            label={t("employees.payment.kind")}
            data={paymentAccountKinds.map((value) => ({ value, label: t(`employees.methods.${value}`) }))}
            {...field("kind")}
          />
          <NativeSelect
            label={t("employees.pay.currency")}
            data={currencyCodes.map((value) => ({ value, label: t(`employees.currencies.${value}`) }))}
            {...field("currency")}
          />
        </>
      )}
      {accountFieldsByKind[values.kind].map((name) => (
        <TextInput
          key={name}
          label={t(`employees.payment.fields.${name}`)}
          autoComplete="off"
          dir={name === "institutionName" ? undefined : "ltr"}
          {...field(name)}
        />
      ))}
      {!account && <AccountStatusSelect {...field("status")} />}
    </ReasonDialog>
  );
}

/** Notes how far an account has come. */
export function AccountStatusDialog({ account, onClose }: { account: PaymentAccount; onClose: () => void }) {
  const t = useT();
  const [status, setStatus] = useState(account.status);
  const change = useCommand({
    send: (reason: ReasonInput) => setPaymentAccountStatus(account.id, { status, ...reason }),
    refresh: refreshEmployee(account.employeeId),
    onDone: onClose,
  });
  return (
    <ReasonDialog
      action="employees.paymentAccount.statusChanged"
      title={t("employees.payment.changeStatus")}
      intro={t("employees.payment.statusHint")}
      submitLabel={t("common.save")}
      command={change}
      onSubmit={change.run}
      onClose={onClose}
    >
      <AccountStatusSelect
        value={status}
        onChange={({ currentTarget }) => setStatus(currentTarget.value as typeof status)}
      />
    </ReasonDialog>
  );
}

function AccountStatusSelect(props: NativeSelectProps) {
  const t = useT();
  return (
    <FullRow>
      <NativeSelect
        label={t("employees.payment.status")}
        data={paymentAccountStatuses.map((value) => ({ value, label: t(`employees.accountStatuses.${value}`) }))}
        {...props}
      />
    </FullRow>
  );
}
