import { Button, Card, NativeSelect, Text } from "@mantine/core";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import IconTrash from "@tabler/icons-react/icons/IconTrash";
import type { ChangeEvent } from "react";
import { useCommand } from "../../client/api/command";
import { fieldErrorOf } from "../../client/api/errors";
import { DecimalField } from "../../client/kit/decimal-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FormSection } from "../../client/kit/form";
import { FullRow } from "../../client/kit/full-row";
import { useReason } from "../../client/kit/reason";
import { ReasonFields } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { localIsoDate } from "../../client/prefs/days";
import { factLine, isolateLtr, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PaymentAccount } from "../../contracts/payment-accounts";
import { type PaymentPlan, paymentAllocations } from "../../contracts/payment-plans";
import type { PaymentPlanInput } from "../../contracts/payment-plans-bodies";
import { paymentMethods } from "../../contracts/shared-lists";
import { currencyCodes } from "../../contracts/values";
import { EffectiveFromField } from "../effective-from-field";
import { refreshEmployee } from "../employees-data";
import { createPaymentPlan } from "./payment-data";
import { numberOfAccount } from "./payment-parts";
import {
  accountsFor,
  bodyOfLine,
  linesOf,
  mostLines,
  newLine,
  type PlanLine,
  planLineErrors,
} from "./payment-plan-form";

type PaymentPlanDialogProps = {
  employeeId: string;
  accounts: PaymentAccount[];
  /** The plan that the new one starts from. */
  base: PaymentPlan | undefined;
  onClose: () => void;
};

/** Splits an employee's pay between cash and their accounts, from a day on. */
export function PaymentPlanDialog({ employeeId, accounts, base, onClose }: PaymentPlanDialogProps) {
  const t = useT();
  const { number } = useFormat();
  const reason = useReason("employees.paymentPlan.changed");
  const change = useCommand({
    send: (plan: PaymentPlanInput) => createPaymentPlan(employeeId, plan),
    refresh: refreshEmployee(employeeId),
    onDone: onClose,
  });
  const { values, tried, set, field, submit } = useForm(
    { effectiveFrom: localIsoDate(), lines: linesOf(base) },
    ({ effectiveFrom, lines }) => ({
      effectiveFrom: !effectiveFrom && "employees.form.required",
      lines: lines.flatMap((line) => Object.values(planLineErrors(line, accounts))).find(Boolean),
    }),
    change.error,
    reason,
  );
  const { lines } = values;

  const errorsOf = (line: PlanLine) => {
    if (!tried) return {};
    const wrong = planLineErrors(line, accounts);
    const place = tried.lines.indexOf(line); // where the server saw it, unless it has changed since
    const errorOf = (name: keyof typeof wrong, path: string) =>
      wrong[name] ? t(wrong[name], { max: number(100) }) : fieldErrorOf(change.error, `lines.${place}.${path}`);
    return {
      amount: errorOf("amount", "amount"),
      percent: errorOf("percent", "rate"),
      paymentAccountId: errorOf("paymentAccountId", "paymentAccountId"),
    };
  };
  return (
    <FormDialog
      title={t("employees.payment.changePlan")}
      intro={t("employees.payment.planIntro")}
      submitLabel={t("common.save")}
      command={change}
      onSubmit={submit(({ effectiveFrom }) =>
        change.run({ effectiveFrom, lines: lines.map(bodyOfLine), ...reason.body }),
      )}
      onClose={onClose}
    >
      <EffectiveFromField {...field("effectiveFrom")} />
      <Text size="sm">{t("employees.payment.planRule", { percent: number(1, { style: "percent" }) })}</Text>
      {lines.map((line, index) => (
        <PlanLineFields
          // biome-ignore lint/suspicious/noArrayIndexKey: a line is its place, and keeps nothing of its own
          key={index}
          n={number(index + 1)}
          line={line}
          accounts={accounts}
          errors={errorsOf(line)}
          onChange={(next) => set({ lines: lines.map((each) => (each === line ? next : each)) })}
          onRemove={lines.length > 1 && (() => set({ lines: lines.filter((each) => each !== line) }))}
        />
      ))}
      {lines.length < mostLines && (
        <Button
          variant="light"
          leftSection={<IconPlus size={16} />}
          onClick={() => set({ lines: [...lines, { ...newLine }] })}
        >
          {t("employees.payment.addLine")}
        </Button>
      )}
      <ReasonFields state={reason} />
    </FormDialog>
  );
}

type PlanLineFieldsProps = {
  n: string;
  line: PlanLine;
  accounts: PaymentAccount[];
  errors: { [Name in keyof PlanLine]?: string };
  onChange: (line: PlanLine) => void;
  onRemove: false | (() => void);
};

function PlanLineFields({ n, line, accounts, errors, onChange, onRemove }: PlanLineFieldsProps) {
  const t = useT();
  const optionsOf = useAccountOptions();
  const { method, allocation } = line;
  const text = (name: "amount" | "percent") => ({
    withAsterisk: true,
    value: line[name],
    onChange: (typed: string) => onChange({ ...line, [name]: typed }),
    error: errors[name],
  });
  /** An account belongs to one method and currency. */
  const choice = (name: "method" | "currency" | "allocation" | "paymentAccountId") => ({
    value: line[name],
    onChange: ({ currentTarget }: ChangeEvent<HTMLSelectElement>) =>
      onChange({
        ...line,
        ...((name === "method" || name === "currency") && { paymentAccountId: "" }),
        [name]: currentTarget.value,
      }),
    error: errors[name],
  });
  return (
    <FullRow>
      <Card withBorder padding="sm">
        <FormSection
          title={t("employees.payment.line", { n })}
          columns={2}
          action={
            onRemove && (
              <Button
                variant="subtle"
                size="compact-sm"
                leftSection={<IconTrash size={16} />}
                aria-label={t("employees.payment.removeLine", { n })}
                onClick={onRemove}
              >
                {t("employees.payment.remove")}
              </Button>
            )
          }
        >
          <NativeSelect
            label={t("employees.payment.method")}
            data={paymentMethods.map((value) => ({ value, label: t(`employees.methods.${value}`) }))}
            {...choice("method")}
          />
          <NativeSelect
            label={t("employees.pay.currency")}
            data={currencyCodes.map((value) => ({ value, label: t(`employees.currencies.${value}`) }))}
            {...choice("currency")}
          />
          <NativeSelect
            label={t("employees.payment.allocation")}
            data={paymentAllocations.map((value) => ({ value, label: t(`employees.payment.allocations.${value}`) }))}
            {...choice("allocation")}
          />
          {allocation === "fixed" && <DecimalField label={t("employees.payment.amount")} {...text("amount")} />}
          {allocation === "percent" && <DecimalField label={t("employees.payment.percent")} {...text("percent")} />}
          {method !== "cash" && (
            <NativeSelect
              label={t("employees.payment.account")}
              withAsterisk
              data={[{ value: "", label: t("employees.form.pick") }, ...optionsOf(accountsFor(line, accounts))]}
              {...choice("paymentAccountId")}
            />
          )}
        </FormSection>
      </Card>
    </FullRow>
  );
}

/** By bank and status. Two that read the same have their numbers too, or pay would go into the wrong one. */
function useAccountOptions() {
  const t = useT();
  const labelOf = ({ institutionName, kind, status }: PaymentAccount) =>
    factLine(institutionName || t(`employees.methods.${kind}`), t(`employees.accountStatuses.${status}`));
  return (accounts: PaymentAccount[]) =>
    accounts.map((account) => {
      const label = labelOf(account);
      const number = accounts.filter((each) => labelOf(each) === label).length > 1 && numberOfAccount(account);
      return { value: account.id, label: factLine(label, number && isolateLtr(number)) };
    });
}
