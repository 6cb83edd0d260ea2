import { useCommand } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { useForm } from "../../client/kit/use-form";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { AttendanceDevice } from "../../contracts/devices";
import { refreshDevices, setDeviceAcceptFrom } from "./devices-data";

/** From which day on a device's punches count. Earlier ones are kept until the day is moved. */
export function AcceptFromDialog({ device, onClose }: { device: AttendanceDevice; onClose: () => void }) {
  const t = useT();
  const { date } = useFormat();
  const nameOf = useLocalizedName();
  const save = useCommand({
    send: ({ day }: { day: string }) => setDeviceAcceptFrom(device, day),
    refresh: refreshDevices,
    onDone: onClose,
  });
  const { values, field, submit } = useForm({ day: device.acceptFrom }, () => ({}), save.error);
  return (
    <FormDialog
      title={t("devices.acceptFrom.title", { name: nameOf(device) })}
      intro={t("devices.acceptFrom.intro", { date: date(device.acceptFrom) })}
      command={save}
      submitLabel={t("devices.acceptFrom.save")}
      disabled={!values.day || values.day === device.acceptFrom}
      onSubmit={submit(save.run)}
      onClose={onClose}
    >
      <DateField
        label={t("devices.acceptFrom.day")}
        description={t("devices.acceptFrom.dayHint")}
        withAsterisk
        {...field("day", "acceptFrom")}
      />
    </FormDialog>
  );
}
