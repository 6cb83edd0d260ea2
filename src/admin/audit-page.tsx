import { Text } from "@mantine/core";
import { useInfiniteQuery, useQuery } from "@tanstack/react-query";
import { useMemo } from "react";
import { DateField } from "../client/kit/date-field";
import { GrowingView } from "../client/kit/growing-view";
import { useKept } from "../client/kit/kept";
import { EmptyState } from "../client/kit/query-view";
import { type Column, DataTable } from "../client/kit/table";
import { Toolbar, ToolbarFilter } from "../client/kit/toolbar";
import { useLocalizedName } from "../client/prefs/format";
import { useT } from "../client/prefs/translate";
import { hasPermission, useMe } from "../client/session/session-data";
import type { User } from "../contracts/accounts";
import type { AuditEntry } from "../contracts/audit-log";
import { allUsersQuery } from "./admin-data";
import { AdminSectionPage, userLabel } from "./admin-frame";
import { auditLogQuery } from "./audit-log-data";

/** The kinds of record that are looked for; every other one is named all the same. */
const auditEntityTypes = [
  "user",
  "userRole",
  "role",
  "approvalFlow",
  "tenantSetting",
  "internalAccessGrant",
  "employee",
  "assignment",
  "leaveRequest",
  "request",
  "payrollRun",
] as const;

/** Who changed what, and when. What it was changed to does not show here. */
export const AuditPage = () => (
  <AdminSectionPage section="audit" description={useT()("admin.audit.intro")}>
    <AuditLog />
  </AdminSectionPage>
);

const columnsWith = (users: User[]): Column<AuditEntry>[] => [
  {
    key: "action",
    header: "admin.audit.action",
    cell: ({ action }, { t }) => t.or(`employees.activity.actions.${action.replaceAll(".", "_")}`, action),
    phone: "title",
  },
  {
    key: "actor",
    header: "admin.audit.actor",
    cell: ({ actorUserId, actorInternalUserId }, { t, nameOf }) =>
      actorInternalUserId ? t("admin.audit.zarnelTeam") : userLabel(users, actorUserId, t, nameOf),
    phone: "meta",
  },
  {
    key: "entity",
    header: "admin.audit.entity",
    cell: ({ entityType }, { t }) => t.or(`admin.audit.entities.${entityType}`, entityType),
    phone: "meta",
  },
  { key: "at", header: "admin.audit.at", cell: ({ createdAt }, { moment }) => moment(createdAt), phone: "meta" },
];
const nobody: User[] = [];

/** The device's own day, from its first to its last moment. */
const instantOf = (day: string, time: string) => (day ? new Date(`${day}T${time}`).toISOString() : undefined);

function AuditLog() {
  const t = useT();
  const nameOf = useLocalizedName();
  const [from, setFrom] = useKept("from", "");
  const [to, setTo] = useKept("to", "");
  const [actorUserId, setActor] = useKept("actor", "");
  const [entityType, setEntityType] = useKept("entity", "");
  const { data: users = nobody } = useQuery({ ...allUsersQuery, enabled: hasPermission(useMe(), "user.read") });
  const columns = useMemo(() => columnsWith(users), [users]);
  const entries = useInfiniteQuery(
    auditLogQuery({
      ...(actorUserId && { actorUserId }),
      ...(entityType && { entityType }),
      ...(from && { createdAtFrom: instantOf(from, "00:00:00.000") }),
      ...(to && { createdAtTo: instantOf(to, "23:59:59.999") }),
    }),
  );
  return (
    <>
      <Toolbar
        filters={
          <>
            <DateField label={t("admin.audit.from")} value={from} onChange={setFrom} />
            <DateField label={t("admin.audit.to")} value={to} onChange={setTo} />
            <ToolbarFilter
              label={t("admin.audit.actor")}
              allLabel={t("admin.audit.anyone")}
              value={actorUserId}
              onChange={setActor}
              options={users.map((user) => ({ value: user.id, label: nameOf(user) }))}
            />
            <ToolbarFilter
              label={t("admin.audit.entity")}
              allLabel={t("admin.audit.anything")}
              value={entityType}
              onChange={setEntityType}
              options={auditEntityTypes.map((value) => ({ value, label: t(`admin.audit.entities.${value}`) }))}
            />
          </>
        }
        count={entries.data?.length}
      />
      {from && to && from > to && (
        <Text size="sm" c="var(--zarnel-danger)">
          {t("admin.audit.badRange")}
        </Text>
      )}
      <GrowingView
        query={entries}
        moreLabel={t("admin.more")}
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState card compact title={t("admin.audit.emptyTitle")} description={t("admin.audit.emptyText")} />}
      >
        {(rows) => (
          <DataTable
            label={t("admin.audit.title")}
            rows={rows}
            columns={columns}
            rowKey={({ id }) => id}
            rowLabel={({ id }) => id}
          />
        )}
      </GrowingView>
    </>
  );
}
