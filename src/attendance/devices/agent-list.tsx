/*
 * Lists the agents that are not archived, with their state, branch and last contact, and lets
 * those who can manage them ask for a new token or revoke an agent. A row action puts the agent
 * and the chosen action in asked, which mounts AgentActionDialog; closing the dialog clears it
 * again. The list itself changes nothing on the server: that is left to the dialog and its
 * command.
 */
import { Stack, Text } from "@mantine/core";
import IconKey from "@tabler/icons-react/icons/IconKey";
import IconPlayerStop from "@tabler/icons-react/icons/IconPlayerStop";
import { useQuery } from "@tanstack/react-query";
import { useMemo, useState } from "react";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { StatusBadge } from "../../client/kit/status-badge";
import { type Column, DataTable } from "../../client/kit/table";
import { companyTimeZone } from "../../client/prefs/days";
import { factLine, isolateLtr, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { DeviceAgent } from "../../contracts/devices";
import { useKnownOrgNames } from "../../employees/org-data";
import { contactTones, DevicesErrorAlert } from "./device-parts";
import { deviceAgentsQuery } from "./devices-data";

/**
 * The dynamic import lets the bundler keep the dialog's code apart from that of the list.
 */
const AgentActionDialog = lazyDialog(() => import("./agent-dialogs"), "AgentActionDialog");

/**
 * Defined outside the component, so the array stays the same between renders. What depends on the
 * user's language comes in through the second argument of cell.
 */
const columns: Column<DeviceAgent>[] = [
  { key: "name", header: "devices.columns.name", cell: (agent, { nameOf }) => nameOf(agent), phone: "title" },
  {
    key: "state",
    header: "devices.columns.state",
    // Revocation goes before contact: a revoked agent shows as revoked whatever status it still
    // carries.
    cell: ({ revokedAt, status }, { t }) =>
      revokedAt ? (
        <StatusBadge tone="neutral">{t("devices.agents.revoked")}</StatusBadge>
      ) : (
        <StatusBadge tone={contactTones[status]}>{t(`devices.agents.status.${status}`)}</StatusBadge>
      ),
    phone: "badge",
  },
  { key: "where", header: "devices.columns.where", cell: ({ branchId }) => <Branch id={branchId} /> },
  {
    key: "details",
    header: "devices.columns.contact",
    // The hint is isolated so that its characters keep their left-to-right order inside
    // right-to-left text. An agent without a version or a last contact gives an empty value for
    // that part instead of a text.
    cell: ({ tokenHint, agentVersion, lastContactAt }, { t, moment }) =>
      factLine(
        t("devices.agents.hint", { hint: isolateLtr(tokenHint) }),
        agentVersion && t("devices.agents.version", { version: agentVersion }),
        lastContactAt && t("devices.lastContact", { date: moment(lastContactAt, companyTimeZone) }),
      ),
  },
];

/**
 * A component of its own because it calls hooks, which a cell function must not do by itself. A
 * null id belongs to an agent that was added without a branch.
 */
function Branch({ id }: { id: string | null }) {
  const t = useT();
  return useKnownOrgNames().branch(id) ?? t("devices.agents.anyBranch");
}

/** The programs on the company's network that read its older devices. */
export function AgentList({ canManage }: { canManage: boolean }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const agents = useQuery(deviceAgentsQuery);
  // Stays undefined while there is no data, so that loading is not taken for an empty list.
  // Revoked agents remain in it, archived ones don't. The memo keeps the same array until the
  // query's data changes.
  const current = useMemo(() => agents.data?.filter(({ archivedAt }) => !archivedAt), [agents.data]);
  // Agent and action are set together and are spread into the dialog as its props; null means that
  // no dialog is open.
  const [asked, ask] = useState<{ agent: DeviceAgent; action: "rotate" | "revoke" } | null>(null);
  return (
    <Stack>
      <Text size="sm" c="dimmed">
        {t("devices.agents.intro")}
      </Text>
      <QueryView
        query={{ ...agents, data: current }}
        Failure={DevicesErrorAlert}
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState compact card title={t("devices.agents.none")} description={t("devices.agents.noneHint")} />}
      >
        {(rows) => (
          <DataTable
            label={t("devices.agents.title")}
            rows={rows}
            rowKey={({ id }) => id}
            rowLabel={nameOf}
            columns={columns}
            actions={
              canManage &&
              ((agent) =>
                agent.revokedAt
                  ? []
                  : [
                      {
                        label: t("devices.agents.rotate"),
                        icon: <IconKey size={18} />,
                        // Just opens the dialog: the old token is not replaced until a reason has
                        // been submitted there. An agent that is already revoked gets neither of
                        // the two actions.
                        onClick: () => ask({ agent, action: "rotate" }),
                      },
                      {
                        label: t("devices.agents.revoke"),
                        icon: <IconPlayerStop size={18} />,
                        danger: true,
                        onClick: () => ask({ agent, action: "revoke" }),
                      },
                    ])
            }
          />
        )}
      </QueryView>
      {asked && <AgentActionDialog {...asked} onClose={() => ask(null)} />}
    </Stack>
  );
}
