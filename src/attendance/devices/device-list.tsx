/*
 * Lists the devices that are not archived, with badges for their state, and opens the dialogs that
 * work on one device. The rows come from the devices query, filtered once for both the table and
 * the warning about insecure connections. A click on a row or an entry of its menu sets opened,
 * the one state that decides which dialog is mounted and for which device. Adding a device is left
 * to the caller through onAdd.
 */
import { Alert, Button, Stack } from "@mantine/core";
import IconArchive from "@tabler/icons-react/icons/IconArchive";
import IconCalendar from "@tabler/icons-react/icons/IconCalendar";
import IconFileImport from "@tabler/icons-react/icons/IconFileImport";
import IconHash from "@tabler/icons-react/icons/IconHash";
import IconListNumbers from "@tabler/icons-react/icons/IconListNumbers";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useMemo, useState } from "react";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { StatusBadge } from "../../client/kit/status-badge";
import { type Column, DataTable } from "../../client/kit/table";
import { companyTimeZone } from "../../client/prefs/days";
import { factLine, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { AttendanceDevice } from "../../contracts/devices";
import { type OrgNames, useKnownOrgNames } from "../../employees/org-data";
import { DeviceHealthStrip, DeviceStatusBadge, DevicesErrorAlert } from "./device-parts";
import { devicesQuery } from "./devices-data";

/**
 * Each dialog has its own dynamic import. The keys are the values that opened.dialog can have, and
 * as the dialogs take different props, each is rendered by its own line at the end of DeviceList;
 * a new key needs such a line too.
 */
const dialogs = {
  setup: lazyDialog(() => import("./device-setup-dialog"), "DeviceSetupDialog"),
  users: lazyDialog(() => import("./device-users-dialog"), "DeviceUsersDialog"),
  archive: lazyDialog(() => import("./archive-device-dialog"), "ArchiveDeviceDialog"),
  import: lazyDialog(() => import("./punch-import-dialog"), "PunchImportDialog"),
  acceptFrom: lazyDialog(() => import("./accept-from-dialog"), "AcceptFromDialog"),
};

const columns: Column<AttendanceDevice>[] = [
  { key: "name", header: "devices.columns.name", cell: (device, { nameOf }) => nameOf(device), phone: "title" },
  {
    key: "state",
    header: "devices.columns.state",
    // The badges add to the status and can stand side by side: a device can be online with a
    // skewed clock and 3 unmatched numbers. The comparison with false is strict, so a null or
    // missing secure gives no warning.
    cell: (device, { t, counted }) => (
      <>
        <DeviceStatusBadge device={device} />{" "}
        {device.clock === "skewed" && <StatusBadge tone="warning">{t("devices.clockSkewed")}</StatusBadge>}{" "}
        {device.secure === false && <StatusBadge tone="warning">{t("devices.insecure")}</StatusBadge>}{" "}
        {device.unmatchedPinCount > 0 && (
          <StatusBadge tone="info">{counted("devices.unmatched", device.unmatchedPinCount)}</StatusBadge>
        )}
      </>
    ),
    phone: "badge",
  },
  { key: "where", header: "devices.columns.where", cell: (device) => <Place {...device} /> },
  {
    key: "contact",
    header: "devices.columns.contact",
    // A device read from files makes no contact itself, so without a last contact it shows just
    // the date from which its punches are accepted. With another connection the same gap reads as
    // never connected.
    cell: ({ acceptFrom, connection, lastContactAt }, { t, date, moment }) => {
      const contact = lastContactAt
        ? t("devices.lastContact", { date: moment(lastContactAt, companyTimeZone) })
        : connection !== "file" && t("devices.neverConnected");
      return factLine(t("devices.acceptFrom.since", { date: date(acceptFrom) }), contact);
    },
  },
];

/**
 * A component because it calls hooks, which a cell function must not do by itself. The column
 * spreads the device, so its fields arrive as props.
 */
function Place({ branchId, connection }: AttendanceDevice) {
  const t = useT();
  return factLine(useKnownOrgNames().branch(branchId), t(`devices.connections.${connection}`));
}

/**
 * The two rights are separate: canManage opens adding, importing, the start date and archiving,
 * while canLink is passed on to the users dialog and decides there whether a number can be given
 * to an employee.
 */
type DeviceListProps = { names: OrgNames; canManage: boolean; canLink: boolean; onAdd: () => void };

/** The company's fingerprint devices, and whether their punches arrive. */
export function DeviceList({ names, canManage, canLink, onAdd }: DeviceListProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const devices = useQuery(devicesQuery);
  // Stays undefined until there is data, so that QueryView does not take loading for an empty
  // list. The memo keeps the same array until the query's data changes.
  const current = useMemo(() => devices.data?.filter(({ archivedAt }) => !archivedAt), [devices.data]);
  // One state for the five dialogs, so no two are open at once. The import dialog uses this to
  // move on: it replaces itself by acceptFrom for the same device. The device is the object as it
  // was at the click; a later refresh of the list does not change it.
  const [opened, open] = useState<{ dialog: keyof typeof dialogs; device: AttendanceDevice } | null>(null);
  // Strict for the same reason as the badge. Without data this is an empty array and the warning
  // stays away.
  const insecure = current?.filter(({ secure }) => secure === false) ?? [];
  const close = () => open(null);
  // The health strip waits for the list to succeed, so it does not stand above a first loading or
  // failure, such as the notice that the feature is disabled.
  return (
    <Stack>
      {devices.isSuccess && <DeviceHealthStrip />}
      {insecure.length > 0 && (
        <Alert color="warning" title={t("devices.insecureTitle")}>
          {insecure.map(nameOf).join("، ")}. {t("devices.insecureAdvice")}
        </Alert>
      )}
      <QueryView
        query={{ ...devices, data: current }}
        Failure={DevicesErrorAlert}
        isEmpty={(rows) => rows.length === 0}
        empty={
          <EmptyState
            card
            title={t("devices.none")}
            description={t("devices.noneHint")}
            action={
              canManage && (
                <Button leftSection={<IconPlus size={18} />} onClick={onAdd}>
                  {t("devices.add")}
                </Button>
              )
            }
          />
        }
      >
        {(rows) => (
          <DataTable
            label={t("devices.list")}
            rows={rows}
            rowKey={({ id }) => id}
            rowLabel={nameOf}
            columns={columns}
            onRowClick={(device) => open({ dialog: "setup", device })}
            actions={(device) => {
              // Ties label, icon and click to one dialog key. What just one entry needs, such as
              // danger or buttonName, is spread over the result below.
              const item = (dialog: keyof typeof dialogs, label: string, Icon: typeof IconHash) => ({
                label,
                icon: <Icon size={18} />,
                onClick: () => open({ dialog, device }),
              });
              // An entry that does not apply is false in the array. A device read from files has
              // no entry for its users, and without canManage the last three are false; setup is
              // there for everyone, as it is what a click on the row opens.
              return [
                device.connection !== "file" && {
                  ...item("users", t("devices.users.open"), IconHash),
                  buttonName: t("devices.users.openOf", { name: nameOf(device) }),
                },
                item("setup", t("devices.setup.open"), IconListNumbers),
                canManage && item("import", t("devices.import.open"), IconFileImport),
                canManage && item("acceptFrom", t("devices.acceptFrom.open"), IconCalendar),
                canManage && { ...item("archive", t("devices.archive"), IconArchive), danger: true },
              ];
            }}
          />
        )}
      </QueryView>
      {opened?.dialog === "setup" && <dialogs.setup device={opened.device} onClose={close} />}
      {opened?.dialog === "users" && (
        <dialogs.users device={opened.device} names={names} canLink={canLink} onClose={close} />
      )}
      {opened?.dialog === "archive" && <dialogs.archive device={opened.device} onClose={close} />}
      {opened?.dialog === "acceptFrom" && <dialogs.acceptFrom device={opened.device} onClose={close} />}
      {opened?.dialog === "import" && (
        <dialogs.import
          device={opened.device}
          onMoveAcceptFrom={() => open({ dialog: "acceptFrom", device: opened.device })}
          onClose={close}
        />
      )}
    </Stack>
  );
}
