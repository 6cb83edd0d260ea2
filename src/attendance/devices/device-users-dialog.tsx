/*
 * Shows the numbers enrolled on one device and lets a permitted user say which employee a number
 * belongs to. DeviceUsersDialog loads the list and holds the number being linked; while there is
 * one, the link dialog stands in place of the list. Linking creates a pin for the employee on this
 * device, refreshes the device data and returns to the list. The names of employees come from
 * names, by id.
 */
import { Stack, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { RowActions } from "../../client/kit/actions-menu";
import { DateField } from "../../client/kit/date-field";
import { Dialog, FormDialog } from "../../client/kit/dialogs";
import { EmployeeSearchSelect } from "../../client/kit/employee-search";
import { QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { StatusBadge } from "../../client/kit/status-badge";
import { useForm } from "../../client/kit/use-form";
import { LtrText } from "../../client/kit/values";
import { factLine, isolateLtr, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { AttendanceDevice, DeviceUser } from "../../contracts/devices";
import type { OrgNames } from "../../employees/org-data";
import { DevicesErrorAlert } from "./device-parts";
import { createDevicePin, deviceUsersQuery, refreshDevices } from "./devices-data";

type DeviceUsersDialogProps = { device: AttendanceDevice; names: OrgNames; canLink: boolean; onClose: () => void };

/** The numbers enrolled on a device, and whose they are. */
export function DeviceUsersDialog({ device, names, canLink, onClose }: DeviceUsersDialogProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const users = useQuery(deviceUsersQuery(device.id));
  // Null shows the list, a user shows the link dialog. Cancelling and a successful link both end
  // in the same onClose, which sets this back to null; the outer onClose is used by the list
  // alone.
  const [linked, link] = useState<DeviceUser | null>(null);
  if (linked) return <LinkDeviceUserDialog device={device} user={linked} names={names} onClose={() => link(null)} />;
  return (
    <Dialog size="lg" title={t("devices.users.title", { name: nameOf(device) })} onClose={onClose}>
      <QueryView
        query={users}
        Failure={DevicesErrorAlert}
        isKept
        isEmpty={(list) => list.length === 0}
        empty={<Text size="sm">{t("devices.users.none")}</Text>}
      >
        {(list) => <DeviceUsers list={list} names={names} onLink={canLink && link} />}
      </QueryView>
    </Dialog>
  );
}

/**
 * False for a user who may not link, and then no row gets a button.
 */
type DeviceUsersProps = { list: DeviceUser[]; names: OrgNames; onLink: false | ((user: DeviceUser) => void) };

function DeviceUsers({ list, names, onLink }: DeviceUsersProps) {
  const t = useT();
  const { number } = useFormat();
  // A number without an employeeId belongs to nobody yet.
  const unlinked = list.filter(({ employeeId }) => !employeeId);
  // The complement of unlinked, so together they hold each number once. The rows show the unlinked
  // ones first, as those need a decision, and keep the given order within both groups.
  const known = list.filter(({ employeeId }) => employeeId);
  // Counts numbers, not punches: unlinked numbers with 0, 4 and 7 unmatched punches give 2.
  const waiting = unlinked.filter(({ unmatchedCount }) => unmatchedCount > 0).length;
  return (
    <Stack>
      <Text size="sm">
        {t("devices.users.summary", {
          count: list.length,
          total: number(list.length),
          linked: number(known.length),
          unlinked: number(unlinked.length),
        })}{" "}
        {waiting > 0 && t("devices.users.waitingSummary", { n: number(waiting) })}
      </Text>
      <RowList label={t("devices.users.list")}>
        {[...unlinked, ...known].map((user) => {
          const { pin, employeeId, nameOnDevice, unmatchedCount, suggestedEmployeeId } = user;
          // A suggestion is of use just while the number is unlinked, and it is shown when its
          // employee's name can be found. It is a hint in the row; nothing is linked before the
          // dialog is submitted.
          const suggested = employeeId ? null : names.person(suggestedEmployeeId);
          return (
            <RowListItem
              key={pin}
              itemLabel={pin}
              title={<LtrText>{pin}</LtrText>}
              badges={
                employeeId ? (
                  <StatusBadge tone="success">{names.person(employeeId) ?? t("devices.users.linked")}</StatusBadge>
                ) : (
                  <StatusBadge tone="warning">{t("devices.users.unlinked")}</StatusBadge>
                )
              }
              meta={factLine(
                nameOnDevice,
                !employeeId && unmatchedCount > 0 && t("devices.users.waiting"),
                suggested && t("devices.users.suggested", { name: suggested }),
              )}
              actions={
                onLink &&
                !employeeId && (
                  <RowActions
                    actions={[
                      {
                        label: t("devices.users.link"),
                        buttonName: t("devices.users.linkPin", { pin }),
                        variant: "light",
                        // Passes the whole user, since the link dialog also needs the name on the
                        // device and the suggested employee.
                        onClick: () => onLink(user),
                      },
                    ]}
                  />
                )
              }
            />
          );
        })}
      </RowList>
    </Stack>
  );
}

type LinkDeviceUserDialogProps = Pick<DeviceUsersDialogProps, "device" | "names" | "onClose"> & { user: DeviceUser };

/** Says whose number it is: from then on its punches count. */
function LinkDeviceUserDialog({ device, user, names, onClose }: LinkDeviceUserDialogProps) {
  const t = useT();
  const { pin, nameOnDevice, suggestedEmployeeId } = user;
  // Worked out once, when the dialog opens, so that names arriving later don't change the proposal
  // under the user's hands. It takes both an id and a name: without a name there is no label to
  // show, and the field starts empty.
  const [proposed] = useState(() => {
    const label = names.person(suggestedEmployeeId);
    return suggestedEmployeeId && label ? { value: suggestedEmployeeId, label } : null;
  });
  // Starts with the proposed employee, if there is one, and with the date from which the device's
  // punches are accepted. Keeping it in state gives the form the same object on each render, and
  // its type serves as the type of the form's values.
  const [initial] = useState({ employeeId: proposed?.value ?? null, effectiveFrom: device.acceptFrom });
  const link = useCommand({
    // The type of employeeId allows null, but the check below refuses an empty choice, so the
    // fallback to an empty string is there for the type. The number and the device are fixed by
    // the row and can't be edited here.
    send: ({ employeeId, effectiveFrom }: typeof initial) =>
      createDevicePin({ employeeId: employeeId ?? "", attendanceDeviceId: device.id, pin, effectiveFrom }),
    refresh: refreshDevices,
    onDone: onClose,
  });
  const { field, submit } = useForm(
    initial,
    ({ employeeId }) => ({ employeeId: !employeeId && "employees.form.required" }),
    link.error,
  );
  // The intro with the name on the device helps to recognise the person; without such a name it is
  // left out.
  return (
    <FormDialog
      title={t("devices.users.linkTitle", { pin: isolateLtr(pin) })}
      intro={nameOnDevice ? t("devices.users.nameOnDevice", { name: nameOnDevice }) : undefined}
      command={link}
      submitLabel={t("devices.users.link")}
      onSubmit={submit(link.run)}
      onClose={onClose}
    >
      <EmployeeSearchSelect label={t("devices.users.employee")} proposed={proposed} {...field("employeeId")} />
      <DateField
        label={t("devices.pins.from")}
        description={t("devices.users.fromHint")}
        withAsterisk
        {...field("effectiveFrom")}
      />
    </FormDialog>
  );
}
