import { Stack, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { KeyValueList } from "../client/kit/details";
import { Section } from "../client/kit/page";
import { QueryView } from "../client/kit/query-view";
import { RowList, RowListItem } from "../client/kit/row-list";
import { useFormat } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import type { LeaveRequest, LeaveRequestContext } from "../contracts/leave-requests";
import type { OrgNames } from "../employees/org-data";
import {
  LeaveCoverageWarning,
  LeaveErrorAlert,
  LeaveStatusBadge,
  useLeaveEffect,
  useLeaveTypeName,
} from "./leave-parts";
import { leaveContextQuery } from "./leave-requests-data";

type LeaveRequestContextPanelProps = { request: LeaveRequest; person: OrgNames["person"] };

/** What an approval would do to the balance and to the team. */
export const LeaveRequestContextPanel = ({ request, person }: LeaveRequestContextPanelProps) => (
  <QueryView query={useQuery(leaveContextQuery(request))} Failure={LeaveErrorAlert}>
    {(context) => (
      <>
        <BeforeYouApprove context={context} />
        {context.coverage.warn && <LeaveCoverageWarning {...context.coverage} />}
        <TeamAbsences absences={context.teamAbsences} person={person} />
      </>
    )}
  </QueryView>
);

function BeforeYouApprove({ context }: { context: LeaveRequestContext }) {
  const t = useT();
  const { balance, thisYear } = useLeaveEffect()(context);
  return (
    <Section variant="card" title={t("leave.review.before")}>
      <KeyValueList
        items={[
          { label: t("leave.review.balance"), value: balance },
          { label: t("leave.review.thisYear"), value: thisYear },
        ]}
      />
    </Section>
  );
}

type TeamAbsencesProps = { absences: LeaveRequestContext["teamAbsences"]; person: OrgNames["person"] };

function TeamAbsences({ absences, person }: TeamAbsencesProps) {
  const t = useT();
  const { range } = useFormat();
  const typeName = useLeaveTypeName();
  return (
    <Stack gap="xs">
      <Text size="sm" fw={500}>
        {t("leave.review.away")}
      </Text>
      {absences.length === 0 ? (
        <Text size="sm" c="dimmed">
          {t("leave.review.nobodyAway")}
        </Text>
      ) : (
        <RowList label={t("leave.review.away")}>
          {absences.map(({ leaveRequestId, employeeId, leaveTypeId, status, from, to }) => (
            <RowListItem
              key={leaveRequestId}
              title={person(employeeId) ?? t("leave.review.colleague")}
              badges={<LeaveStatusBadge status={status} />}
              meta={`${typeName(leaveTypeId)} · ${range(from, to)}`}
            />
          ))}
        </RowList>
      )}
    </Stack>
  );
}
