import { queryOptions, useQuery } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { addDays, localIsoDate } from "../../client/prefs/days";
import { DailyAttendance } from "../../contracts/attendance-days";
import { AttendanceMonthSummary } from "../../contracts/attendance-months";
import { employeeQueryKey } from "../employees-data";

export const employeeMonthQuery = (employeeId: string, month: string) =>
  queryOptions({
    queryKey: [...employeeQueryKey(employeeId), "attendance", "summary", month],
    queryFn: () =>
      api.get(path`/employees/${employeeId}/attendance/summary`, AttendanceMonthSummary, { query: { month } }),
  });

const newestFirst = (days: DailyAttendance[]) =>
  [...days].sort((one, other) => other.workDate.localeCompare(one.workDate));

/** The last two weeks, today included. */
export function useRecentAttendanceDays(employeeId: string, enabled = true) {
  const to = localIsoDate();
  const from = addDays(to, -13);
  return useQuery({
    queryKey: [...employeeQueryKey(employeeId), "attendance", "days", from],
    queryFn: () => fetchAllPages(path`/attendance/daily`, DailyAttendance, { employeeId, from, to }),
    select: newestFirst,
    enabled,
  });
}
