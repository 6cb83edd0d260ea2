import type { QueryClient } from "@tanstack/react-query";

// The frame reads this at every start, so this file stays small.

export const leaveQueryKey = ["leave"];

/** After a decision of somebody else: the user's leave and the balances on the screen. */
export function refreshDecidedLeave(cache: QueryClient) {
  for (const name of ["mine", "balances"]) void cache.invalidateQueries({ queryKey: [...leaveQueryKey, name] });
}
