/*
 * Shows a station's pairing code in large type, read left to right even on a right-to-left page,
 * with the path to open and the time the code runs out. It holds no state: the pairing comes from
 * the caller, and the button only calls onDone, so taking the box away is the caller's part.
 */
import { Alert, Stack, Text } from "@mantine/core";
import { FormActions } from "../../client/kit/form";
import { isolateLtr, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { StationPairing } from "../../contracts/stations";

type PairingCodeBoxProps = { pairing: StationPairing; onDone: () => void };

/** What has to be typed on the tablet, once. */
export function PairingCodeBox({ pairing: { pairingCode, pairingExpiresAt }, onDone }: PairingCodeBoxProps) {
  const t = useT();
  const { time } = useFormat();
  return (
    <Stack>
      <Alert color="info" title={t("attendance.stations.codeTitle")}>
        <Text component="bdi" dir="ltr" display="block" ff="monospace" fz={32} fw={600} lts={6} my="xs">
          {pairingCode}
        </Text>
        {t("attendance.stations.codeHint", { path: isolateLtr("/station"), time: time(pairingExpiresAt) })}
      </Alert>
      <FormActions submitLabel={t("attendance.done")} onConfirm={onDone} />
    </Stack>
  );
}
