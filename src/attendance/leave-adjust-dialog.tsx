import { Text } from "@mantine/core";
import { useCommand } from "../client/api/command";
import { DateField } from "../client/kit/date-field";
import { DecimalField } from "../client/kit/decimal-field";
import { FormDialog } from "../client/kit/dialogs";
import { FullRow } from "../client/kit/full-row";
import { useReason } from "../client/kit/reason";
import { ReasonFields } from "../client/kit/reason-fields";
import { useForm } from "../client/kit/use-form";
import { localIsoDate } from "../client/prefs/days";
import { useFormat } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import type { AdjustLeaveBalance } from "../contracts/leave-balances-bodies";
import type { LeaveType } from "../contracts/leave-types";
import { adjustLeaveBalance, refreshLeave } from "./leave-data";
import { useLeaveTypeName } from "./leave-parts";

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
      days: !isChange(days.trim()) && ["leave.adjust.daysInvalid", { decimals: number(4) }],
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
      onSubmit={submit(({ days, effectiveOn }) => adjust.run({ days: days.trim(), effectiveOn, ...reason.body }))}
      onClose={onClose}
    >
      <FullRow>
        <Text size="sm">{t("leave.adjust.intro")}</Text>
      </FullRow>
      <DecimalField
        label={t("leave.adjust.days")}
        description={t("leave.adjust.daysHint")}
        withAsterisk
        {...field("days")}
      />
      <DateField label={t("leave.adjust.effectiveOn")} withAsterisk {...field("effectiveOn")} />
      <ReasonFields state={reason} labels={["leave"]} />
    </FormDialog>
  );
}
