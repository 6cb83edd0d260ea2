import IconCircleCheck from "@tabler/icons-react/icons/IconCircleCheck";
import IconUser from "@tabler/icons-react/icons/IconUser";
import { useQuery } from "@tanstack/react-query";
import { useNavigate } from "@tanstack/react-router";
import { useState } from "react";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { PageShell } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { type Column, DataTable } from "../../client/kit/table";
import { Toolbar, ToolbarFilter } from "../../client/kit/toolbar";
import { factLine } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import { type ExpiryAlert, expiryAlertKinds, expiryAlertStatuses } from "../../contracts/expiry-alerts";
import type { Me } from "../../contracts/me";
import { useKnownOrgNames, useOrgNames } from "../../employees/org-data";
import { expiryAlertsQuery } from "../expiry-alerts-data";
import { ExpiryStatusBadge } from "./expiry-parts";

const ResolveExpiryAlertDialog = lazyDialog(() => import("./resolve-alert-dialog"), "ResolveExpiryAlertDialog");

const columns: Column<ExpiryAlert>[] = [
  {
    key: "kind",
    header: "expiryAlerts.filterKind",
    cell: ({ kind }, { t }) => t(`expiryAlerts.kind.${kind}`),
    phone: "title",
  },
  {
    key: "employee",
    header: "expiryAlerts.employee",
    cell: ({ employeeId }) => <PersonName id={employeeId} />,
    phone: "title",
  },
  { key: "due", header: "expiryAlerts.dueColumn", cell: ({ dueOn }, { date }) => date(dueOn) },
  {
    key: "status",
    header: "expiryAlerts.filterStatus",
    cell: (alert) => <ExpiryStatusBadge {...alert} />,
    phone: "badge",
  },
];
const PersonName = ({ id }: { id: string }) => useKnownOrgNames().person(id);

/** What runs out soon in the employees' files. */
export function ExpiryAlertsPage() {
  const t = useT();
  const me = useMe();
  if (!me) return null;
  const canRead = hasPermission(me, "expiryAlert.read");
  return (
    <PageShell title={t("expiryAlerts.title")} description={canRead && t("expiryAlerts.intro")}>
      {canRead ? <Alerts me={me} /> : <EmptyState compact card title={t("expiryAlerts.noAccess")} />}
    </PageShell>
  );
}

function Alerts({ me }: { me: Me }) {
  const t = useT();
  const navigate = useNavigate();
  const names = useOrgNames(me);
  const [status, setStatus] = useState<ExpiryAlert["status"] | "">("");
  const [kind, setKind] = useState<ExpiryAlert["kind"] | "">("");
  const alerts = useQuery(expiryAlertsQuery(status, kind));
  const [resolved, resolve] = useState<ExpiryAlert | null>(null);
  const canOpenFile = hasPermission(me, "employee.read");
  const canResolve = hasPermission(me, "expiryAlert.resolve");
  const nothing =
    status || kind
      ? { title: t("expiryAlerts.noMatch"), description: t("expiryAlerts.noMatchHint") }
      : { title: t("expiryAlerts.empty"), description: t("expiryAlerts.emptyHint") };
  return (
    <>
      <Toolbar
        filters={
          <>
            <ToolbarFilter
              label={t("expiryAlerts.filterStatus")}
              allLabel={t("expiryAlerts.all")}
              value={status}
              onChange={setStatus}
              options={expiryAlertStatuses.map((value) => ({ value, label: t(`expiryAlerts.status.${value}`) }))}
            />
            <ToolbarFilter
              label={t("expiryAlerts.filterKind")}
              allLabel={t("expiryAlerts.all")}
              value={kind}
              onChange={setKind}
              options={expiryAlertKinds.map((value) => ({ value, label: t(`expiryAlerts.kind.${value}`) }))}
            />
          </>
        }
        count={alerts.data?.length}
      />
      <QueryView
        query={alerts}
        isKept
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState compact card {...nothing} />}
      >
        {(rows) => (
          <DataTable
            label={t("expiryAlerts.title")}
            rows={rows}
            rowKey={({ id }) => id}
            rowLabel={(alert) => factLine(t(`expiryAlerts.kind.${alert.kind}`), names.person(alert.employeeId))}
            columns={columns}
            onRowClick={({ id }) =>
              void navigate({ to: "/expiry-alerts/$expiryAlertId", params: { expiryAlertId: id } })
            }
            actions={(alert) => [
              canOpenFile && {
                label: t("expiryAlerts.openFile"),
                icon: <IconUser size={18} />,
                to: "/employees/$employeeId",
                params: { employeeId: alert.employeeId },
              },
              canResolve &&
                alert.status !== "resolved" && {
                  label: t("expiryAlerts.resolve"),
                  icon: <IconCircleCheck size={18} />,
                  onClick: () => resolve(alert),
                },
            ]}
          />
        )}
      </QueryView>
      {resolved && <ResolveExpiryAlertDialog alert={resolved} onClose={() => resolve(null)} />}
    </>
  );
}
