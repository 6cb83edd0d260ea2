/*
 * Asks for a reason and archives the device with it. ReasonDialog gets the command itself and
 * starts it through archive.run.
 */
import { useCommand } from "../../client/api/command";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { ReasonInput } from "../../contracts/body";
import type { AttendanceDevice } from "../../contracts/devices";
import { archiveDevice, refreshDevices } from "./devices-data";

export function ArchiveDeviceDialog({ device, onClose }: { device: AttendanceDevice; onClose: () => void }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const archive = useCommand({
    // The device comes from the props, the reason from the dialog. DeviceList leaves out devices
    // with an archivedAt, so the row goes once the refreshed data carries it.
    send: (reason: ReasonInput) => archiveDevice(device, reason),
    refresh: refreshDevices,
    onDone: onClose,
  });
  return (
    <ReasonDialog
      action="devices.attendanceDevice.archived"
      title={t("devices.archive")}
      intro={t("devices.archiveConfirm", { name: nameOf(device) })}
      labels={["devices"]}
      submitLabel={t("devices.archiveYes")}
      danger
      command={archive}
      onSubmit={archive.run}
      onClose={onClose}
    />
  );
}
