import { Text } from "@mantine/core";
import { useFormat } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import type { LeaveAvailability } from "../contracts/leave-balances";
import classes from "./leave.module.css";

type Booking = LeaveAvailability["booking"];

/** What can be asked for counts to the end of the year where the balance grows until then. */
export const availableLabels = {
  year_end: "leave.balances.availableYearEnd",
  accrued: "leave.balances.availableNow",
} as const;

const hints = { year_end: "leave.balances.hint.yearEnd", accrued: "leave.balances.hint.now" } as const;
export const AvailabilityHint = ({ booking }: { booking: Booking }) => (
  <Text size="xs" c="dimmed">
    {useT()(hints[booking])}
  </Text>
);

export function LeaveAvailabilityFigures({ balance }: { balance: LeaveAvailability }) {
  const t = useT();
  const { decimal } = useFormat();
  const figures = [
    { label: t("leave.balances.balanceNow"), value: balance.balance },
    { label: t("leave.balances.reserved"), value: balance.reserved },
    { label: t("leave.balances.pending"), value: balance.pending },
    { label: t(availableLabels[balance.booking]), value: balance.available },
  ];
  return (
    <>
      <dl className={classes.figures}>
        {figures.map(({ label, value }) => (
          <div key={label}>
            <dt>{label}</dt>
            <dd>{decimal(value)}</dd>
          </div>
        ))}
      </dl>
      <AvailabilityHint booking={balance.booking} />
    </>
  );
}
