import type { QueryClient } from "@tanstack/react-query";

/** Days, corrections, overtime, months, shifts, schedules, policies and stations are read under this key. */
export const attendanceQueryKey = ["attendance"];

/** After every change to one of them: a correction moves the day, the month, and what waits for a decision. */
export const refreshAttendance = (cache: QueryClient) => cache.invalidateQueries({ queryKey: attendanceQueryKey });
