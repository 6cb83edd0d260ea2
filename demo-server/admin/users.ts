import { Role, User, UserRole } from "../../src/contracts/accounts";
import {
  AssignRole,
  CreateUser,
  GrantPayrollAccess,
  UserQuery,
  UserRoleQuery,
} from "../../src/contracts/accounts-bodies";
import { AuditEntry } from "../../src/contracts/audit-log";
import { AuditLogQuery } from "../../src/contracts/audit-log-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Account } from "../core/accounts";
import { PageQuery, takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";

/** Who signs in, and what they may do. */
export function userRoutes(route: Route, company: Company) {
  const { audit, branches, clock, departments, employees, notify, openAccount, roles, sessions, userRoles, users } =
    company;
  // The maker's people come by a grant and have no account of the company's.
  const own = () => users.where(({ email, phone, employeeId }) => email || phone || employeeId);

  route("GET /users", {
    needs: "user.read",
    query: UserQuery,
    answer: pageOf(User),
    handle: ({ query: { q = "", status, ...page } }) => {
      const wanted = q.toLowerCase();
      const isFound = ({ nameAr, nameEn, email, phone }: Account) =>
        [nameAr, nameEn, email, phone].some((text) => text?.toLowerCase().includes(wanted));
      return takePage(
        own().filter((user) => (!status || user.status === status) && isFound(user)),
        page,
      );
    },
  });
  route("GET /users/:id", { needs: "user.read", answer: User, handle: ({ params }) => users.get(params.id) });

  route("POST /users", {
    needs: "user.create",
    body: CreateUser,
    answer: User,
    handle: ({ asker, body: { email = null, phone = null, employeeId = null, ...names } }) => {
      const isTaken = (field: "email" | "phone" | "employeeId", value: string | null) =>
        value !== null && users.find((one) => one[field]?.toLowerCase() === value.toLowerCase());
      if (isTaken("email", email) || isTaken("phone", phone) || isTaken("employeeId", employeeId))
        throw new Refusal("CONFLICT");
      if (employeeId && employees.get(employeeId).status === "archived") throw new Refusal("EMPLOYEE_ARCHIVED");
      const user = audit("auth.user.created", {
        by: asker,
        change: () => openAccount({ ...names, email, phone, employeeId }),
      });
      if (employeeId) employees.set(employeeId, { userId: user.id });
      notify([user.id], "account.ready", {});
      return user;
    },
  });

  const change = (
    verb: "enable" | "disable" | "unlock",
    action: "auth.user.enabled" | "auth.user.disabled" | "auth.user.unlocked",
    changes: Partial<Account>,
  ) =>
    route(`POST /users/:id/${verb}`, {
      needs: verb === "unlock" ? "user.update" : "user.disable",
      answer: User,
      handle: ({ asker, params, ifMatch }) => {
        if (verb !== "unlock" && params.id === asker.user.id) throw new Refusal("FORBIDDEN");
        const before = verb === "unlock" ? users.get(params.id) : users.expect(params.id, ifMatch);
        if (verb === "disable")
          for (const [token, { userId }] of sessions) if (userId === before.id) sessions.delete(token);
        return audit(action, { by: asker, before, change: () => users.set(before.id, changes) });
      },
    });
  change("enable", "auth.user.enabled", { status: "active" });
  change("disable", "auth.user.disabled", { status: "disabled" });
  change("unlock", "auth.user.unlocked", { locked: false, lockedUntil: null, failedSignIns: 0 });

  route("GET /roles", {
    needs: "role.read",
    query: PageQuery,
    answer: pageOf(Role),
    // Those that the maker's staff are lent are none of the company's.
    handle: ({ query }) =>
      takePage(
        roles.where(({ key }) => !key?.startsWith("zarnel_")),
        query,
      ),
  });
  route("GET /user-roles", {
    needs: "role.read",
    query: UserRoleQuery,
    answer: pageOf(UserRole),
    handle: ({ query: { userId, ...page } }) => {
      const known = new Set(own().map(({ id }) => id));
      return takePage(
        userRoles.where((row) => (userId ? row.userId === userId : known.has(row.userId))),
        page,
      );
    },
  });

  route("POST /user-roles", {
    needs: "userRole.assign",
    body: AssignRole,
    answer: UserRole,
    handle: ({ asker, body: { scopeRefId = null, ...body } }) => {
      if (roles.get(body.roleId).archivedAt) throw new Refusal("ROLE_ARCHIVED");
      const places = body.scope === "branch" ? branches : departments;
      if (scopeRefId && !places.peek(scopeRefId)) throw wrongField("scopeRefId", "INVALID_VALUE");
      const gate = {
        payrollAccess: false,
        payrollVisibility: null,
        payrollAccessGrantedBy: null,
        payrollAccessGrantedAt: null,
      };
      return audit("access.role.assigned", {
        by: asker,
        entityType: "userRole",
        change: () =>
          userRoles.add({
            ...body,
            ...gate,
            userId: users.get(body.userId).id,
            scopeRefId,
            createdBy: asker.user.id,
            revokedBy: null,
            revokedAt: null,
          }),
      });
    },
  });

  const assignment = (id: string, version: number) => {
    const row = userRoles.expect(id, version);
    if (row.revokedAt) throw new Refusal("CONFLICT");
    return row;
  };
  route("POST /user-roles/:id/revoke", {
    needs: "userRole.assign",
    answer: UserRole,
    handle: ({ asker, params, ifMatch }) => {
      const before = assignment(params.id, ifMatch);
      const revoked = { revokedBy: asker.user.id, revokedAt: clock.now() };
      const change = () => userRoles.set(before.id, revoked);
      return audit("access.role.unassigned", { by: asker, entityType: "userRole", before, change });
    },
  });

  // Nobody opens the gate to other people's pay for themself.
  route("POST /user-roles/:id/payroll-access", {
    needs: "payrollAccess.grant",
    body: GrantPayrollAccess,
    answer: UserRole,
    handle: ({ asker, params, ifMatch, body }) => {
      const before = assignment(params.id, ifMatch);
      if (before.userId === asker.user.id) throw new Refusal("FORBIDDEN");
      const granted = { payrollAccessGrantedBy: asker.user.id, payrollAccessGrantedAt: clock.now() };
      const change = () => userRoles.set(before.id, { payrollAccess: true, ...body, ...granted });
      return audit("access.payrollAccess.granted", { by: asker, entityType: "userRole", before, change });
    },
  });
  route("DELETE /user-roles/:id/payroll-access", {
    needs: "payrollAccess.grant",
    handle: ({ asker, params, ifMatch }) => {
      const before = assignment(params.id, ifMatch);
      if (before.userId === asker.user.id) throw new Refusal("FORBIDDEN");
      const change = () => userRoles.set(before.id, { payrollAccess: false, payrollVisibility: null });
      audit("access.payrollAccess.revoked", { by: asker, entityType: "userRole", before, change });
    },
  });

  route("GET /audit-log", {
    needs: "auditLog.read",
    query: AuditLogQuery,
    answer: pageOf(AuditEntry),
    handle: ({ query: { createdAtFrom = "", createdAtTo = "9", limit, cursor, ...fields } }) => {
      const wanted = Object.entries(fields).filter(([, value]) => value !== undefined);
      const found = company.auditLog.where(
        (entry) =>
          entry.createdAt >= createdAtFrom &&
          entry.createdAt <= createdAtTo &&
          wanted.every(([name, value]) => entry[name as "entityType"] === value),
      );
      return takePage(
        found.sort((one, other) => other.createdAt.localeCompare(one.createdAt)),
        { limit, cursor },
      );
    },
  });
}
