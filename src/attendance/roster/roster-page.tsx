/*
 * Chooses which roster a user gets from the permissions in their session, and shows a note in the
 * same frame when neither roster fits.
 */
import { useT } from "../../client/prefs/translate";
import { hasPermission, hasPermissionBeyondSelf, useMe } from "../../client/session/session-data";
import { canOpenRoster } from "../access";
import { AttendanceHubFrame, AttendanceHubNote } from "../attendance-hub";
import { DepartmentRoster } from "./department-roster";
import { TeamRoster } from "./team-roster";

/** Planners see their departments, everybody else their own team. */
export function RosterPage() {
  const t = useT();
  const me = useMe();
  // Nothing is drawn until the session is known, so no refusal flashes up first.
  if (!me) return null;
  const reads = hasPermission(me, "roster.read");
  if (reads && canOpenRoster(me))
    return <DepartmentRoster me={me} canEdit={hasPermissionBeyondSelf(me, "roster.manage")} />;
  // The order matters: a planner who is also an employee gets the departments. Without an employee
  // record there is no team to show, and the note says so instead of denying access.
  if (reads && me.user.employeeId) return <TeamRoster me={me} />;
  return (
    <AttendanceHubFrame description={t("roster.introManager")}>
      <AttendanceHubNote text={t(reads ? "attendance.mine.noEmployee" : "attendance.noAccess")} />
    </AttendanceHubFrame>
  );
}
