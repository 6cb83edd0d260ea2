/*
 * Gives a station's screens their common layout: a header with the station's name and its state,
 * and the current step in the middle. It holds no state of its own; the name and the waiting count
 * come from the caller, and the connection from useNetwork.
 */
import { Group, Stack, Title } from "@mantine/core";
import { useNetwork } from "@mantine/hooks";
import type { ReactNode } from "react";
import { StatusBadge } from "../../client/kit/status-badge";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PairedStation } from "./pairing";
import classes from "./station.module.css";

/**
 * waiting is optional because a screen that records no punches has nothing to count; it then falls
 * back to 0, which hides the badge.
 */
type StationFrameProps = { station: PairedStation; waiting?: number; children: ReactNode };

/** Which station this is, whether its punches get through, and what people do there at the height of their eyes. */
export function StationFrame({ station, waiting = 0, children }: StationFrameProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { number } = useFormat();
  // This is the browser's view of the network. It can be true while the server is out of reach,
  // and then only the waiting count shows that punches are held up.
  const { online } = useNetwork();
  return (
    <div className={classes.station}>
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
      <Stack gap="xl" className={classes.middle}>
        {children}
      </Stack>
    </div>
  );
}
