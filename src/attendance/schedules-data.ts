/*
 * Reads and changes shifts and work schedules through the API, and defines the cached queries that
 * components share. Answers are parsed with the contract types.
 */
import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages, pageRows } from "../client/api/pages";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { Shift, WorkSchedule } from "../contracts/schedules";
import type { ChangeShift, ChangeWorkSchedule, CreateShift, CreateWorkSchedule } from "../contracts/schedules-bodies";
import { pageOf } from "../contracts/values";
import { attendanceQueryKey } from "./attendance-data";

/** Without the archived ones. */
export const listShifts = () => fetchAllPages(path`/shifts`, Shift);
export const createShift = (body: CreateShift) => api.post(path`/shifts`, Shift, { body });
/**
 * The version goes along as ifMatch, so the server can refuse a change that was based on an
 * outdated copy. Pass the shift as last read.
 */
export const updateShift = ({ id, version }: Shift, body: ChangeShift) =>
  api.patch(path`/shifts/${id}`, Shift, { body, ifMatch: version });
export const archiveShift = ({ id, version }: Shift) =>
  api.post(path`/shifts/${id}/archive`, Shift, { body: {}, ifMatch: version });

/**
 * Asks for a single page and unwraps its rows, whereas listShifts gathers all pages.
 */
export const listWorkSchedules = () => api.get(path`/work-schedules`, pageOf(WorkSchedule)).then(pageRows);
export const createWorkSchedule = (body: CreateWorkSchedule) => api.post(path`/work-schedules`, WorkSchedule, { body });
export const updateWorkSchedule = ({ id, version }: WorkSchedule, body: ChangeWorkSchedule) =>
  api.patch(path`/work-schedules/${id}`, WorkSchedule, { body, ifMatch: version });
export const archiveWorkSchedule = ({ id, version }: WorkSchedule) =>
  api.post(path`/work-schedules/${id}/archive`, WorkSchedule, { body: {}, ifMatch: version });

/**
 * Both keys start with the attendance key, so invalidating that prefix reaches the shifts and the
 * schedules together. Components that use this query share one cached list.
 */
export const shiftsQuery = queryOptions({ queryKey: [...attendanceQueryKey, "shifts"], queryFn: listShifts });
export const workSchedulesQuery = queryOptions({
  queryKey: [...attendanceQueryKey, "work-schedules"],
  queryFn: listWorkSchedules,
});
