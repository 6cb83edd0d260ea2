/*
 * Shows one legal entity's month as a card: its status, what still blocks the close, and the
 * actions that close or reopen it. The month's record comes from the parent, while the blocker
 * summary is fetched here. Both the readiness text and the actions rely on blockersIn, so they
 * agree on whether anything stands in the way.
 */
import { Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { Section } from "../../client/kit/page";
import { QueryView } from "../../client/kit/query-view";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { useT } from "../../client/prefs/translate";
import {
  type AttendanceMonth,
  type MonthCloseBlockerSummary,
  monthCloseBlockerCodes,
} from "../../contracts/attendance-months";
import classes from "../attendance.module.css";
import { useAttendanceFormat } from "../attendance-format";
import { monthReadinessQuery } from "../attendance-months-data";
import { MonthCloseActions } from "./month-close-actions";

/**
 * Typed as a Record over the status, so a new status does not compile until it has a tone here.
 */
const monthStatusTones: Record<AttendanceMonth["status"], Tone> = {
  open: "info",
  closed: "warning",
  locked: "neutral",
};

type LegalEntityMonthCardProps = {
  legalEntityId: string;
  name: string;
  month: string;
  /** Absent while nobody has closed the month. */
  row?: AttendanceMonth;
  /** The company has no other. */
  primary: boolean;
};

export function LegalEntityMonthCard({ legalEntityId, name, month, row, primary }: LegalEntityMonthCardProps) {
  const t = useT();
  const { moment } = useAttendanceFormat();
  // Until this has data, the actions below are told of 0 blockers. A close can therefore begin
  // with the plain question; CloseMonthDialog switches to the forced form if the request fails
  // with ATTENDANCE_MONTH_HAS_BLOCKERS.
  const readiness = useQuery(monthReadinessQuery(legalEntityId, month));
  const status = row?.status ?? "open";
  // Matters only where closedAt is set; a month without a record gets the other text key too, but
  // shows no description.
  const closed = row?.forced ? "attendance.monthPage.closedForced" : "attendance.monthPage.closedAt";
  return (
    <Section
      variant="card"
      title={name}
      description={row?.closedAt && t(closed, { date: moment(row.closedAt) })}
      action={<StatusBadge tone={monthStatusTones[status]}>{t(`attendance.monthPage.status.${status}`)}</StatusBadge>}
    >
      <QueryView query={readiness} loading="inline">
        {(summary) => <Readiness summary={summary} />}
      </QueryView>
      <MonthCloseActions
        target={{ legalEntityId, month }}
        status={status}
        blockers={readiness.data ? blockersIn(readiness.data) : 0}
        primary={primary}
      />
    </Section>
  );
}

/**
 * Adds up the listed codes only, and a code absent from the counts adds 0: counts of 2, none and 3
 * give 5.
 */
const blockersIn = ({ counts }: MonthCloseBlockerSummary) =>
  monthCloseBlockerCodes.reduce((sum, code) => sum + (counts[code] ?? 0), 0);

function Readiness({ summary }: { summary: MonthCloseBlockerSummary }) {
  const t = useT();
  const { count, number } = useAttendanceFormat();
  if (blockersIn(summary) === 0)
    return (
      <Text size="sm" c="success">
        {t("attendance.monthPage.ready", { employees: count("employees", summary.employees.length) })}
      </Text>
    );
  return (
    <div>
      <Text size="sm" fw={600}>
        {t("attendance.monthPage.blockers")}
      </Text>
      <ul className={classes.why}>
        {monthCloseBlockerCodes.map((code) => {
          // Absent and zero are treated alike and produce no item. The items follow the order of
          // monthCloseBlockerCodes, not that of the counts.
          const blocking = summary.counts[code];
          return blocking ? (
            <li key={code}>{t(`attendance.monthPage.blocker.${code}`, { n: number(blocking) })}</li>
          ) : null;
        })}
      </ul>
    </div>
  );
}
