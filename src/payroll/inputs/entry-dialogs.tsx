/*
 * Holds the three dialogs that change payroll entries: adding one, voiding one, and splitting a
 * deduction over months. Each collects a reason, sends its request through a function of the
 * entries data module, refreshes with `refreshEntries` and closes through `onClose`. Adding checks
 * its amount with `parseMoney`, while splitting checks the parts against the entry's total here,
 * before anything is sent. Voiding and splitting act on the entry they were given, so its version
 * goes with the request.
 */
import { Alert, Button, Checkbox, NativeSelect } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { FieldGrid } from "../../client/kit/form";
import { FullRow } from "../../client/kit/full-row";
import { useReason } from "../../client/kit/reason";
import { ReasonDialog, ReasonFields } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { useMoneyText } from "../../client/kit/values";
import { monthsForward } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import { addableEntryCodes, type PayrollEntry, taxTreatments } from "../../contracts/payroll-entries";
import type { CreatePayrollEntry } from "../../contracts/payroll-entries-bodies";
import type { Currency } from "../../contracts/values";
import { normalizeAmountText, parseMoney } from "../amounts";
import { MoneyInput } from "../money-input";
import { ReasonStep } from "../reason-step";
import { createPayrollEntry, refreshEntries, splitPayrollEntry, voidPayrollEntry } from "./entries-data";

/**
 * The code has to be one that `addableEntryCodes` lists for the kind, so change the two together.
 */
const emptyEntry = {
  kind: "one_time_earning" as CreatePayrollEntry["kind"],
  code: "bonus" as string,
  amount: "",
  currency: "SYP" as Currency,
  taxTreatment: "one_time" as (typeof taxTreatments)[number],
  taxable: true,
};

/**
 * The month is settled by the caller: the dialog names it in its intro but gives no way to change
 * it.
 */
type AddEntryDialogProps = { employeeId: string; month: string; onClose: () => void };

export function AddEntryDialog({ employeeId, month, onClose }: AddEntryDialogProps) {
  const t = useT();
  const { month: monthLabel } = useFormat();
  // One reason state serves three places: `useForm` gets it along with the other fields,
  // `ReasonFields` draws it, and `reason.body` is spread into the request.
  const reason = useReason("payroll.payrollEntry.added");
  const add = useCommand({ send: createPayrollEntry, refresh: refreshEntries, onDone: onClose });
  const { values, set, field, box, submit } = useForm(
    emptyEntry,
    ({ amount, currency }) => ({ amount: !parseMoney(amount, currency) && "payroll.amountInvalid" }),
    add.error,
    reason,
  );
  const { kind, code, currency, taxTreatment, taxable } = values;
  const isEarning = kind === "one_time_earning";
  // Parses the amount again, because the request needs the parsed money and not the typed text;
  // nothing is sent if that fails. The tax fields go along only for an earning. They keep their
  // values in the form after a switch to a deduction, so without the condition they would be sent
  // with it.
  const send = () => {
    const amount = parseMoney(values.amount, currency);
    if (amount)
      add.run({
        employeeId,
        month,
        kind,
        code,
        amount,
        ...(isEarning && { taxable, taxTreatment }),
        ...reason.body,
      });
  };
  return (
    <FormDialog
      title={t("payroll.entries.add")}
      intro={t("payroll.entries.forMonth", { month: monthLabel(month) })}
      columns={2}
      submitLabel={t("payroll.entries.save")}
      command={add}
      onSubmit={submit(send)}
      onClose={onClose}
    >
      <NativeSelect
        label={t("payroll.entries.kind")}
        data={(["one_time_earning", "deduction"] as const).map((value) => ({
          value,
          label: t(`payroll.entries.kinds.${value}`),
        }))}
        value={kind}
        onChange={({ currentTarget }) => {
          // Kind and code are set in one step. The list of items depends on the kind, so a code
          // left over from the other kind would match no option and could still be sent.
          const chosen = currentTarget.value as typeof kind;
          set({ kind: chosen, code: addableEntryCodes[chosen][0] });
        }}
      />
      <NativeSelect
        label={t("payroll.entries.code")}
        data={addableEntryCodes[kind].map((value) => ({ value, label: t(`payroll.entries.codes.${value}`) }))}
        {...field("code")}
      />
      <FullRow>
        <MoneyInput
          label={t("payroll.amount")}
          amount={values.amount}
          currency={currency}
          onChange={(amount, chosen) => set({ amount, currency: chosen })}
          error={field("amount", "amount.amount").error}
        />
      </FullRow>
      {isEarning && (
        <>
          <NativeSelect
            label={t("payroll.entries.treatment")}
            data={taxTreatments.map((value) => ({ value, label: t(`payroll.entries.treatments.${value}`) }))}
            {...field("taxTreatment")}
          />
          <Checkbox label={t("payroll.entries.taxable")} {...box("taxable")} />
        </>
      )}
      <ReasonFields state={reason} labels={["payroll"]} />
    </FormDialog>
  );
}

type EntryDialogProps = { entry: PayrollEntry; onClose: () => void };

/**
 * `ReasonStep` does the asking and passes the finished reason to `send`, which adds the entry's id
 * and version.
 */
export function VoidEntryDialog({ entry, onClose }: EntryDialogProps) {
  const t = useT();
  return (
    <ReasonStep
      action="payroll.payrollEntry.voided"
      title={t("payroll.entries.voidTitle")}
      intro={t("payroll.entries.voidIntro")}
      danger
      send={(reason) => voidPayrollEntry(entry, reason)}
      refresh={refreshEntries}
      onClose={onClose}
    />
  );
}

/** What was typed as a number; whatever is no amount counts as nothing. */
const amountIn = (typed: string) => {
  // The pattern comes before `Number`, which by itself would read "1e3" as 1000 and turn other
  // text into NaN. Anything but digits with an optional decimal part gives 0, and the split then
  // refuses it because each part must be above zero.
  const text = normalizeAmountText(typed);
  return /^\d+(\.\d+)?$/.test(text) ? Number(text) : 0;
};

/** Takes a deduction off several months instead of one. */
export function SplitEntryDialog({ entry, onClose }: EntryDialogProps) {
  const t = useT();
  const { month: monthLabel } = useFormat();
  const moneyText = useMoneyText();
  // These six months, counted from the entry's own, are both the choices in each select and the
  // limit on the number of parts.
  const months = monthsForward(entry.month, 6);
  // Starts with two blank parts in the first two months. Passing a function means this is worked
  // out on the first render only, so later renders keep what was typed.
  const [parts, setParts] = useState(() => months.slice(0, 2).map((month) => ({ month, amount: "" })));
  const [isTried, setTried] = useState(false);
  const command = useCommand({
    // Sends the amounts as normalized text and not as the numbers used for checking, so
    // floating-point rounding never reaches the request.
    send: (reason: ReasonInput) =>
      splitPayrollEntry(
        entry,
        parts.map(({ month, amount }) => ({ month, amount: normalizeAmountText(amount) })),
        reason,
      ),
    refresh: refreshEntries,
    onDone: onClose,
  });
  // An entry may come without an amount; a zero in SYP then keeps the intro and the sum below
  // working.
  const total = entry.amount ?? { amount: "0", currency: "SYP" };
  const values = parts.map(({ amount }) => amountIn(amount));
  const sum = values.reduce((all, value) => all + value, 0);
  // Decimal fractions do not add up exactly as floating-point numbers, so a gap below half a
  // hundredth counts as equal. For a total of 100, 33.33 + 33.33 + 33.34 passes, while three times
  // 33.33 is 0.01 short and fails. Each part must also be above zero, so 100 and a blank is
  // refused although the sum fits.
  const isRight = Math.abs(sum - Number(total.amount)) < 0.005 && values.every((value) => value > 0);
  // Builds a new array with one part replaced. Parts are found by their place, because two of them
  // may name the same month.
  const change = (place: number, part: Partial<(typeof parts)[number]>) =>
    setParts(parts.map((each, index) => (index === place ? { ...each, ...part } : each)));
  // Goes by how many parts there are, not by which months they name: with two parts it is the
  // third month. After six parts it is undefined, which disables the button.
  const next = months[parts.length];
  return (
    <ReasonDialog
      action="payroll.payrollEntry.split"
      labels={["payroll"]}
      title={t("payroll.entries.split")}
      intro={t("payroll.entries.splitIntro", { total: moneyText(total) })}
      submitLabel={t("payroll.entries.split")}
      command={command}
      onSubmit={(reason) => {
        // The mismatch message waits for the first attempt. From then on it follows the typing and
        // disappears as soon as the parts add up, without another attempt.
        setTried(true);
        if (isRight) command.run(reason);
      }}
      onClose={onClose}
    >
      {parts.map(({ month, amount }, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: parts are only added at the end, and two may name the same month
        <FieldGrid key={place} columns={2}>
          <NativeSelect
            label={t("payroll.month")}
            data={months.map((each) => ({ value: each, label: monthLabel(each) }))}
            value={month}
            onChange={({ currentTarget }) => change(place, { month: currentTarget.value })}
          />
          <MoneyInput
            label={t("payroll.amount")}
            amount={amount}
            currency={total.currency}
            isCurrencyFixed
            onChange={(typed) => change(place, { amount: typed })}
          />
        </FieldGrid>
      ))}
      <div>
        <Button
          variant="light"
          size="compact-md"
          disabled={!next}
          onClick={() => next && setParts([...parts, { month: next, amount: "" }])}
        >
          {t("payroll.entries.addPart")}
        </Button>
      </div>
      {isTried && !isRight && (
        <Alert color="danger" role="alert">
          {t("payroll.entries.splitMismatch")}
        </Alert>
      )}
    </ReasonDialog>
  );
}
