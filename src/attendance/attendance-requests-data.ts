import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../client/api/pages";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { AttendanceCorrection } from "../contracts/attendance-corrections";
import type { AttendanceDecision } from "../contracts/attendance-decision-bodies";
import { Overtime } from "../contracts/overtime";
import type { DecideOvertime } from "../contracts/overtime-bodies";
import { attendanceQueryKey } from "./attendance-data";

export type CorrectionStatus = AttendanceCorrection["status"];

export const listCorrections = (status: CorrectionStatus) =>
  fetchAllPages(path`/attendance-corrections`, AttendanceCorrection, { status });

export const decideCorrection = ({ id, version }: AttendanceCorrection, body: AttendanceDecision) =>
  api.post(path`/attendance-corrections/${id}/decide`, AttendanceCorrection, { body, ifMatch: version });

export const listOvertime = (status: Overtime["status"]) => fetchAllPages(path`/overtime`, Overtime, { status });

export const decideOvertime = ({ id, version }: Overtime, body: DecideOvertime) =>
  api.post(path`/overtime/${id}/decide`, Overtime, { body, ifMatch: version });

export const correctionsQuery = (status: CorrectionStatus) =>
  queryOptions({
    queryKey: [...attendanceQueryKey, "corrections", status],
    queryFn: () => listCorrections(status),
  });

export const overtimeQuery = (status: Overtime["status"]) =>
  queryOptions({ queryKey: [...attendanceQueryKey, "overtime", status], queryFn: () => listOvertime(status) });
