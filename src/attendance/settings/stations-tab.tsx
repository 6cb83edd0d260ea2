/*
 * Lists the stations with their kind, branch, last sign of life and state, and opens the dialogs
 * that act on them. Anyone who reaches the tab sees the rows, but adding, issuing codes and
 * revoking are offered only with canManage. A revoked station stays in the list without any
 * actions. As with shifts, the page owns the adding flag, while the station being paired or
 * revoked is remembered here. The state badge isn't a stored field but is derived from two others.
 */
import { Button, Group, Stack, Text } from "@mantine/core";
import IconDeviceTablet from "@tabler/icons-react/icons/IconDeviceTablet";
import IconKey from "@tabler/icons-react/icons/IconKey";
import IconPlayerStop from "@tabler/icons-react/icons/IconPlayerStop";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import IconQrcode from "@tabler/icons-react/icons/IconQrcode";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { type Column, DataTable } from "../../client/kit/table";
import { companyTimeZone } from "../../client/prefs/days";
import { factLine, isolateLtr, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Station } from "../../contracts/stations";
import { type OrgNames, useKnownOrgNames } from "../../employees/org-data";
import { stationsQuery } from "../attendance-settings-data";
import type { SettingsPanelProps } from "./shifts-panel";

/**
 * The three dialogs share one module, which the browser loads once; fetching it for one of them
 * brings the code of the others along.
 */
const AddStationDialog = lazyDialog(() => import("./station-dialogs"), "AddStationDialog");
const NewPairingCodeDialog = lazyDialog(() => import("./station-dialogs"), "NewPairingCodeDialog");
const RevokeStationDialog = lazyDialog(() => import("./station-dialogs"), "RevokeStationDialog");

/**
 * Revocation is tested first, so a station that was paired and later revoked reads as revoked. One
 * with neither mark is still waiting for its tablet.
 */
const stateOf = ({ revokedAt, paired }: Station) => (revokedAt ? "revoked" : paired ? "paired" : "waiting");
/**
 * Has one entry for each result of stateOf. Using satisfies checks the tones but keeps the exact
 * keys, so a new state without a tone fails to compile where the badge looks it up.
 */
const tones = { paired: "success", waiting: "warning", revoked: "neutral" } satisfies Record<string, Tone>;

const columns: Column<Station>[] = [
  {
    key: "name",
    header: "attendance.stations.columns.name",
    cell: (station, { nameOf }) => {
      // Any kind other than a kiosk gets the QR icon. The icon is hidden from screen readers
      // because the kind has a column of its own.
      const Icon = station.kind === "kiosk" ? IconDeviceTablet : IconQrcode;
      return (
        <Group gap="xs" wrap="nowrap">
          <Icon size={18} aria-hidden />
          {nameOf(station)}
        </Group>
      );
    },
    phone: "title",
  },
  {
    key: "kind",
    header: "attendance.stations.columns.kind",
    // The second fact is false for a station tied to its branch, which leaves only the kind to
    // show.
    cell: ({ kind, allowAllBranches }, { t }) =>
      factLine(t(`attendance.stations.kinds.${kind}`), allowAllBranches && t("attendance.stations.allBranchesShort")),
  },
  {
    key: "branch",
    header: "attendance.stations.columns.branch",
    // BranchName is defined further down, which works because cells run at render time, after the
    // module has been evaluated.
    cell: ({ branchId }) => <BranchName id={branchId} />,
  },
  {
    key: "lastSeen",
    header: "attendance.stations.columns.lastSeen",
    // Shown in the company's time zone rather than the viewer's, so everyone reads the same time;
    // a station that has never been seen gets a dash.
    cell: ({ lastSeenAt }, { moment }) => (lastSeenAt ? moment(lastSeenAt, companyTimeZone) : "—"),
    phone: "hidden",
  },
  {
    key: "state",
    header: "attendance.stations.columns.state",
    // The same derived state picks both the colour and the text, so the two can't disagree.
    cell: (station, { t }) => (
      <StatusBadge tone={tones[stateOf(station)]}>{t(`attendance.stations.state.${stateOf(station)}`)}</StatusBadge>
    ),
    phone: "badge",
  },
];

/**
 * A component because the names come from a hook, which a column cell can't call itself. An id
 * without a known name shows a dash.
 */
const BranchName = ({ id }: { id: string }) => useKnownOrgNames().branch(id) ?? "—";

/**
 * Adds to the shared panel props the right to manage, which the page works out, and the names that
 * fill the branch picker of the add dialog.
 */
type StationsTabProps = SettingsPanelProps & { canManage: boolean; names: OrgNames };

/** Shared tablets on which people punch, and screens whose code they scan. */
export function StationsTab({ canManage, names, adding, onAdding }: StationsTabProps) {
  const t = useT();
  const { number } = useFormat();
  const nameOf = useLocalizedName();
  const stations = useQuery(stationsQuery);
  // Null keeps the dialog closed. Pairing and revoking have separate states, so each dialog closes
  // without touching the other.
  const [paired, pair] = useState<Station | null>(null);
  const [revoked, revoke] = useState<Station | null>(null);
  // Skipped for people who can't manage, as they have no way to open a dialog; for the others it
  // waits until the list is there.
  usePreload(AddStationDialog, canManage && stations.isFetched);
  return (
    <Stack>
      <Text size="sm" c="dimmed">
        {t("attendance.stations.intro", { seconds: number(15) })}
      </Text>
      <QueryView
        query={stations}
        isEmpty={(rows) => rows.length === 0}
        empty={
          <EmptyState
            compact
            card
            title={t("attendance.stations.empty")}
            description={t("attendance.stations.emptyHint", { path: isolateLtr("/station") })}
            action={
              canManage && (
                <Button leftSection={<IconPlus size={18} />} onClick={() => onAdding(true)}>
                  {t("attendance.stations.add")}
                </Button>
              )
            }
          />
        }
      >
        {(rows) => (
          <DataTable
            label={t("attendance.settings.tabs.stations")}
            rows={rows}
            rowKey={({ id }) => id}
            rowLabel={nameOf}
            columns={columns}
            actions={
              canManage &&
              ((station) =>
                station.revokedAt
                  ? []
                  : [
                      {
                        label: t("attendance.stations.newCode"),
                        buttonName: t("attendance.stations.newCodeOf", { name: nameOf(station) }),
                        icon: <IconKey size={16} />,
                        // Opens a confirmation first; the code is issued from within that dialog.
                        onClick: () => pair(station),
                      },
                      {
                        label: t("attendance.stations.revoke"),
                        icon: <IconPlayerStop size={18} />,
                        danger: true,
                        // The local revoke only picks the station to ask about; the request is
                        // sent by the dialog.
                        onClick: () => revoke(station),
                      },
                    ])
            }
          />
        )}
      </QueryView>
      {adding && <AddStationDialog names={names} onClose={() => onAdding(false)} />}
      {paired && <NewPairingCodeDialog station={paired} onClose={() => pair(null)} />}
      {revoked && <RevokeStationDialog station={revoked} onClose={() => revoke(null)} />}
    </Stack>
  );
}
