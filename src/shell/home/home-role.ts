import { hasPermissionBeyondSelf } from "../../client/session/session-data";
import type { Me } from "../../contracts/me";
import type { Permission } from "../../contracts/permissions";

export type HomeRole = "hr" | "finance" | "executive" | "admin" | "manager" | "other";

const marks: [HomeRole, Permission[]][] = [
  ["hr", ["employee.create", "employee.update"]],
  ["finance", ["payrollRun.approve.finance", "payrollRun.lock", "payrollRun.markPaid"]],
  ["executive", ["report.read.executive", "payrollRun.approve.executive"]],
  ["admin", ["userRole.assign", "role.manage", "setting.update"]],
];

/** Whose dashboard the user sees; what still waits for the second factor does not count. */
export function homeRoleOf(me: Me): HomeRole {
  const [role] = marks.find(([, names]) => names.some((name) => hasPermissionBeyondSelf(me, name))) ?? [];
  const leadsTeam = me.permissions.some(
    ({ permission, scopes }) => permission === "employee.read" && scopes.includes("team"),
  );
  return role ?? (leadsTeam ? "manager" : "other");
}
