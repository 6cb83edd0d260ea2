import * as v from "valibot";
import { isPermission, permissionScopes } from "./permissions";
import { payrollVisibilities } from "./shared-lists";
import {
  bothNames,
  code,
  id,
  instant,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

export const Role = record({
  ...stored,
  key: nullableText, // the template's, for a built-in role
  ...bothNames,
  basedOnRoleId: nullableId,
  archivedAt: nullableInstant,
  permissions: v.pipe(
    v.array(v.string()),
    v.transform((names) => names.filter(isPermission)),
  ),
});
export type Role = v.InferOutput<typeof Role>;

/** A role that a user holds, or held until it was revoked. */
export const UserRole = record({
  ...stored,
  userId: id,
  roleId: id,
  scope: code(permissionScopes),
  scopeRefId: nullableId, // the branch or department
  payrollAccess: v.boolean(), // without it the role's payroll permissions do nothing
  payrollVisibility: v.nullable(code(payrollVisibilities)),
  payrollAccessGrantedBy: nullableId,
  payrollAccessGrantedAt: nullableInstant,
  createdBy: nullableId,
  revokedBy: nullableId,
  revokedAt: nullableInstant,
});
export type UserRole = v.InferOutput<typeof UserRole>;

export const userStatuses = ["active", "disabled"] as const;

export const User = record({
  id,
  version: whole,
  employeeId: nullableId,
  ...bothNames,
  email: nullableText,
  phone: nullableText,
  status: code(userStatuses),
  locked: v.boolean(), // for a while, after too many failed sign-ins
  createdAt: instant,
});
export type User = v.InferOutput<typeof User>;
