/*
 * Explains how to set up a device so that its punches arrive, by its kind of connection. It reads
 * no query and sends nothing: the serial number comes from the device, the server's host from the
 * company's address.
 */
import { Stack, Text } from "@mantine/core";
import { Dialog } from "../../client/kit/dialogs";
import { FormActions } from "../../client/kit/form";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { AttendanceDevice } from "../../contracts/devices";
import { companyAddress, deviceServerHost } from "./company-address";
import classes from "./devices.module.css";

/** What has to be done at the device, so that its punches arrive. */
export function DeviceSetupDialog({ device, onClose }: { device: AttendanceDevice; onClose: () => void }) {
  const t = useT();
  const nameOf = useLocalizedName();
  // A device with "adms" gets four steps, two of them with a value to enter at the device. For a
  // company at acme.zarnel.example the host shown is adms.zarnel.example. Other connections get
  // one text whose key ends in the connection's name, so a new connection needs a text under that
  // key.
  const { connection, serialNumber } = device;
  return (
    <Dialog title={t("devices.setup.title", { name: nameOf(device) })} onClose={onClose}>
      <Stack>
        {connection === "adms" ? (
          <ol className={classes.steps}>
            <li>{t("devices.setup.adms1")}</li>
            <li>
              {t("devices.setup.adms2")} <code dir="ltr">{deviceServerHost(companyAddress().hostname)}</code>
            </li>
            <li>{t("devices.setup.adms3")}</li>
            <li>
              {t("devices.setup.adms4")} <code dir="ltr">{serialNumber}</code>
            </li>
          </ol>
        ) : (
          <Text size="sm">{t(`devices.setup.${connection}`)}</Text>
        )}
        <Text size="sm" c="dimmed">
          {t("devices.setup.after")}
        </Text>
        <FormActions submitLabel={t("devices.agents.done")} onConfirm={onClose} />
      </Stack>
    </Dialog>
  );
}
