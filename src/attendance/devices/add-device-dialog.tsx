/*
 * Shows the form that registers an attendance device and sends it to the server. The values live
 * in useForm, start from emptyDevice and are checked by checkDevice. On submit they go through
 * bodyOfDevice to createDevice, and the device that comes back is handed to onAdded. The chosen
 * connection decides whether the agent, host, port and key fields are on the screen, and the same
 * value decides in bodyOfDevice whether they are sent.
 */
import { NativeSelect, PasswordInput, TextInput } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { useForm } from "../../client/kit/use-form";
import { WholeField } from "../../client/kit/whole-field";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { type AttendanceDevice, deviceConnections } from "../../contracts/devices";
import type { OrgNames } from "../../employees/org-data";
import { bodyOfDevice, checkDevice, type DeviceForm, emptyDevice } from "./device-form";
import { createDevice, deviceAgentsQuery, refreshDevices } from "./devices-data";

type AddDeviceDialogProps = { names: OrgNames; onAdded: (device: AttendanceDevice) => void; onClose: () => void };

/**
 * For codes and host names: they read left to right in a right-to-left page too, and the browser
 * neither completes nor spell-checks them. The const assertion keeps "ltr" as a literal type,
 * which the dir prop needs.
 */
const typedAsIs = { dir: "ltr", autoComplete: "off", spellCheck: false } as const;

export function AddDeviceDialog({ names, onAdded, onClose }: AddDeviceDialogProps) {
  const t = useT();
  const { number } = useFormat();
  const nameOf = useLocalizedName();
  // Archived and revoked agents can't be chosen. Until the query has data this is undefined, which
  // is not the same as an empty list.
  const agents = useQuery(deviceAgentsQuery).data?.filter(({ archivedAt, revokedAt }) => !archivedAt && !revokedAt);
  const create = useCommand({
    send: (form: DeviceForm) => createDevice(bodyOfDevice(form)),
    refresh: refreshDevices,
    onDone: onAdded,
  });
  // While the agents load, the length is undefined and undefined !== 0 is true, so a missing agent
  // reads as a required field. A loaded list without a usable agent gives 0, hence false, and the
  // message says that there is none. 6 and 32 must agree with the pattern for serial numbers in
  // checkDevice.
  const check = checkDevice(agents?.length !== 0, { min: number(6), max: number(32) });
  const { values, field, submit } = useForm(emptyDevice, check, create.error);
  // The empty value is what checkDevice takes for "not chosen".
  const pick = { value: "", label: t("employees.form.pick") };
  return (
    <FormDialog title={t("devices.add")} columns={2} command={create} onSubmit={submit(create.run)} onClose={onClose}>
      <TextInput
        label={t("devices.fields.name")}
        description={t("devices.fields.nameHint")}
        withAsterisk
        maxLength={200}
        {...field("nameAr")}
      />
      <TextInput
        label={t("devices.fields.serial")}
        description={t("devices.fields.serialHint")}
        withAsterisk
        autoCapitalize="characters"
        {...typedAsIs}
        {...field("serialNumber")}
      />
      <NativeSelect
        label={t("devices.fields.branch")}
        withAsterisk
        data={[pick, ...names.options.branches]}
        {...field("branchId")}
      />
      <NativeSelect
        label={t("devices.fields.connection")}
        description={t(`devices.connectionHints.${values.connection}`)}
        data={deviceConnections.map((value) => ({ value, label: t(`devices.connections.${value}`) }))}
        {...field("connection")}
      />
      {values.connection === "agent" && (
        <>
          <NativeSelect
            label={t("devices.fields.agent")}
            withAsterisk
            data={[pick, ...(agents ?? []).map((agent) => ({ value: agent.id, label: nameOf(agent) }))]}
            {...field("deviceAgentId")}
          />
          <TextInput
            label={t("devices.fields.host")}
            description={t("devices.fields.hostHint")}
            withAsterisk
            maxLength={253}
            {...typedAsIs}
            {...field("networkHost")}
          />
          <WholeField label={t("devices.fields.port")} max={65_535} {...field("networkPort")} />
          <PasswordInput
            label={t("devices.fields.commKey")}
            description={t("devices.fields.commKeyHint")}
            dir="ltr"
            maxLength={64}
            autoComplete="new-password"
            {...field("commKey")}
          />
        </>
      )}
    </FormDialog>
  );
}
