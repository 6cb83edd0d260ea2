/*
 * Lists operations in the reverse of the order given, each with a title, its time and a status
 * badge, and for refused ones the reason and a button to dismiss them. Many texts are looked up
 * under keys built from the kind or the status, so a new kind or status needs its texts as well.
 */
import { Button, Text } from "@mantine/core";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { factLine, formatTime, useFormat } from "../../client/prefs/format";
import { usePrefs } from "../../client/prefs/prefs";
import { useT } from "../../client/prefs/translate";
import { isRefused, type OpStatus, type OutboxOp } from "../outbox/outbox";
import { opTime, useErrorText } from "./op-texts";

/**
 * Typed by `OpStatus`, so a new status does not compile until it has a tone.
 */
const tones: Record<OpStatus, Tone> = {
  queued: "neutral",
  sending: "neutral",
  paused_auth: "neutral",
  sent: "success",
  rejected: "danger",
  conflict: "warning",
};

/** What was done on this device, and whether it has arrived. */
export function OutboxList({ ops, onDismiss }: { ops: OutboxOp[]; onDismiss: (id: string) => void }) {
  const t = useT();
  const { prefs } = usePrefs();
  const { time } = useFormat();
  // Stands above the early return, because hooks have to run on every render.
  const errorText = useErrorText(ops.some(isRefused));
  // A selfie shows only when it was rejected; otherwise its punch stands for both. `filter` gives
  // a new array, so `reverse` leaves the caller's alone.
  const shown = ops.filter(({ kind, status }) => kind !== "punchSelfie" || status === "rejected").reverse();
  if (shown.length === 0)
    return (
      <Text size="sm" c="dimmed">
        {t("outbox.empty")}
      </Text>
    );
  const titleOf = ({ kind, payload }: OutboxOp) => {
    // A punch is named by its direction, and one with neither "in" nor "out" gets the general
    // word.
    if (kind !== "punch" && kind !== "stationPunch") return t(`outbox.kind.${kind}`);
    return payload?.direction === "in" || payload?.direction === "out"
      ? t(`punch.${payload.direction}`)
      : t("punch.punch");
  };
  return (
    <RowList label={t("outbox.title")}>
      {shown.map((op) => (
        <RowListItem
          key={op.id}
          title={factLine(titleOf(op), formatTime(opTime(op), prefs))}
          badges={
            <StatusBadge tone={tones[op.status]}>
              {t(`outbox.status.${op.status}`)} {op.status === "sent" && time(op.result?.at)}
            </StatusBadge>
          }
          meta={
            isRefused(op) && (
              <Text span size="sm" c="danger">
                {op.status === "conflict" ? t("outbox.conflict") : errorText(op.lastError?.code)}
              </Text>
            )
          }
          actions={
            isRefused(op) && (
              <Button size="compact-sm" variant="default" onClick={() => onDismiss(op.id)}>
                {t("outbox.dismiss")}
              </Button>
            )
          }
        />
      ))}
    </RowList>
  );
}
