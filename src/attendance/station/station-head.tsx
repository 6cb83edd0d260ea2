/*
 * Draws the header of a station by itself, without a layout around it: the localized name, an
 * offline badge and the number of punches still to be sent. The two badges are independent, so
 * both can show at once.
 */
import { Group, Title } from "@mantine/core";
import { useNetwork } from "@mantine/hooks";
import { StatusBadge } from "../../client/kit/status-badge";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PairedStation } from "./pairing";

/** Which station this is, and whether its punches get through. */
export function StationHead({ station, waiting = 0 }: { station: PairedStation; waiting?: number }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { number } = useFormat();
  // Follows the browser's online and offline events, so the badge changes without any action of
  // the parent.
  const { online } = useNetwork();
  return (
    <Group justify="space-between" component="header">
      <Title order={1} size="h2">
        {nameOf(station)}
      </Title>
      <Group gap="xs">
        {!online && (
          <StatusBadge size="md" tone="warning">
            {t("kiosk.offline")}
          </StatusBadge>
        )}
        {waiting > 0 && (
          <StatusBadge size="md" tone="neutral">
            {t("kiosk.waiting", { n: number(waiting) })}
          </StatusBadge>
        )}
      </Group>
    </Group>
  );
}
