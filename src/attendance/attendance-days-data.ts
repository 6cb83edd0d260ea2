import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../client/api/pages";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { DailyAttendance } from "../contracts/attendance-days";
import type { AttendanceExceptionListQuery } from "../contracts/attendance-days-bodies";
import { TeamTodayBoard } from "../contracts/team-today";
import { attendanceQueryKey } from "./attendance-data";

export const getTeamToday = () => api.get(path`/attendance/team-today`, TeamTodayBoard);

export const listDailyAttendance = (date: string) => fetchAllPages(path`/attendance/daily`, DailyAttendance, { date });

type ExceptionFilters = Pick<AttendanceExceptionListQuery, "from" | "to" | "kind">;
export const listAttendanceExceptions = (filters: ExceptionFilters) =>
  fetchAllPages(path`/attendance/exceptions`, DailyAttendance, filters);

export const teamTodayKey = [...attendanceQueryKey, "team-today"];
export const teamTodayQuery = queryOptions({ queryKey: teamTodayKey, queryFn: getTeamToday });

export const dailyAttendanceQuery = (date: string) =>
  queryOptions({ queryKey: [...teamTodayKey, "daily", date], queryFn: () => listDailyAttendance(date) });

export const exceptionsQuery = (filters: ExceptionFilters) =>
  queryOptions({
    queryKey: [...attendanceQueryKey, "exceptions", filters.from, filters.to, filters.kind],
    queryFn: () => listAttendanceExceptions(filters),
  });
