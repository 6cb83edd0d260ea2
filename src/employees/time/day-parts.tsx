import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import { useT } from "../../client/prefs/translate";
import type { DailyAttendance } from "../../contracts/attendance-days";

const tones: Record<DailyAttendance["status"], Tone> = {
  present: "success",
  absent: "danger",
  incomplete: "warning",
  leave: "info",
  holiday: "neutral",
  rest: "neutral",
  mission: "info",
  not_scheduled: "neutral",
  flexible_day: "success",
};

export const EmployeeDayStatusBadge = ({ status }: Pick<DailyAttendance, "status">) => (
  <StatusBadge tone={tones[status]}>{useT()(`employees.tabs.attendanceDetails.statuses.${status}`)}</StatusBadge>
);
