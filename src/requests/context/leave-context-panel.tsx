import { Stack, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import * as v from "valibot";
import { LeaveCoverageWarning, useLeaveEffect, useLeaveFacts, useLeaveTypeName } from "../../attendance/leave-parts";
import { leaveRequestQuery } from "../../attendance/leave-requests-data";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import { LeaveRequestContext } from "../../contracts/leave-requests";
import { useOrgNames } from "../../employees/org-data";
import { PanelRows } from "./panel-rows";
import type { ContextPanelProps } from "./request-context";

/** A leave: how long, what it leaves of the balance, and who else is away. */
export function LeaveContextPanel({ request, specific, summary }: ContextPanelProps) {
  const t = useT();
  const { range } = useFormat();
  const typeName = useLeaveTypeName();
  const facts = useLeaveFacts();
  const effectOf = useLeaveEffect();
  const leave = useQuery({ ...leaveRequestQuery(request.entityId), enabled: false }).data; // it has been read
  const { success, output } = v.safeParse(LeaveRequestContext, specific);
  const context = success ? output : null;
  const effect = context && effectOf(context);
  return (
    <>
      <PanelRows
        rows={[
          { label: t("inbox.panel.leaveType"), value: leave && typeName(leave.leaveTypeId) },
          {
            label: t("inbox.panel.days"),
            value: leave ? facts(leave) : summary.dates && range(summary.dates.from, summary.dates.to),
          },
          { label: t("inbox.panel.balance"), value: effect?.balance },
          { label: t("inbox.panel.thisYear"), value: effect?.thisYear },
          { label: t("inbox.panel.note"), value: leave?.note },
          { label: t("inbox.panel.attachments"), value: leave?.hasAttachments && t("inbox.panel.hasAttachments") },
        ]}
      />
      {context?.coverage.warn && <LeaveCoverageWarning {...context.coverage} />}
      {context && <TeamAbsences absences={context.teamAbsences} />}
    </>
  );
}

function TeamAbsences({ absences }: { absences: LeaveRequestContext["teamAbsences"] }) {
  const t = useT();
  const { range } = useFormat();
  const me = useMe();
  const names = useOrgNames(absences.length > 0 ? me : null);
  return (
    <Stack component="section" gap={4} aria-label={t("leave.review.away")}>
      <Text size="sm" fw={600}>
        {t("leave.review.away")}
      </Text>
      {absences.length === 0 && <Text size="sm">{t("leave.review.nobodyAway")}</Text>}
      {absences.map(({ leaveRequestId, employeeId, from, to }) => (
        <Text key={leaveRequestId} size="sm">
          {names.person(employeeId) ?? t("leave.review.colleague")} · {range(from, to)}
        </Text>
      ))}
    </Stack>
  );
}
