import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages, growingQuery } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api, apiRequest } from "../../client/api/request";
import { Role, User, UserRole } from "../../contracts/accounts";
import type { AssignRole, CreateUser, GrantPayrollAccess } from "../../contracts/accounts-bodies";
import { pageOf } from "../../contracts/values";
import { adminKeys } from "../admin-data";

export const listUsers = (search: string, status: User["status"] | "", cursor?: string) =>
  api.get(path`/users`, pageOf(User), { query: { q: search.trim(), status, cursor, limit: 25 } });
export const getUser = (id: string) => api.get(path`/users/${id}`, User);
export const createUser = (body: CreateUser) => api.post(path`/users`, User, { body });
export const setUserEnabled = ({ id, version }: Pick<User, "id" | "version">, action: "enable" | "disable") =>
  api.post(path`/users/${id}/${action}`, User, { body: {}, ifMatch: version });
export const unlockUser = ({ id }: Pick<User, "id">) => api.post(path`/users/${id}/unlock`, User, { body: {} });

export const listRoles = () => fetchAllPages(path`/roles`, Role);

/** With those that were revoked; of everyone when no user is named. */
export const listUserRoles = (userId?: string) => fetchAllPages(path`/user-roles`, UserRole, { userId });
type Given = Pick<UserRole, "id" | "version">;
export const assignRole = (body: AssignRole) => api.post(path`/user-roles`, UserRole, { body });
export const revokeUserRole = ({ id, version }: Given) =>
  api.post(path`/user-roles/${id}/revoke`, UserRole, { body: {}, ifMatch: version });
export const grantPayrollAccess = (
  { id, version }: Given,
  payrollVisibility: NonNullable<GrantPayrollAccess["payrollVisibility"]>,
) => api.post(path`/user-roles/${id}/payroll-access`, UserRole, { body: { payrollVisibility }, ifMatch: version });
export const revokePayrollAccess = ({ id, version }: Given) =>
  apiRequest("DELETE", path`/user-roles/${id}/payroll-access`, { ifMatch: version });

export const usersQuery = (search: string, status: User["status"] | "") =>
  growingQuery([...adminKeys, "users", "list", search.trim(), status], (cursor) => listUsers(search, status, cursor));
export const userQuery = (id: string) =>
  queryOptions({ queryKey: [...adminKeys, "users", "one", id], queryFn: () => getUser(id) });
export const rolesQuery = queryOptions({ queryKey: [...adminKeys, "roles"], queryFn: listRoles });
export const userRolesQuery = (userId?: string) =>
  queryOptions({ queryKey: [...adminKeys, "user-roles", userId ?? "all"], queryFn: () => listUserRoles(userId) });
