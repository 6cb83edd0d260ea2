import IconCalendarOff from "@tabler/icons-react/icons/IconCalendarOff";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import IconTrash from "@tabler/icons-react/icons/IconTrash";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { devicePinsQuery, devicesQuery } from "../../attendance/devices/devices-data";
import { RowActions } from "../../client/kit/actions-menu";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { RowListItem } from "../../client/kit/row-list";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { LtrText } from "../../client/kit/values";
import { localIsoDate } from "../../client/prefs/days";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { DevicePin } from "../../contracts/device-pins";
import type { FileSectionProps } from "../file/sections";
import { ListSection } from "../list-section";
import { PartButton } from "../part-button";
import { devicePinState } from "./device-pin-state";

const DevicePinDialog = lazyDialog(() => import("./device-pin-dialogs"), "DevicePinDialog");
const EndDevicePinDialog = lazyDialog(() => import("./device-pin-dialogs"), "EndDevicePinDialog");
const VoidDevicePinDialog = lazyDialog(() => import("./device-pin-dialogs"), "VoidDevicePinDialog");

const tones: Record<ReturnType<typeof devicePinState>, Tone> = {
  voided: "neutral",
  ended: "neutral",
  upcoming: "info",
  current: "success",
};

/** The numbers under which fingerprint devices know an employee. */
export function DevicePinsSection({ employee, access, canEdit }: FileSectionProps) {
  const t = useT();
  const { date, range } = useFormat();
  const nameOf = useLocalizedName();
  const pins = useQuery(devicePinsQuery(employee.id));
  const { data: devices = [] } = useQuery({ ...devicesQuery, enabled: access.reads("attendanceDevice.read") });
  const [isAdding, setAdding] = useState(false);
  const [ended, end] = useState<DevicePin | null>(null);
  const [voided, voidPin] = useState<DevicePin | null>(null);
  usePreload(DevicePinDialog, canEdit);

  const placeOf = ({ attendanceDeviceId }: DevicePin) => {
    if (!attendanceDeviceId) return t("devices.pins.allDevices");
    const device = devices.find(({ id }) => id === attendanceDeviceId);
    return device ? nameOf(device) : t("devices.pins.oneDevice");
  };
  const rowOf = (pin: DevicePin) => {
    const state = devicePinState(pin, localIsoDate());
    const isLive = state === "current" || state === "upcoming";
    const period = pin.validTo
      ? range(pin.validFrom, pin.validTo)
      : t("devices.pins.since", { date: date(pin.validFrom) });
    return (
      <RowListItem
        key={pin.id}
        itemLabel={pin.pin}
        title={<LtrText>{pin.pin}</LtrText>}
        badges={<StatusBadge tone={tones[state]}>{t(`devices.pins.states.${state}`)}</StatusBadge>}
        meta={factLine(placeOf(pin), period)}
        actions={
          canEdit &&
          isLive && (
            <RowActions
              actions={[
                ...(pin.validTo
                  ? []
                  : [
                      {
                        label: t("devices.pins.end"),
                        icon: <IconCalendarOff size={18} />,
                        onClick: () => end(pin),
                      },
                    ]),
                {
                  label: t("devices.pins.void"),
                  icon: <IconTrash size={18} />,
                  danger: true,
                  onClick: () => voidPin(pin),
                },
              ]}
            />
          )
        }
      />
    );
  };
  return (
    <>
      <ListSection
        title={t("devices.pins.title")}
        hideTitle
        query={pins}
        empty={{ title: t("devices.pins.none"), description: t("devices.pins.noneHint") }}
        action={
          canEdit && (
            <PartButton Icon={IconPlus} onClick={() => setAdding(true)}>
              {t("devices.pins.add")}
            </PartButton>
          )
        }
      >
        {(list) => list.map(rowOf)}
      </ListSection>
      {isAdding && <DevicePinDialog employeeId={employee.id} devices={devices} onClose={() => setAdding(false)} />}
      {ended && <EndDevicePinDialog pin={ended} onClose={() => end(null)} />}
      {voided && <VoidDevicePinDialog pin={voided} onClose={() => voidPin(null)} />}
    </>
  );
}
