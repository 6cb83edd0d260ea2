import * as v from "valibot";
import { userStatuses } from "./accounts";
import { changeOf, email, pageQuery, phone, rule, trimmed } from "./body";
import { permissionNames, permissionScopes } from "./permissions";
import { payrollVisibilities } from "./shared-lists";
import { id, oneOf, record } from "./values";

const names = { nameAr: trimmed(200), nameEn: trimmed(200) };
const role = { ...names, permissions: v.pipe(v.array(oneOf(permissionNames)), v.maxLength(200, "TOO_BIG")) };

export const CreateRole = record({ ...role, basedOnRoleId: v.optional(id) });
export type CreateRole = v.InferInput<typeof CreateRole>;
export const ChangeRole = changeOf(role);
export type ChangeRole = v.InferInput<typeof ChangeRole>;

export const UserRoleQuery = record({ ...pageQuery, userId: v.optional(id) });
export type UserRoleQuery = v.InferInput<typeof UserRoleQuery>;

export const AssignRole = v.pipe(
  record({ userId: id, roleId: id, scope: oneOf(permissionScopes), scopeRefId: v.optional(id) }),
  rule("scopeRefId", "INVALID_VALUE", ({ scope, scopeRefId }) => {
    const needed = scope === "branch" || scope === "department";
    return needed === (scopeRefId !== undefined);
  }),
);
export type AssignRole = v.InferInput<typeof AssignRole>;

export const GrantPayrollAccess = record({ payrollVisibility: v.optional(oneOf(payrollVisibilities), "totals") });
export type GrantPayrollAccess = v.InferInput<typeof GrantPayrollAccess>;

export const UserQuery = record({
  ...pageQuery,
  q: v.optional(trimmed(100)), // a name, e-mail address or phone number
  status: v.optional(oneOf(userStatuses)),
});
export type UserQuery = v.InferInput<typeof UserQuery>;

export const CreateUser = v.pipe(
  record({ ...names, email: v.optional(email), phone: v.optional(phone), employeeId: v.optional(id) }),
  rule("email", "REQUIRED", (user) => user.email !== undefined || user.phone !== undefined),
);
export type CreateUser = v.InferInput<typeof CreateUser>;
