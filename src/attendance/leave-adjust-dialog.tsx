import { Text, TextInput } from "@mantine/core";
import { useCommand } from "../client/api/command";
import { DateField } from "../client/kit/date-field";
import { FormDialog } from "../client/kit/dialogs";
import { FullRow } from "../client/kit/full-row";
import { useReason } from "../client/kit/reason";
import { ReasonFields } from "../client/kit/reason-fields";
import { useForm } from "../client/kit/use-form";
import { localIsoDate } from "../client/prefs/days";
import { toLatinDigits } from "../client/prefs/digits";
import { useFormat } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import type { AdjustLeaveBalance } from "../contracts/leave-balances-bodies";
import type { LeaveType } from "../contracts/leave-types";
import { adjustLeaveBalance, refreshLeave } from "./leave-data";
import { useLeaveTypeName } from "./leave-parts";

const mostDecimals = 4;
const daysIn = (typed: string) => toLatinDigits(typed).trim();
const isChange = (days: string) => /^-?\d{1,6}(\.\d{1,4})?$/.test(days) && Number(days) !== 0;

type LeaveBalanceAdjustDialogProps = { employeeId: string; type: LeaveType; onClose: () => void };

/** Adds days to a balance or takes some, and says why. */
export function LeaveBalanceAdjustDialog({ employeeId, type, onClose }: LeaveBalanceAdjustDialogProps) {
  const t = useT();
  const { number } = useFormat();
  const typeName = useLeaveTypeName();
  const reason = useReason("leave.leaveBalance.adjusted");
  const adjust = useCommand({
    send: (body: AdjustLeaveBalance) => adjustLeaveBalance(employeeId, type.id, body),
    refresh: refreshLeave,
    onDone: onClose,
  });
  const { field, submit } = useForm(
    { days: "", effectiveOn: localIsoDate() },
    ({ days, effectiveOn }) => ({
      days: !isChange(daysIn(days)) && ["leave.adjust.daysInvalid", { decimals: number(mostDecimals) }],
      effectiveOn: !effectiveOn && "employees.form.required",
    }),
    adjust.error,
    reason,
  );
  return (
    <FormDialog
      title={t("leave.adjust.title", { type: typeName(type.id) })}
      columns={2}
      submitLabel={t("leave.adjust.submit")}
      command={adjust}
      onSubmit={submit(({ days, effectiveOn }) => adjust.run({ days: daysIn(days), effectiveOn, ...reason.body }))}
      onClose={onClose}
    >
      <FullRow>
        <Text size="sm">{t("leave.adjust.intro")}</Text>
      </FullRow>
      <TextInput
        label={t("leave.adjust.days")}
        description={t("leave.adjust.daysHint")}
        withAsterisk
        inputMode="decimal"
        dir="ltr"
        {...field("days")}
      />
      <DateField label={t("leave.adjust.effectiveOn")} withAsterisk {...field("effectiveOn")} />
      <ReasonFields state={reason} labels={["leave"]} />
    </FormDialog>
  );
}
