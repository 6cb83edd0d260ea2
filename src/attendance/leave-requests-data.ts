import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../client/api/pages";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import type { ReasonInput } from "../contracts/body";
import { LeaveDaysPreview, LeaveRequest, LeaveRequestContext } from "../contracts/leave-requests";
import type {
  EmployeeLeaveRequestInput,
  LeaveRequestInput,
  LeaveRequestListQuery,
} from "../contracts/leave-requests-bodies";
import { leaveQueryKey } from "./leave-changes-data";

export const listLeaveRequests = (filters: LeaveRequestListQuery) =>
  fetchAllPages(path`/leave-requests`, LeaveRequest, filters);
export const listMyLeaveRequests = () => fetchAllPages(path`/me/leave-requests`, LeaveRequest);
export const getLeaveRequest = (id: string) => api.get(path`/leave-requests/${id}`, LeaveRequest);

/** What an approver reads before deciding; refused to everybody else. */
export const getLeaveRequestContext = (id: string) => api.get(path`/leave-requests/${id}/context`, LeaveRequestContext);

export const previewLeaveRequest = (body: EmployeeLeaveRequestInput) =>
  api.post(path`/leave-requests/preview`, LeaveDaysPreview, { body });

/** Files a request for an employee or, without one, the user's own. */
export const submitLeaveRequest = (employeeId: string | null, body: LeaveRequestInput) =>
  employeeId
    ? api.post(path`/leave-requests`, LeaveRequest, { body: { employeeId, ...body } })
    : api.post(path`/me/leave-requests`, LeaveRequest, { body });

type Versioned = Pick<LeaveRequest, "id" | "version">;

export const actOnLeaveRequest = (
  { id, version }: Versioned,
  action: "approve" | "reject" | "revoke",
  reason: ReasonInput = {},
) => api.post(path`/leave-requests/${id}/${action}`, LeaveRequest, { body: reason, ifMatch: version });

export const actOnMyLeaveRequest = ({ id, version }: Versioned, action: "withdraw" | "cancel") =>
  api.post(path`/me/leave-requests/${id}/${action}`, LeaveRequest, { body: {}, ifMatch: version });

const latestFirst = (requests: LeaveRequest[]) =>
  [...requests].sort((one, other) => other.startDate.localeCompare(one.startDate));

export const myLeaveRequestsQuery = queryOptions({
  queryKey: [...leaveQueryKey, "mine"],
  queryFn: listMyLeaveRequests,
  select: latestFirst,
});

export const employeeLeaveRequestsQuery = (employeeId: string) =>
  queryOptions({
    queryKey: [...leaveQueryKey, "requests", employeeId],
    queryFn: () => listLeaveRequests({ employeeId }),
    select: latestFirst,
  });

export const leaveAwaitingMeQuery = queryOptions({
  queryKey: [...leaveQueryKey, "awaitingMe"],
  queryFn: () => listLeaveRequests({ awaitingMe: "true" }),
});

export const leaveRequestQuery = (id: string) =>
  queryOptions({ queryKey: [...leaveQueryKey, "one", id], queryFn: () => getLeaveRequest(id) });

/** A changed request is looked at anew. */
export const leaveContextQuery = ({ id, version }: Versioned) =>
  queryOptions({ queryKey: [...leaveQueryKey, "context", id, version], queryFn: () => getLeaveRequestContext(id) });

export const leavePreviewQuery = (body: EmployeeLeaveRequestInput) =>
  queryOptions({ queryKey: [...leaveQueryKey, "preview", body], queryFn: () => previewLeaveRequest(body) });
