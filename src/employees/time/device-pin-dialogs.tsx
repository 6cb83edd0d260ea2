import { NativeSelect, TextInput } from "@mantine/core";
import { useState } from "react";
import { createDevicePin, endDevicePin, refreshDevices, voidDevicePin } from "../../attendance/devices/devices-data";
import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { useForm } from "../../client/kit/use-form";
import { localIsoDate } from "../../client/prefs/days";
import { isolateLtr, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import { type DevicePin, devicePinPattern } from "../../contracts/device-pins";
import type { AttendanceDevice } from "../../contracts/devices";

type DevicePinDialogProps = { employeeId: string; devices: AttendanceDevice[]; onClose: () => void };

export function DevicePinDialog({ employeeId, devices, onClose }: DevicePinDialogProps) {
  const t = useT();
  const { number } = useFormat();
  const nameOf = useLocalizedName();
  const [initial] = useState({ pin: "", effectiveFrom: localIsoDate(), attendanceDeviceId: "" });
  const add = useCommand({
    send: ({ pin, effectiveFrom, attendanceDeviceId }: typeof initial) =>
      createDevicePin({ employeeId, attendanceDeviceId: attendanceDeviceId || null, pin: pin.trim(), effectiveFrom }),
    refresh: refreshDevices,
    onDone: onClose,
  });
  const { field, submit } = useForm(
    initial,
    ({ pin }) => ({
      pin: !devicePinPattern.test(pin.trim()) && ["devices.pins.pinInvalid", { min: number(1), max: number(24) }],
    }),
    add.error,
  );
  return (
    <FormDialog title={t("devices.pins.add")} columns={2} command={add} onSubmit={submit(add.run)} onClose={onClose}>
      <TextInput
        label={t("devices.pins.pin")}
        description={t("devices.pins.pinHint")}
        withAsterisk
        dir="ltr"
        autoComplete="off"
        spellCheck={false}
        {...field("pin")}
      />
      <DateField label={t("devices.pins.from")} withAsterisk {...field("effectiveFrom")} />
      <FullRow>
        <NativeSelect
          label={t("devices.pins.device")}
          description={t("devices.pins.deviceHint")}
          data={[
            { value: "", label: t("devices.pins.allDevices") },
            ...devices
              .filter(({ archivedAt }) => !archivedAt)
              .map((device) => ({ value: device.id, label: nameOf(device) })),
          ]}
          {...field("attendanceDeviceId")}
        />
      </FullRow>
    </FormDialog>
  );
}

type PinDialogProps = { pin: DevicePin; onClose: () => void };

/** Frees a number for somebody else. */
export function EndDevicePinDialog({ pin, onClose }: PinDialogProps) {
  const t = useT();
  const end = useCommand({
    send: ({ validTo }: { validTo: string }) => endDevicePin(pin, validTo),
    refresh: refreshDevices,
    onDone: onClose,
  });
  const [initial] = useState({ validTo: localIsoDate() });
  const { values, field, submit } = useForm(initial, () => ({}), end.error);
  return (
    <FormDialog
      title={t("devices.pins.end")}
      command={end}
      submitLabel={t("devices.pins.endYes")}
      disabled={!values.validTo}
      onSubmit={submit(end.run)}
      onClose={onClose}
    >
      <DateField
        label={t("devices.pins.to")}
        description={t("devices.pins.toHint")}
        withAsterisk
        {...field("validTo")}
      />
    </FormDialog>
  );
}

export function VoidDevicePinDialog({ pin, onClose }: PinDialogProps) {
  const t = useT();
  const takeBack = useCommand({
    send: (reason: ReasonInput) => voidDevicePin(pin, reason),
    refresh: refreshDevices,
    onDone: onClose,
  });
  return (
    <ReasonDialog
      action="devices.devicePin.voided"
      title={t("devices.pins.void")}
      intro={t("devices.pins.voidIntro", { pin: isolateLtr(pin.pin) })}
      labels={["devices"]}
      submitLabel={t("devices.pins.voidYes")}
      danger
      command={takeBack}
      onSubmit={takeBack.run}
      onClose={onClose}
    />
  );
}
