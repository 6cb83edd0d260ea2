import { StatusBadge, type Tone } from "../client/kit/status-badge";
import { useT } from "../client/prefs/translate";
import type { DailyAttendance } from "../contracts/attendance-days";

export const dayStatusTones: Record<DailyAttendance["status"], Tone> = {
  present: "success",
  flexible_day: "success",
  absent: "danger",
  incomplete: "warning",
  leave: "info",
  holiday: "info",
  mission: "info",
  rest: "neutral",
  not_scheduled: "neutral",
};

type DayStatus = Pick<DailyAttendance, "status" | "final" | "lateMinutes">;

export function DayStatusBadge({ day: { status, final, lateMinutes } }: { day: DayStatus }) {
  const t = useT();
  const isPresent = status === "present";
  const isLate = isPresent && lateMinutes > 0;
  return (
    <StatusBadge tone={isLate ? "warning" : dayStatusTones[status]}>
      {t(`attendance.status.${isLate ? "late" : status}`)}
      {isPresent && !final && ` · ${t("attendance.status.ongoing")}`}
    </StatusBadge>
  );
}
