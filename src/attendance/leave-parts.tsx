import { Alert, Text } from "@mantine/core";
import type { ReactNode } from "react";
import { isApiError, isRefusal } from "../client/api/errors";
import { ErrorRetry, type FailureProps } from "../client/kit/query-view";
import { useReasonLabel } from "../client/kit/reason-label";
import { RowListItem } from "../client/kit/row-list";
import { StatusBadge, type Tone } from "../client/kit/status-badge";
import { factLine, useFormat, useLocalizedName } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import type { LeaveRequest, LeaveRequestContext } from "../contracts/leave-requests";
import { RequestStatusBadge } from "../requests/request-parts";
import { useLeaveTypes } from "./leave-data";

/** Names a leave type by its id; the empty text when it is not known. */
export function useLeaveTypeName() {
  const nameOf = useLocalizedName();
  const { data: types } = useLeaveTypes();
  return (id: string | null | undefined) => {
    const type = types?.find((one) => one.id === id);
    return type ? nameOf(type) || type.code : "";
  };
}

// For cells: a row is drawn once, and what it shows of the cache comes by itself.
export const LeaveTypeName = ({ id }: { id: string }) => useLeaveTypeName()(id);
export const LeaveFacts = ({ request }: { request: LeaveRequest }) => useLeaveFacts()(request);

/** When a leave is and how long, in a line. */
export function useLeaveFacts() {
  const t = useT();
  const { counted, date, decimal, range } = useFormat();
  return ({ startDate, endDate, startTime, endTime, hours, days }: LeaveRequest) =>
    startTime && endTime
      ? t("leave.facts.hours", { date: date(startDate), from: startTime, to: endTime, hours: decimal(hours ?? 0) })
      : `${range(startDate, endDate)} · ${counted("leave.facts.days", days)}`;
}

const tones: Record<LeaveRequest["status"], Tone> = {
  pending: "warning",
  approved: "success",
  rejected: "danger",
  withdrawn: "neutral",
  cancelled: "neutral",
};

export const LeaveStatusBadge = ({ status }: Pick<LeaveRequest, "status">) => (
  <StatusBadge tone={tones[status]}>{useT()(`leave.statuses.${status}`)}</StatusBadge>
);

type LeaveRequestRowProps = {
  request: LeaveRequest;
  actions?: ReactNode;
  /** It came back to the employee for changes, which the leave itself does not say. */
  isReturned?: boolean;
};

export function LeaveRequestRow({ request, actions, isReturned }: LeaveRequestRowProps) {
  const t = useT();
  const type = useLeaveTypeName()(request.leaveTypeId);
  const facts = useLeaveFacts();
  const reason = useRejectionReason(request);
  return (
    <RowListItem
      itemLabel={type}
      title={type}
      badges={isReturned ? <RequestStatusBadge status="returned" /> : <LeaveStatusBadge status={request.status} />}
      meta={facts(request)}
      actions={actions}
    >
      {reason && (
        <Text size="sm" c="danger">
          {t("leave.rejectedBecause", { reason })}
        </Text>
      )}
    </RowListItem>
  );
}

function useRejectionReason({ status, decisions }: LeaveRequest) {
  const labelOf = useReasonLabel("leave");
  if (status !== "rejected") return "";
  const rejection = decisions.filter(({ decision }) => decision === "rejected").at(-1);
  return factLine(rejection?.reasonCode && labelOf(rejection.reasonCode), rejection?.reason);
}

/** A failed reading. That the company does not count balances yet is none: people ask for leave all the same. */
export function LeaveErrorAlert({ error, onRetry }: FailureProps) {
  const t = useT();
  if (!isApiError(error, "RULE_NOT_IN_EFFECT"))
    return <ErrorRetry error={error} onRetry={isRefusal(error) ? undefined : onRetry} />;
  return (
    <Alert color="info" title={t("leave.balances.notActiveTitle")}>
      {t("leave.balances.notActive")}
    </Alert>
  );
}

/** What an approval would leave of the balance, and what came before it this year. */
export function useLeaveEffect() {
  const t = useT();
  const { counted, decimal } = useFormat();
  return ({ balance, thisYear }: LeaveRequestContext) => ({
    balance: balance
      ? t("leave.review.balanceAfter", { before: decimal(balance.before), after: decimal(balance.after) })
      : t("leave.review.noBalance"),
    thisYear: thisYear.requests
      ? t("leave.review.thisYearText", {
          days: counted("leave.facts.days", thisYear.takenDays),
          requests: counted("leave.review.requests", thisYear.requests),
        })
      : t("leave.review.thisYearNone"),
  });
}

/** Approved, this leave would leave too few people at work. */
export function LeaveCoverageWarning({ peakAbsent, teamSize, peakDates }: LeaveRequestContext["coverage"]) {
  const t = useT();
  const { date, number } = useFormat();
  const dates = peakDates.map(date).join("، ");
  return (
    <Alert color="warning" role="status" title={t("leave.review.coverageTitle")}>
      {t("leave.review.coverage", { absent: number(peakAbsent), team: number(teamSize), dates })}
    </Alert>
  );
}
