import { hasPermission } from "../../client/session/session-data";
import type { Employee } from "../../contracts/employees";
import type { Me, PermissionGrant } from "../../contracts/me";
import type { Permission } from "../../contracts/permissions";
import type { Session } from "../../contracts/session";

/** Whether a part of the file is shown; a locked one waits for the second step of signing in. */
export type Sight = boolean | "locked";

/** What the user may do in one employee's file. */
export function fileAccess(me: Me, session: Session, { id, status }: Pick<Employee, "id" | "status">) {
  const isOwn = me.user.employeeId === id;
  // What one may do with one's own records says nothing about a colleague's file.
  const reaches = (grants: PermissionGrant[], wanted: Permission[]) =>
    grants.some(
      ({ permission, scopes }) =>
        wanted.includes(permission) && (isOwn || scopes.some((scope: string) => scope !== "self")),
    );
  const isUnverified = !session.mfaVerified && session.mfaMethods.length > 0;
  const reads = (...permissions: Permission[]) => reaches(me.permissions, permissions);
  return {
    me,
    /** One of these permissions reaches this file. */
    reads,
    /** The same for what the second step of signing in protects. */
    sees: (permission: Permission): Sight =>
      reads(permission) || (me.mfaRequired && isUnverified && reaches(me.pendingPermissions, [permission]) && "locked"),
    isUnverified,
    /** The file of somebody who has left is only read. */
    mayChange: (permission: Permission) => status === "active" && hasPermission(me, permission),
  };
}
export type FileAccess = ReturnType<typeof fileAccess>;
