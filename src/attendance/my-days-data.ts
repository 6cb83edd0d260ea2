import { queryOptions } from "@tanstack/react-query";
import { pageRows } from "../client/api/pages";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { monthOf, monthRange, todayIsoDate } from "../client/prefs/days";
import { DailyAttendance } from "../contracts/attendance-days";
import { pageOf } from "../contracts/values";
import { attendanceQueryKey } from "./attendance-data";

export const myAttendanceKey = [...attendanceQueryKey, "mine"];

export const listMyAttendance = (from: string, to: string) =>
  api.get(path`/me/attendance`, pageOf(DailyAttendance), { query: { from, to } }).then(pageRows);

const newestFirst = (days: DailyAttendance[]) =>
  [...days].sort((one, other) => other.workDate.localeCompare(one.workDate));

/** A month's days up to today. */
export const myDaysQuery = (month: string) => {
  const { from, to } = monthRange(month);
  const today = todayIsoDate();
  return queryOptions({
    queryKey: [...myAttendanceKey, month],
    queryFn: () => listMyAttendance(from, to < today ? to : today),
    enabled: month <= monthOf(today),
    select: newestFirst,
  });
};

/** The last day, before today, on which somebody came and did not punch out. */
export const missingOutDay = (days: DailyAttendance[], today: string) =>
  newestFirst(days).find(({ workDate, firstIn, lastOut }) => workDate < today && firstIn && !lastOut) ?? null;
