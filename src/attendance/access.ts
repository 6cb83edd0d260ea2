import { hasPermission, hasPermissionBeyondSelf } from "../client/session/session-data";
import type { Me } from "../contracts/me";

/** What the user may do in attendance, asked the same way by every page, tab and menu entry. */
export function attendanceAccess(me: Me | null) {
  const team = hasPermissionBeyondSelf(me, "dailyAttendance.read");
  const manages = hasPermission(me, "dailyAttendance.manage");
  return {
    mine: Boolean(me?.user.employeeId) && hasPermission(me, "dailyAttendance.read"),
    team,
    decidesCorrections: team && (manages || hasPermissionBeyondSelf(me, "approval.decide")),
    approvesOvertime: team && hasPermissionBeyondSelf(me, "overtime.approve"),
    manages,
    closesMonth: Boolean(
      me?.permissions.some(
        ({ permission, scopes }) => permission === "dailyAttendance.manage" && scopes.includes("all"),
      ),
    ),
    shifts: hasPermission(me, "shift.manage"),
    stations: hasPermission(me, "attendanceDevice.read"),
    manageStations: hasPermission(me, "attendanceDevice.manage"),
  };
}
export type AttendanceAccess = ReturnType<typeof attendanceAccess>;

export const canOpenTeamAttendance = ({ team, closesMonth }: AttendanceAccess) => team || closesMonth;
export const attendanceLandingPath = ({ team }: AttendanceAccess) => (team ? "/attendance" : "/attendance/month");
export const canOpenAttendanceSettings = ({ shifts, stations }: AttendanceAccess) => shifts || stations;

/** Attendance and leave of others are this user's work, so the menu has an entry for them. */
export const runsAttendance = (me: Me | null) =>
  (["dailyAttendance.manage", "leave.approve.hr", "shift.manage"] as const).some((permission) =>
    hasPermissionBeyondSelf(me, permission),
  );

export const canApproveLeave = (me: Me | null) =>
  hasPermission(me, "leave.approve") || hasPermission(me, "leave.approve.hr");
export const canOpenRoster = (me: Me | null) =>
  hasPermissionBeyondSelf(me, "roster.read") || hasPermissionBeyondSelf(me, "roster.manage");
