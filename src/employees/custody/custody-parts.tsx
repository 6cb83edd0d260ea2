import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { useT } from "../../client/prefs/translate";
import type { CustodyAssignment } from "../../contracts/custody";
import { custodyConditions } from "../../contracts/shared-lists";

const tones: Record<CustodyAssignment["status"], Tone> = {
  pending_ack: "warning",
  held: "info",
  returned: "neutral",
  transferred: "neutral",
  lost: "danger",
  settled: "neutral",
};

export function CustodyLineStatusBadge({ line: { status, settlement } }: { line: CustodyAssignment }) {
  const t = useT();
  const isSettled = status === "settled" && settlement;
  return (
    <StatusBadge tone={tones[status]}>
      {t(isSettled ? `custody.settlements.${settlement}` : `custody.statuses.${status}`)}
    </StatusBadge>
  );
}

/** The conditions an item can be in, for a select. */
export function useCustodyConditionOptions() {
  const t = useT();
  return custodyConditions.map((value) => ({ value, label: t(`custody.conditions.${value}`) }));
}
