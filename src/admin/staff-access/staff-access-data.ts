/*
 * Calls the internal-access endpoints and wraps the five reads as query options for the query
 * cache. Requests, grants and roles are gathered over all pages, while sessions and members come
 * in one answer. The writes post straight to the server and leave the cache alone, so their
 * callers follow them with the refresh at the end, which reaches every read through the shared
 * start of the query keys.
 */
import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import {
  InternalAccessGrant,
  InternalAccessMembers,
  InternalAccessRequest,
  InternalSessions,
  RoleOption,
} from "../../contracts/staff-access";
import type { GrantInternalAccess } from "../../contracts/staff-access-bodies";

export const listPendingAccessRequests = () =>
  fetchAllPages(path`/internal-access-requests`, InternalAccessRequest, { status: "pending" });
export const listAccessGrants = () => fetchAllPages(path`/internal-access-grants`, InternalAccessGrant);
export const listGrantRoles = () => fetchAllPages(path`/internal-access-grants/roles`, RoleOption);
export const listInternalSessions = () => api.get(path`/internal-access-sessions`, InternalSessions);
export const listInternalMembers = () => api.get(path`/internal-access-members`, InternalAccessMembers);

export const createAccessGrant = (body: GrantInternalAccess) =>
  api.post(path`/internal-access-grants`, InternalAccessGrant, { body });
/**
 * An empty note is left out: `""` posts `{}`, while `"no"` posts `{ note: "no" }`.
 */
export const rejectAccessRequest = (id: string, note: string) =>
  api.post(path`/internal-access-requests/${id}/reject`, InternalAccessRequest, { body: note ? { note } : {} });
/**
 * The version must come from the grant as it was read, since it goes along as `ifMatch` beside an
 * empty body.
 */
export const revokeAccessGrant = ({ id, version }: Pick<InternalAccessGrant, "id" | "version">) =>
  api.post(path`/internal-access-grants/${id}/revoke`, InternalAccessGrant, { body: {}, ifMatch: version });

const internalAccessKey = ["internal-access"];
const query = <Data>(name: string, queryFn: () => Promise<Data>) =>
  queryOptions({ queryKey: [...internalAccessKey, name], queryFn });
export const accessRequestsQuery = query("requests", listPendingAccessRequests);
export const accessGrantsQuery = query("grants", listAccessGrants);
export const grantRolesQuery = query("roles", listGrantRoles);
export const internalSessionsQuery = query("sessions", listInternalSessions);
export const internalMembersQuery = query("members", listInternalMembers);

/**
 * Keys match by their beginning, so `["internal-access"]` also hits `["internal-access",
 * "grants"]`.
 */
export const refreshInternalAccess = (cache: QueryClient) => cache.invalidateQueries({ queryKey: internalAccessKey });
