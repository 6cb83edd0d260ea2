import { Text } from "@mantine/core";
import IconCheck from "@tabler/icons-react/icons/IconCheck";
import IconX from "@tabler/icons-react/icons/IconX";
import { type UseQueryResult, useQuery } from "@tanstack/react-query";
import { type ReactNode, useState } from "react";
import { useCommand } from "../../client/api/command";
import { RowActions } from "../../client/kit/actions-menu";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { factLine, isolate, isolateLtr, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useIsCloudTenant } from "../../client/session/company-data";
import type { InternalAccessGrant, InternalAccessRequest, InternalSession } from "../../contracts/staff-access";
import { ApproveAccessDialog, RejectAccessDialog } from "./access-request-dialogs";
import { type SessionEnd, sessionEndState } from "./session-end";
import {
  accessGrantsQuery,
  accessRequestsQuery,
  grantRolesQuery,
  internalMembersQuery,
  internalSessionsQuery,
  refreshInternalAccess,
  revokeAccessGrant,
} from "./staff-access-data";

/** Who of the service's maker wants in, may come in and has been in. On premises nobody comes this way. */
export function StaffAccessCard() {
  const t = useT();
  if (!useIsCloudTenant()) return null;
  return (
    <Section variant="card" title={t("internalAccess.title")} description={t("internalAccess.intro")}>
      <AccessRequests />
      <AccessGrants />
      <StaffSessions />
    </Section>
  );
}

/** The name of one of the maker's staff, from those who may be let in or have been in. */
function useMemberName() {
  const t = useT();
  const nameOf = useLocalizedName();
  const { data: members = [] } = useQuery(internalMembersQuery);
  const { data: sessions = [] } = useQuery(internalSessionsQuery);
  return (userId: string) => {
    const known =
      members.find(({ id }) => id === userId) ?? sessions.find(({ internalUserId }) => internalUserId === userId);
    return isolate(known ? nameOf(known) : t("internalAccess.someMember"));
  };
}

type AccessListProps<Row> = {
  title: string;
  none: string;
  query: UseQueryResult<Row[]>;
  rows?: (all: Row[]) => Row[];
  children: (row: Row) => ReactNode;
};

function AccessList<Row>({ title, none, query, rows = (all) => all, children }: AccessListProps<Row>) {
  return (
    <Section title={title}>
      <QueryView query={query}>
        {(all) => {
          const shown = rows(all);
          if (!shown.length) return <EmptyState card compact title={none} />;
          return <RowList label={title}>{shown.map(children)}</RowList>;
        }}
      </QueryView>
    </Section>
  );
}

function AccessRequests() {
  const t = useT();
  const { date, counted } = useFormat();
  const memberName = useMemberName();
  const [opened, setOpened] = useState<{ request: InternalAccessRequest; isRejected: boolean } | null>(null);
  const close = () => setOpened(null);
  return (
    <>
      <AccessList
        title={t("internalAccess.requests.title")}
        none={t("internalAccess.requests.none")}
        query={useQuery(accessRequestsQuery)}
      >
        {(request) => {
          const title = t("internalAccess.requests.from", { name: memberName(request.internalUserId) });
          const ticket = request.supportTicketNumber?.replaceAll("-", "\u2011"); // it does not break in two lines
          return (
            <RowListItem
              key={request.id}
              title={title}
              badges={
                request.wantsPayroll && (
                  <StatusBadge tone="warning">{t("internalAccess.requests.wantsPayroll")}</StatusBadge>
                )
              }
              meta={factLine(
                t(`internalAccess.reasons.${request.reasonCode}`),
                t("internalAccess.requests.days", { days: counted("internalAccess.dayCount", request.requestedDays) }),
                ticket && t("internalAccess.requests.ticket", { number: isolateLtr(ticket) }),
                date(request.createdAt),
              )}
              actions={
                <RowActions
                  actions={[
                    {
                      label: t("internalAccess.requests.approve"),
                      buttonName: `${t("internalAccess.requests.approve")} ${title}`,
                      variant: "light",
                      icon: <IconCheck size={16} />,
                      onClick: () => setOpened({ request, isRejected: false }),
                    },
                    {
                      label: t("internalAccess.requests.reject"),
                      icon: <IconX size={18} />,
                      danger: true,
                      onClick: () => setOpened({ request, isRejected: true }),
                    },
                  ]}
                />
              }
            >
              <Text size="sm" style={{ whiteSpace: "pre-wrap", overflowWrap: "anywhere" }}>
                {request.reasonNote}
              </Text>
            </RowListItem>
          );
        }}
      </AccessList>
      {opened && !opened.isRejected && (
        <ApproveAccessDialog
          request={opened.request}
          memberName={memberName(opened.request.internalUserId)}
          onClose={close}
        />
      )}
      {opened?.isRejected && <RejectAccessDialog request={opened.request} onClose={close} />}
    </>
  );
}

function AccessGrants() {
  const t = useT();
  const { moment } = useFormat();
  const nameOf = useLocalizedName();
  const memberName = useMemberName();
  const grants = useQuery(accessGrantsQuery);
  const { data: roles = [] } = useQuery(grantRolesQuery);
  const [withdrawn, setWithdrawn] = useState<InternalAccessGrant | null>(null);
  const revoke = useCommand({
    send: revokeAccessGrant,
    refresh: refreshInternalAccess,
    refreshOnFailure: true,
    onDone: () => setWithdrawn(null),
  });
  return (
    <>
      <AccessList
        title={t("internalAccess.grants.title")}
        none={t("internalAccess.grants.none")}
        query={grants}
        rows={(all) =>
          all.filter(({ revokedAt, expiresAt }) => !revokedAt && Date.parse(expiresAt) > grants.dataUpdatedAt)
        }
      >
        {(grant) => {
          const role = roles.find(({ id }) => id === grant.roleId);
          const name = memberName(grant.internalUserId);
          return (
            <RowListItem
              key={grant.id}
              title={name}
              badges={
                <>
                  {role && <StatusBadge tone="neutral">{nameOf(role) || role.key}</StatusBadge>}
                  {grant.payrollAccess && (
                    <StatusBadge tone="warning">{t("internalAccess.grants.payroll")}</StatusBadge>
                  )}
                </>
              }
              meta={t("internalAccess.grants.until", { date: moment(grant.expiresAt) })}
              actions={
                <RowActions
                  actions={[
                    {
                      label: t("internalAccess.grants.revoke"),
                      buttonName: `${t("internalAccess.grants.revoke")} ${name}`,
                      variant: "light",
                      danger: true,
                      onClick: () => setWithdrawn(grant),
                    },
                  ]}
                />
              }
            />
          );
        }}
      </AccessList>
      {withdrawn && (
        <ConfirmDialog
          title={t("internalAccess.grants.revokeTitle")}
          danger
          confirmLabel={t("internalAccess.grants.revoke")}
          command={revoke}
          onConfirm={() => revoke.run(withdrawn)}
          onClose={() => {
            setWithdrawn(null);
            revoke.reset();
          }}
        >
          {t("internalAccess.grants.revokeConfirm", { name: memberName(withdrawn.internalUserId) })}
        </ConfirmDialog>
      )}
    </>
  );
}

const endTones: Record<SessionEnd, Tone> = {
  live: "success",
  left: "neutral",
  withdrawn: "warning",
  expired: "neutral",
};
const latest = (sessions: InternalSession[]) =>
  [...sessions].sort((one, other) => other.startedAt.localeCompare(one.startedAt)).slice(0, 20);

function StaffSessions() {
  const t = useT();
  const { moment } = useFormat();
  const nameOf = useLocalizedName();
  const sessions = useQuery(internalSessionsQuery);
  const { data: grants = [] } = useQuery(accessGrantsQuery);
  return (
    <AccessList
      title={t("internalAccess.sessions.title")}
      none={t("internalAccess.sessions.none")}
      query={sessions}
      rows={latest}
    >
      {(session) => {
        const grant = grants.find(({ id }) => id === session.grantId);
        const end = sessionEndState(session, grant, sessions.dataUpdatedAt);
        return (
          <RowListItem
            key={session.id}
            title={nameOf(session)}
            badges={<StatusBadge tone={endTones[end]}>{t(`internalAccess.sessions.end.${end}`)}</StatusBadge>}
            meta={factLine(
              t("internalAccess.sessions.started", { date: moment(session.startedAt) }),
              session.lastSeenAt && t("internalAccess.sessions.lastSeen", { date: moment(session.lastSeenAt) }),
              t(`internalAccess.sessions.when.${end}`, { date: moment(session.revokedAt ?? session.expiresAt) }),
            )}
          />
        );
      }}
    </AccessList>
  );
}
