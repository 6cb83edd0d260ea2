import type { QueryClient } from "@tanstack/react-query";

// The frame reads this at every start, so this file stays small.

export const leaveQueryKey = ["leave"];

/** After what somebody else asked or decided: the user's leave, the balances on the screen and what waits for them. */
export function refreshDecidedLeave(cache: QueryClient) {
  for (const name of ["mine", "balances", "awaitingMe"])
    void cache.invalidateQueries({ queryKey: [...leaveQueryKey, name] });
}
