import { type QueryClient, queryOptions, useQuery } from "@tanstack/react-query";
import { path } from "../client/api/path";
import { api, apiRequest } from "../client/api/request";
import { LeaveBalanceExplanation, LeaveBalances } from "../contracts/leave-balances";
import type { AdjustLeaveBalance } from "../contracts/leave-balances-bodies";
import { LeaveType } from "../contracts/leave-types";
import { listOf } from "../contracts/values";
import { refreshRequests } from "../requests/requests-data";
import { leaveQueryKey } from "./leave-changes-data";

/** Answers to "what if": once the change is made, they are refused. */
const questions = ["preview", "context"];

/** After every leave change: lists and balances at once, what other areas show of it in the background. */
export async function refreshLeave(cache: QueryClient) {
  await cache.invalidateQueries({
    queryKey: leaveQueryKey,
    predicate: ({ queryKey: [, name] }) => !questions.includes(String(name)),
  });
  void refreshRequests(cache);
  void cache.invalidateQueries({ queryKey: ["employee"] });
}

export const listLeaveTypes = () => api.get(path`/leave-types`, listOf(LeaveType));
export const leaveTypesQuery = queryOptions({
  queryKey: [...leaveQueryKey, "types"],
  queryFn: listLeaveTypes,
  staleTime: 60_000,
});
export const useLeaveTypes = () => useQuery(leaveTypesQuery);

/** No employee stands for the user, here and below. */
export const getLeaveBalances = (employeeId: string | null) =>
  api.get(employeeId ? path`/employees/${employeeId}/leave-balances` : path`/me/leave-balances`, LeaveBalances);

export const explainLeaveBalance = (employeeId: string | null, typeId: string) =>
  api.get(
    employeeId
      ? path`/employees/${employeeId}/leave-balances/${typeId}/explain`
      : path`/me/leave-balances/${typeId}/explain`,
    LeaveBalanceExplanation,
  );

export const adjustLeaveBalance = (employeeId: string, typeId: string, body: AdjustLeaveBalance) =>
  apiRequest("POST", path`/employees/${employeeId}/leave-balances/${typeId}/adjust`, { body });

const balancesKey = (employeeId: string | null) => [...leaveQueryKey, "balances", employeeId ?? "me"];

export const leaveBalancesQuery = (employeeId: string | null) =>
  queryOptions({ queryKey: balancesKey(employeeId), queryFn: () => getLeaveBalances(employeeId) });

export const leaveExplanationQuery = (employeeId: string | null, typeId: string) =>
  queryOptions({
    queryKey: [...balancesKey(employeeId), "explain", typeId],
    queryFn: () => explainLeaveBalance(employeeId, typeId),
  });
