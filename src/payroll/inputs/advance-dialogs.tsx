import { NativeSelect, Text } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { addMonths, monthOf, monthsForward, todayIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Advance } from "../../contracts/advances";
import type { CreateAdvance } from "../../contracts/advances-bodies";
import type { ReasonInput } from "../../contracts/body";
import { disbursementMethods } from "../../contracts/shared-lists";
import type { Currency } from "../../contracts/values";
import { EmployeePicker } from "../../employees/employee-picker";
import { normalizeAmountText, parseMoney } from "../amounts";
import { MoneyInput } from "../money-input";
import { PayrollMoney } from "../payroll-parts";
import { ReasonStep } from "../reason-step";
import { useLatestOpenRunMonth } from "../runs/runs-data";
import {
  cancelAdvance,
  createAdvance,
  recordAdvanceRepayment,
  refreshAdvances,
  setAdvanceInstallment,
  writeOffAdvance,
} from "./advances-data";

/** The first month whose pay can still take an installment for sure. */
const nextPayrollMonth = () => addMonths(monthOf(todayIsoDate()), 1);

export function NewAdvanceDialog({ onClose }: { onClose: () => void }) {
  const t = useT();
  const { month: monthLabel } = useFormat();
  const next = nextPayrollMonth();
  const open = useLatestOpenRunMonth();
  const create = useCommand({ send: createAdvance, refresh: refreshAdvances, onDone: onClose });
  const { values, set, field, submit } = useForm(
    {
      employeeId: "",
      amount: "",
      currency: "SYP" as Currency,
      installment: "",
      firstMonth: next,
      disbursementMethod: "cash" as CreateAdvance["disbursementMethod"],
      disbursedOn: todayIsoDate(),
    },
    (form) => ({
      employeeId: !form.employeeId && "payroll.employeeRequired",
      amount: !parseMoney(form.amount, form.currency) && "payroll.amountInvalid",
      installment:
        (!parseMoney(form.installment, form.currency) && "payroll.amountInvalid") ||
        (isTooBig(form) && "payroll.advances.installmentTooBig"),
    }),
    create.error,
  );
  const { employeeId, currency, firstMonth, disbursementMethod, disbursedOn } = values;
  const start = open && open < next ? open : next;
  const months = [...new Set([...monthsForward(start, 8), next])]; // an old run may still be open
  const send = () => {
    const amount = parseMoney(values.amount, currency);
    const installment = parseMoney(values.installment, currency);
    if (amount && installment)
      create.run({
        employeeId,
        amount,
        installmentAmount: installment.amount,
        firstMonth,
        disbursedOn,
        disbursementMethod,
      });
  };
  return (
    <FormDialog
      title={t("payroll.advances.new")}
      columns={2}
      submitLabel={t("payroll.advances.create")}
      command={create}
      onSubmit={submit(send)}
      onClose={onClose}
    >
      <FullRow>
        <EmployeePicker {...field("employeeId")} />
      </FullRow>
      <FullRow>
        <MoneyInput
          label={t("payroll.advances.amount")}
          amount={values.amount}
          currency={currency}
          onChange={(amount, chosen) => set({ amount, currency: chosen })}
          error={field("amount", "amount.amount").error}
        />
      </FullRow>
      <FullRow>
        <MoneyInput
          label={t("payroll.advances.installment")}
          amount={values.installment}
          currency={currency}
          isCurrencyFixed
          onChange={(installment) => set({ installment })}
          error={
            isTooBig(values) ? t("payroll.advances.installmentTooBig") : field("installment", "installmentAmount").error
          }
        />
      </FullRow>
      <NativeSelect
        label={t("payroll.advances.firstMonth")}
        data={months.map((each) => ({ value: each, label: monthLabel(each) }))}
        {...field("firstMonth")}
      />
      <NativeSelect
        label={t("payroll.advances.method")}
        data={disbursementMethods.map((value) => ({ value, label: t(`payroll.advances.methods.${value}`) }))}
        {...field("disbursementMethod")}
      />
      <FullRow>
        <DateField
          withAsterisk
          label={t("payroll.advances.disbursedOn")}
          description={t("payroll.advances.disbursedHint")}
          {...field("disbursedOn")}
        />
      </FullRow>
    </FormDialog>
  );
}

type Amounts = { amount: string; installment: string; currency: Currency };
const isTooBig = ({ amount, installment, currency }: Amounts) =>
  Number(parseMoney(installment, currency)?.amount) > Number(parseMoney(amount, currency)?.amount);

type AdvanceDialogProps = { advance: Advance; onClose: () => void };

/** What is done about an advance that is still owed. */
export function AdvanceDialog({
  about,
  ...props
}: AdvanceDialogProps & { about: "installment" | "repay" | "writeOff" | "cancel" }) {
  if (about === "installment") return <ChangeInstallmentDialog {...props} />;
  if (about === "repay") return <RepayDialog {...props} />;
  return <EndDialog how={about} {...props} />;
}

const endings = {
  writeOff: { action: "payroll.advance.writtenOff", send: writeOffAdvance },
  cancel: { action: "payroll.advance.cancelled", send: cancelAdvance },
} as const;

function EndDialog({ how, advance, onClose }: AdvanceDialogProps & { how: keyof typeof endings }) {
  const t = useT();
  const { action, send } = endings[how];
  return (
    <ReasonStep
      action={action}
      title={t(`payroll.advances.${how}`)}
      intro={t(`payroll.advances.${how}Intro`)}
      danger
      send={(reason) => send(advance, reason)}
      refresh={refreshAdvances}
      onClose={onClose}
    />
  );
}

function RepayDialog({ advance, onClose }: AdvanceDialogProps) {
  const t = useT();
  const { currency } = advance.balance;
  const repay = useCommand({
    send: (body: { amount: string; onDate: string }) => recordAdvanceRepayment(advance, body),
    refresh: refreshAdvances,
    onDone: onClose,
  });
  const { values, set, field, submit } = useForm(
    { amount: "", onDate: todayIsoDate() },
    ({ amount }) => ({ amount: !parseMoney(amount, currency) && "payroll.amountInvalid" }),
    repay.error,
  );
  return (
    <FormDialog
      title={t("payroll.advances.repay")}
      submitLabel={t("payroll.advances.repay")}
      command={repay}
      onSubmit={submit(({ amount, onDate }) => repay.run({ amount: normalizeAmountText(amount), onDate }))}
      onClose={onClose}
    >
      <Text>
        {t("payroll.advances.balance")}: <PayrollMoney value={advance.balance} />
      </Text>
      <MoneyInput
        label={t("payroll.amount")}
        amount={values.amount}
        currency={currency}
        isCurrencyFixed
        onChange={(amount) => set({ amount: normalizeAmountText(amount) })}
        error={field("amount").error}
      />
      <DateField withAsterisk label={t("payroll.advances.repaidOn")} {...field("onDate")} />
    </FormDialog>
  );
}

function ChangeInstallmentDialog({ advance, onClose }: AdvanceDialogProps) {
  const t = useT();
  const { month: monthLabel } = useFormat();
  const months = monthsForward(nextPayrollMonth(), 6);
  const [month, setMonth] = useState(months[0] as string);
  const [typed, setTyped] = useState("0");
  const [isTried, setTried] = useState(false);
  const installmentDue = normalizeAmountText(typed);
  const isRight = /^\d+(\.\d{1,2})?$/.test(installmentDue);
  const command = useCommand({
    send: (reason: ReasonInput) => setAdvanceInstallment(advance, { month, installmentDue }, reason),
    refresh: refreshAdvances,
    onDone: onClose,
  });
  return (
    <ReasonDialog
      action="payroll.advance.installmentChanged"
      labels={["payroll"]}
      title={t("payroll.advances.changeInstallment")}
      intro={t("payroll.advances.installmentIntro")}
      submitLabel={t("payroll.advances.changeInstallment")}
      command={command}
      onSubmit={(reason) => {
        setTried(true);
        if (isRight) command.run(reason);
      }}
      onClose={onClose}
    >
      <NativeSelect
        label={t("payroll.month")}
        data={months.map((each) => ({ value: each, label: monthLabel(each) }))}
        value={month}
        onChange={({ currentTarget }) => setMonth(currentTarget.value)}
      />
      <MoneyInput
        label={t("payroll.advances.installmentDue")}
        description={t("payroll.advances.zeroHint")}
        amount={typed}
        currency={advance.installmentAmount.currency}
        isCurrencyFixed
        onChange={setTyped}
        error={isTried && !isRight ? t("payroll.amountInvalid") : undefined}
      />
    </ReasonDialog>
  );
}
