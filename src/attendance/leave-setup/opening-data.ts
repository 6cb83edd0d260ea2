/*
 * Provides the queries and pure helpers for entering opening balances. Saved and typed balances
 * are both maps from a cellOf key to text, which lets changesIn compare them cell by cell. A zero
 * balance has no entry in the saved map.
 */
import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { employeesQueryKey } from "../../client/kit/employee-search-data";
import { addDays } from "../../client/prefs/days";
import { Employee } from "../../contracts/employees";
import { trimTrailingZeros } from "../../employees/amounts";
import { leaveQueryKey } from "../leave-changes-data";
import { listLeaveBalances } from "../leave-setup-data";

export const activeEmployeesQuery = queryOptions({
  queryKey: [...employeesQueryKey, "all-active"],
  queryFn: () => fetchAllPages(path`/employees`, Employee, { status: "active" }),
});

/** Names a balance in the grid. */
export const cellOf = (employeeId: string, typeId: string) => `${employeeId}:${typeId}`;

/** The balances on the day before tracking starts, without those that are zero. */
export const openingBalancesQuery = (startsOn: string | null, typeIds: string[]) =>
  queryOptions({
    queryKey: [...leaveQueryKey, "opening", startsOn, typeIds],
    enabled: startsOn !== null && typeIds.length > 0,
    // Asks for all types at once, and a failure for one of them fails the whole query. The cast
    // below relies on enabled, which holds the query back while there is no start.
    queryFn: async () => {
      const dayBefore = addDays(startsOn as string, -1);
      const lists = await Promise.all(typeIds.map((typeId) => listLeaveBalances(typeId, dayBefore)));
      // Balances are text, so they are compared as numbers: 0 and 0.00 are both dropped.
      const rows = lists.flat().filter(({ balance }) => Number(balance) !== 0);
      return new Map(
        rows.map((row) => [cellOf(row.employeeId, row.leaveTypeId), trimTrailingZeros(row.balance)] as const),
      );
    },
  });

/** What was typed and differs from what is saved. An emptied cell changes nothing. */
export const changesIn = (typed: Map<string, string>, saved: Map<string, string>) =>
  Array.from(typed, ([cell, text]) => [cell, text.trim()] as const).filter(
    ([cell, text]) => text !== "" && text !== (saved.get(cell) ?? ""),
  );

/**
 * Unlike the days of a leave type, a balance may be zero or negative: -3 and 12.5 pass, .5 does
 * not.
 */
export const isDayCount = (text: string) => /^-?\d{1,6}(\.\d{1,4})?$/.test(text.trim());
