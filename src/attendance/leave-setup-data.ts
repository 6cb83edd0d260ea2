import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../client/api/pages";
import { path } from "../client/api/path";
import { api, apiRequest } from "../client/api/request";
import { Holiday, HolidaySuggestionList } from "../contracts/holidays";
import type { ChangeHoliday, CreateHoliday } from "../contracts/holidays-bodies";
import { EmployeeLeaveAvailability } from "../contracts/leave-balances";
import type { SetOpeningBalances } from "../contracts/leave-balances-bodies";
import { LeaveSettings, LeaveType } from "../contracts/leave-types";
import type { ChangeLeaveType, CreateLeaveType } from "../contracts/leave-types-bodies";
import { listOf } from "../contracts/values";
import { leaveQueryKey } from "./leave-changes-data";

export const createLeaveType = (body: CreateLeaveType) => api.post(path`/leave-types`, LeaveType, { body });

export const updateLeaveType = ({ id, version }: LeaveType, body: ChangeLeaveType) =>
  api.patch(path`/leave-types/${id}`, LeaveType, { body, ifMatch: version });

export const archiveLeaveType = ({ id, version }: LeaveType) =>
  api.post(path`/leave-types/${id}/archive`, LeaveType, { body: {}, ifMatch: version });

export const listHolidays = (from: string, to: string) =>
  api.get(path`/holidays`, listOf(Holiday), { query: { from, to } });

export const getHolidaySuggestions = (year: number) =>
  api.get(path`/holidays/suggestions`, HolidaySuggestionList, { query: { year } });

export const createHoliday = (body: CreateHoliday) => api.post(path`/holidays`, Holiday, { body });

export const updateHoliday = ({ id, version }: Holiday, body: ChangeHoliday) =>
  api.patch(path`/holidays/${id}`, Holiday, { body, ifMatch: version });

export const archiveHoliday = ({ id, version }: Holiday) =>
  api.post(path`/holidays/${id}/archive`, Holiday, { body: {}, ifMatch: version });

/** One type's balances of all employees on a day. */
export const listLeaveBalances = (leaveTypeId: string, asOf: string) =>
  fetchAllPages(path`/leave-balances`, EmployeeLeaveAvailability, { leaveTypeId, asOf });

export const setOpeningBalances = (body: SetOpeningBalances) =>
  apiRequest("POST", path`/leave-balances/opening`, { body });

export const getLeaveTracking = () => api.get(path`/leave-settings`, LeaveSettings);

export const setLeaveTrackingStart = (version: number, leaveTrackingStartsOn: string) =>
  api.patch(path`/leave-settings`, LeaveSettings, { body: { leaveTrackingStartsOn }, ifMatch: version });

export const holidaysQuery = (year: number) =>
  queryOptions({
    queryKey: [...leaveQueryKey, "holidays", year],
    queryFn: () => listHolidays(`${year}-01-01`, `${year}-12-31`),
  });

export const holidaySuggestionsQuery = (year: number) =>
  queryOptions({ queryKey: [...leaveQueryKey, "suggestions", year], queryFn: () => getHolidaySuggestions(year) });

export const leaveTrackingQuery = queryOptions({
  queryKey: [...leaveQueryKey, "tracking"],
  queryFn: getLeaveTracking,
});
