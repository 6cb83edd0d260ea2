import type { QueryClient } from "@tanstack/react-query";

// The frame reads this at every start, so this file stays small.

/** Days, corrections, overtime, months, shifts, schedules, policies and stations are read under this key. */
export const attendanceQueryKey = ["attendance"];

/** After every change to one of them: a correction moves the day, the month, and what waits for a decision. */
export const refreshAttendance = (cache: QueryClient) => cache.invalidateQueries({ queryKey: attendanceQueryKey });

/** After what somebody else asked or decided: the user's own days, and what waits for them. */
export function refreshDecidedAttendance(cache: QueryClient) {
  for (const name of ["mine", "corrections", "overtime"])
    void cache.invalidateQueries({ queryKey: [...attendanceQueryKey, name] });
}
