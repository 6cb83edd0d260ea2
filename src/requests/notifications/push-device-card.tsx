import { Alert, Button, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { ErrorAlert } from "../../client/kit/error-alert";
import { Section } from "../../client/kit/page";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PushSubscription } from "../../contracts/notifications";
import {
  createPushSubscription,
  deletePushSubscription,
  pushSubscriptionsQuery,
  refreshNotifications,
  webPushKeyQuery,
} from "../notifications-data";
import {
  keepDeviceId,
  needsHomeScreenApp,
  PushDeniedError,
  readDeviceId,
  subscribeThisDevice,
  unsubscribeThisDevice,
  webPushSupported,
} from "./push-device";

/** Alerts while the client is closed: on this device, and on which others. */
export function PushDeviceCard() {
  const { data: key } = useQuery({ ...webPushKeyQuery, enabled: webPushSupported() });
  return key ? <Devices publicKey={key.publicKey} /> : null;
}

function Devices({ publicKey }: { publicKey: string }) {
  const t = useT();
  const { data: devices } = useQuery(pushSubscriptionsQuery);
  const [ownId, setOwnId] = useState(readDeviceId);
  const own = (id: string | null) => {
    keepDeviceId(id);
    setOwnId(id);
  };
  const turnOn = useCommand({
    send: async () => own((await createPushSubscription(await subscribeThisDevice(publicKey))).id),
    refresh: refreshNotifications,
  });
  const remove = useCommand({
    send: async (id: string) => {
      await deletePushSubscription(id);
      if (id !== ownId) return;
      own(null);
      await unsubscribeThisDevice().catch(() => {}); // without its record nothing is sent to it any more
    },
    refresh: refreshNotifications,
  });
  if (!devices) return null;
  return (
    <Section variant="card" title={t("notifications.push.title")} description={t("notifications.push.intro")}>
      {needsHomeScreenApp() ? (
        <Alert color="info">{t("notifications.push.ios")}</Alert>
      ) : devices.some(({ id }) => id === ownId) ? (
        <Text size="sm">{t("notifications.push.on")}</Text>
      ) : (
        <Button style={{ alignSelf: "flex-start" }} loading={turnOn.pending} onClick={() => turnOn.run()}>
          {t("notifications.push.turnOn")}
        </Button>
      )}
      {turnOn.error instanceof PushDeniedError ? (
        <Alert color="warning">{t("notifications.push.denied")}</Alert>
      ) : (
        turnOn.error && <ErrorAlert error={turnOn.error} />
      )}
      {devices.length > 0 && (
        <RowList label={t("notifications.push.title")}>
          {devices.map((device) => (
            <DeviceRow
              key={device.id}
              device={device}
              isThis={device.id === ownId}
              isLeaving={remove.pending && remove.input === device.id}
              onRemove={() => remove.run(device.id)}
            />
          ))}
        </RowList>
      )}
      {remove.error && <ErrorAlert error={remove.error} />}
    </Section>
  );
}

type DeviceRowProps = { device: PushSubscription; isThis: boolean; isLeaving: boolean; onRemove: () => void };

function DeviceRow({ device: { label, createdAt }, isThis, isLeaving, onRemove }: DeviceRowProps) {
  const t = useT();
  const { date } = useFormat();
  return (
    <RowListItem
      title={isThis ? t("notifications.push.thisDevice") : (label ?? t("notifications.push.device"))}
      meta={t("notifications.push.since", { date: date(createdAt) })}
      actions={
        <Button variant="subtle" color="danger" size="compact-md" loading={isLeaving} onClick={onRemove}>
          {t("notifications.push.remove")}
        </Button>
      }
    />
  );
}
