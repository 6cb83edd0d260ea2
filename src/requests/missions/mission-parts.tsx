import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Mission } from "../../contracts/missions";

const tones: Record<Mission["status"], Tone> = {
  pending: "warning",
  approved: "info",
  return_reported: "warning",
  confirmed: "success",
  settled: "success",
  rejected: "danger",
  cancelled: "danger",
};

export const MissionStatusBadge = ({ status }: Pick<Mission, "status">) => (
  <StatusBadge tone={tones[status]}>{useT()(`missions.status.${status}`)}</StatusBadge>
);

/** Where a mission leads, as near as it is known. */
export function useMissionPlace() {
  const t = useT();
  return ({ scope, governorate, country, city }: Mission) => {
    const region = scope === "domestic" ? governorate && t(`missions.governorates.${governorate}`) : country;
    return [region, city].filter(Boolean).join(" · ") || t(`missions.scopes.${scope}`);
  };
}
export const MissionPlace = ({ mission }: { mission: Mission }) => useMissionPlace()(mission);

/** From the first day to the last; the real one, once it is told. */
export function useMissionDates() {
  const { date } = useFormat();
  return ({ fromDate, toDate, actualToDate }: Mission) => `${date(fromDate)} – ${date(actualToDate ?? toDate)}`;
}
export const MissionDates = ({ mission }: { mission: Mission }) => useMissionDates()(mission);
