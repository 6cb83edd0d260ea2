import { Alert, Stack, Text } from "@mantine/core";
import { useDebouncedValue } from "@mantine/hooks";
import { useQuery } from "@tanstack/react-query";
import { useId } from "react";
import { QueryView } from "../client/kit/query-view";
import { useFormat } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import type { LeaveDaysPreview } from "../contracts/leave-requests";
import type { EmployeeLeaveRequestInput } from "../contracts/leave-requests-bodies";
import classes from "./leave.module.css";
import { LeaveErrorAlert } from "./leave-parts";
import { leavePreviewQuery } from "./leave-requests-data";

/** What a leave would cost, as the server counts it, while it is still being chosen. */
export function LeavePreviewPanel({ body }: { body: EmployeeLeaveRequestInput }) {
  const t = useT();
  const titleId = useId();
  const chosen = JSON.stringify(body);
  const [settled] = useDebouncedValue(chosen, 400);
  const preview = useQuery({ ...leavePreviewQuery(body), enabled: chosen === settled });
  return (
    <section aria-labelledby={titleId} className={classes.preview}>
      <Text id={titleId} size="xs" c="dimmed">
        {t("leave.preview.title")}
      </Text>
      <QueryView query={preview} loading="inline" Failure={LeaveErrorAlert}>
        {(answer) => <Preview {...answer} />}
      </QueryView>
    </section>
  );
}

function Preview({ total, hours, days, balance, warnings }: LeaveDaysPreview) {
  const t = useT();
  const { counted, date, decimal } = useFormat();
  const excluded = days.flatMap((day) =>
    day.excluded ? `${date(day.date)} (${t(`leave.preview.why.${day.excluded}`)})` : [],
  );
  const after = Number(balance?.available) - Number(total);
  return (
    <Stack gap="xs">
      <Text fw={600}>
        {hours
          ? t("leave.preview.totalHours", { hours: decimal(hours), n: decimal(total) })
          : counted(balance ? "leave.preview.total" : "leave.preview.counted", total)}
      </Text>
      {excluded.length > 0 && (
        <Text size="sm" c="dimmed">
          {t("leave.preview.excluded", { list: excluded.join("، ") })}
        </Text>
      )}
      {days.some(({ notScheduled }) => notScheduled) && (
        <Text size="sm" c="dimmed">
          {t("leave.preview.notScheduled")}
        </Text>
      )}
      {balance && (
        <Text size="sm">
          {t("leave.preview.balance", { before: decimal(balance.available), after: decimal(after) })}
        </Text>
      )}
      {warnings.map((code) => (
        <Alert key={code} color="warning" role="status">
          {t.or(`leave.preview.warnings.${code}`, code)}
        </Alert>
      ))}
    </Stack>
  );
}
