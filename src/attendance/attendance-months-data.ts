import { queryOptions } from "@tanstack/react-query";
import { pageRows } from "../client/api/pages";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { AttendanceMonth, MonthCloseBlockerSummary } from "../contracts/attendance-months";
import type { CloseAttendanceMonth, ReopenAttendanceMonth } from "../contracts/attendance-months-bodies";
import { pageOf } from "../contracts/values";
import { attendanceQueryKey } from "./attendance-data";

export const listAttendanceMonths = (month: string) =>
  api.get(path`/attendance-months`, pageOf(AttendanceMonth), { query: { month } }).then(pageRows);

export const getMonthReadiness = (legalEntityId: string, month: string) =>
  api.get(path`/attendance-months/readiness`, MonthCloseBlockerSummary, { query: { legalEntityId, month } });

export const closeAttendanceMonth = (body: CloseAttendanceMonth) =>
  api.post(path`/attendance-months/close`, AttendanceMonth, { body });

export const reopenAttendanceMonth = (body: ReopenAttendanceMonth) =>
  api.post(path`/attendance-months/reopen`, AttendanceMonth, { body });

export const attendanceMonthsQuery = (month: string) =>
  queryOptions({
    queryKey: [...attendanceQueryKey, "months", month],
    queryFn: () => listAttendanceMonths(month),
  });

export const monthReadinessQuery = (legalEntityId: string, month: string) =>
  queryOptions({
    queryKey: [...attendanceQueryKey, "readiness", legalEntityId, month],
    queryFn: () => getMonthReadiness(legalEntityId, month),
  });
