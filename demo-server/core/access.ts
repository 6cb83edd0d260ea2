import type { Role, UserRole } from "../../src/contracts/accounts";
import type { PermissionGrant } from "../../src/contracts/me";
import { permissionCatalogue } from "../../src/contracts/permission-catalogue";
import type { Permission, PermissionScope } from "../../src/contracts/permissions";
import { Refusal } from "./refusal";
import type { Session } from "./sessions";
import type { Stored, Table } from "./table";

/** Where an employee stands, which decides whose scope they lie in. */
export type Placed = Stored & {
  branchId: string | null;
  departmentId: string | null;
  managerEmployeeId: string | null;
};

type Grant = Pick<UserRole, "scope" | "scopeRefId" | "payrollVisibility"> & { permission: Permission };

export type User = Stored & {
  employeeId: string | null;
  nameAr: string;
  nameEn: string;
  email: string | null;
  mfaRequired: boolean;
};

type Tables = {
  roles: Table<Role>;
  userRoles: Table<UserRole>;
  employees: Pick<Table<Placed>, "peek">;
  departments: Pick<Table<Stored & { parentId: string | null }>, "peek">;
};

export type Asker = ReturnType<ReturnType<typeof makeAccess>["askerOf"]>;

/** Who may do what, and to whom. */
export function makeAccess({ roles, userRoles, employees, departments }: Tables) {
  const gives = ({ scope, payrollAccess }: UserRole, permission: Permission) =>
    permissionCatalogue[permission].group !== "payroll" || scope === "self" || payrollAccess;

  const grantsOf = (userId: string): Grant[] =>
    userRoles
      .where((row) => row.userId === userId && !row.revokedAt)
      .flatMap((row) => {
        const { scope, scopeRefId, payrollVisibility } = row;
        const given = roles.get(row.roleId).permissions.filter((permission) => gives(row, permission));
        return given.map((permission) => ({ permission, scope, scopeRefId, payrollVisibility }));
      });

  /** Walks up from a row to the one looked for. */
  const liesUnder = <Row>(
    id: string | null,
    wanted: string | null,
    up: (id: string) => Row | undefined,
    next: (row: Row) => string | null,
  ) => {
    for (let at = id, steps = 0; at && steps < 50; steps++) {
      if (at === wanted) return true;
      const row = up(at);
      at = row ? next(row) : null;
    }
    return false;
  };

  function reaches({ scope, scopeRefId }: Pick<Grant, "scope" | "scopeRefId">, own: string | null, employeeId: string) {
    const placed = employees.peek(employeeId);
    if (scope === "all") return true;
    if (scope === "self") return employeeId === own;
    if (!placed) return false;
    if (scope === "branch") return placed.branchId === scopeRefId;
    if (scope === "department")
      return liesUnder(placed.departmentId, scopeRefId, departments.peek, ({ parentId }) => parentId);
    return own !== null && liesUnder(placed.managerEmployeeId, own, employees.peek, (row) => row.managerEmployeeId);
  }

  /** What somebody earns is seen only with all of payroll, names included. */
  const showsPay = ({ permission, scope, payrollVisibility }: Grant) =>
    permission !== "payProfile.read" || scope === "self" || payrollVisibility === "full";

  return {
    /** The signed-in user of a call, with what they may do now. */
    askerOf(user: User, session: Session) {
      const all = grantsOf(user.id);
      const isOwed = user.mfaRequired && !session.mfaVerified;
      const waits = ({ permission, scope }: Grant) =>
        isOwed && scope !== "self" && permissionCatalogue[permission].group !== "core";
      const grants = all.filter((grant) => !waits(grant));
      const { employeeId } = user;

      const has = (permission: Permission) => grants.some((grant) => grant.permission === permission);
      /** With an employee: whether the permission reaches them. */
      const may = (permission: Permission, about: string) =>
        grants.some((grant) => grant.permission === permission && showsPay(grant) && reaches(grant, employeeId, about));
      return {
        user,
        employeeId,
        session,
        has,
        may,
        /** Beyond the user's own records. */
        hasBeyondSelf: (permission: Permission) =>
          grants.some((grant) => grant.permission === permission && grant.scope !== "self"),
        demand: (permission: Permission, about?: string) => {
          if (about === undefined ? !has(permission) : !may(permission, about)) throw new Refusal("FORBIDDEN");
        },
        payrollVisibility: (permission: Permission) =>
          grants.find((grant) => grant.permission === permission && grant.payrollVisibility)?.payrollVisibility ?? null,
        permissions: listed(grants),
        pendingPermissions: listed(all.filter(waits)),
      };
    },
    /** The users who hold a permission over an employee (or over anyone), for work that waits for somebody. */
    holdersOf: (permission: Permission, about: string | null, users: User[]) => {
      const giving = userRoles.where(
        (row) =>
          !row.revokedAt &&
          row.scope !== "self" &&
          roles.get(row.roleId).permissions.includes(permission) &&
          gives(row, permission),
      );
      return users.filter(({ id, employeeId }) =>
        giving.some((row) => row.userId === id && (about === null || reaches(row, employeeId, about))),
      );
    },
  };
}

function listed(grants: Grant[]): PermissionGrant[] {
  const scopes = new Map<Permission, Set<PermissionScope>>();
  for (const { permission, scope } of grants) scopes.set(permission, (scopes.get(permission) ?? new Set()).add(scope));
  return Array.from(scopes, ([permission, held]) => ({ permission, scopes: [...held] }));
}
