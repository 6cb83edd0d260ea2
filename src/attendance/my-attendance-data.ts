import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../client/api/pages";
import { path } from "../client/api/path";
import { randomUuid } from "../client/api/random-uuid";
import { api } from "../client/api/request";
import { AttendanceCorrection } from "../contracts/attendance-corrections";
import type { FileCorrection, RequestCorrection } from "../contracts/attendance-corrections-bodies";
import { AttendanceMonthSummary } from "../contracts/attendance-months";
import { Punch } from "../contracts/punches";
import { attendanceQueryKey } from "./attendance-data";
import { myAttendanceKey } from "./my-days-data";

export const getMyAttendanceSummary = (month: string) =>
  api.get(path`/me/attendance/summary`, AttendanceMonthSummary, { query: { month } });

export const listMyCorrections = () => fetchAllPages(path`/me/attendance-corrections`, AttendanceCorrection);

export const createMyCorrection = (body: RequestCorrection) =>
  api.post(path`/me/attendance-corrections`, AttendanceCorrection, { body: { id: randomUuid(), ...body } });

export const cancelMyCorrection = ({ id, version }: AttendanceCorrection) =>
  api.post(path`/me/attendance-corrections/${id}/cancel`, AttendanceCorrection, { body: {}, ifMatch: version });

/** HR's correction of somebody else's day, approved at once. */
export const createCorrectionForEmployee = (body: FileCorrection) =>
  api.post(path`/attendance-corrections`, AttendanceCorrection, { body });

export const listPunches = (employeeId: string, from: string, to: string) =>
  fetchAllPages(path`/punches`, Punch, { employeeId, from, to });

export const myMonthQuery = (month: string) =>
  queryOptions({ queryKey: [...myAttendanceKey, "summary", month], queryFn: () => getMyAttendanceSummary(month) });

export const myCorrectionsQuery = queryOptions({
  queryKey: [...myAttendanceKey, "corrections"],
  queryFn: listMyCorrections,
});

export const punchesQuery = (employeeId: string, day: string) =>
  queryOptions({
    queryKey: [...attendanceQueryKey, "punches", employeeId, day],
    queryFn: () => listPunches(employeeId, day, day),
  });
