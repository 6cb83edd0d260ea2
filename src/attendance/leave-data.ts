import { queryOptions, useQuery } from "@tanstack/react-query";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { LeaveBalances } from "../contracts/leave-balances";
import { LeaveType } from "../contracts/leave-types";
import { listOf } from "../contracts/values";

export const leaveQueryKey = ["leave"];

/** No employee stands for the user. */
export const getLeaveBalances = (employeeId: string | null) =>
  api.get(employeeId ? path`/employees/${employeeId}/leave-balances` : path`/me/leave-balances`, LeaveBalances);

export const leaveBalancesQuery = (employeeId: string | null) =>
  queryOptions({
    queryKey: [...leaveQueryKey, "balances", employeeId ?? "me"],
    queryFn: () => getLeaveBalances(employeeId),
  });

export const listLeaveTypes = () => api.get(path`/leave-types`, listOf(LeaveType));
export const leaveTypesQuery = queryOptions({
  queryKey: [...leaveQueryKey, "types"],
  queryFn: listLeaveTypes,
  staleTime: 60_000,
});
export const useLeaveTypes = () => useQuery(leaveTypesQuery);
