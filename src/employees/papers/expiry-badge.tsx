import { StatusBadge } from "../../client/kit/status-badge";
import { localIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { expiryState } from "./expiry";

const tones = { none: "neutral", valid: "success", soon: "warning", expired: "danger" } as const;

type ExpiryBadgeProps = { expiresOn: string | null; warningDays: number };

export function ExpiryBadge({ expiresOn, warningDays }: ExpiryBadgeProps) {
  const t = useT();
  const { number } = useFormat();
  const { state, days } = expiryState(expiresOn, warningDays, localIsoDate());
  return (
    <StatusBadge tone={tones[state]}>{t(`employees.documents.expiry.${state}`, { count: number(days) })}</StatusBadge>
  );
}
