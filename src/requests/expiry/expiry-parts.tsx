import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { useT } from "../../client/prefs/translate";
import type { ExpiryAlert } from "../../contracts/expiry-alerts";

const tones: Record<ExpiryAlert["status"], Tone> = {
  upcoming: "info",
  near: "warning",
  expired: "danger",
  resolved: "success",
};

export const ExpiryStatusBadge = ({ status }: Pick<ExpiryAlert, "status">) => (
  <StatusBadge tone={tones[status]}>{useT()(`expiryAlerts.status.${status}`)}</StatusBadge>
);
