/*
 * Holds what the lists and dialogs for devices and agents share: the view of a failed query, the
 * tones of the states, the badge of one device and the strip that counts them. The strip reads its
 * own query, so it needs no props, and shows nothing until that query has data.
 */
import { Alert, Group } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { isApiError } from "../../client/api/errors";
import { ErrorRetry, type FailureProps } from "../../client/kit/query-view";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { AttendanceDevice, DeviceStatusCounts } from "../../contracts/devices";
import { deviceHealthQuery } from "./devices-data";

/** A failed reading. That the company does not have the feature is none. */
export function DevicesErrorAlert({ error, onRetry }: FailureProps) {
  const t = useT();
  // A disabled feature gets a notice without a retry, as trying again would not turn it on.
  if (!isApiError(error, "FEATURE_DISABLED")) return <ErrorRetry error={error} onRetry={onRetry} />;
  return (
    <Alert color="info" title={t("devices.disabledTitle")}>
      {t("devices.disabled")}
    </Alert>
  );
}

/**
 * The Record type makes the compiler ask for a tone when a status is added. The list of agents
 * uses these tones too.
 */
export const contactTones: Record<AttendanceDevice["status"], Tone> = {
  online: "success",
  offline: "danger",
  pending: "neutral",
  file: "neutral",
};

export function DeviceStatusBadge({ device: { status, agentOffline } }: { device: AttendanceDevice }) {
  const t = useT();
  // A device that is offline while its agent is offline too gets a text of its own, which points
  // to the agent. The tone still goes by status, so both cases are "danger".
  const state = status === "offline" && agentOffline ? "agentOffline" : status;
  return <StatusBadge tone={contactTones[status]}>{t(`devices.status.${state}`)}</StatusBadge>;
}

/**
 * The order of the keys is the order of the badges in the strip.
 */
const healthTones: Record<keyof DeviceStatusCounts, Tone> = {
  online: "success",
  offline: "danger",
  pending: "neutral",
  clockSkewed: "warning",
  insecure: "warning",
};

/** How many devices are well, and how many are not. */
export function DeviceHealthStrip() {
  const t = useT();
  const { number } = useFormat();
  const { data } = useQuery(deviceHealthQuery);
  if (!data) return null;
  // Online and offline show even at zero, the others from one upwards. With 3 online, 1 skewed
  // clock and the rest at 0, the strip shows online 3, offline 0 and clockSkewed 1.
  const states = (Object.keys(healthTones) as (keyof DeviceStatusCounts)[]).filter(
    (state) => data[state] > 0 || state === "online" || state === "offline",
  );
  return (
    <Group role="group" aria-label={t("devices.health.label")} gap="xs">
      {states.map((state) => (
        <StatusBadge key={state} tone={healthTones[state]}>
          {t(`devices.health.${state}`, { n: number(data[state]) })}
        </StatusBadge>
      ))}
    </Group>
  );
}
