/*
 * Reads and changes payroll entries through the API and keeps the cached lists in step with the
 * changes. Lists are cached by employee and month under one common prefix, so a change can mark
 * them all stale without knowing which are loaded. Voiding and splitting also send the version of
 * the entry they act on.
 */
import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import { PayrollEntry, PayrollEntryReplaceResult } from "../../contracts/payroll-entries";
import type {
  CreatePayrollEntry,
  PayrollEntryListQuery,
  SplitPayrollEntry,
} from "../../contracts/payroll-entries-bodies";
import { payrollQueryKey } from "../payroll-data";
import { refreshRuns } from "../runs/runs-data";

type Entry = Pick<PayrollEntry, "id" | "version">;

export const listPayrollEntries = (filters: PayrollEntryListQuery = {}) =>
  fetchAllPages(path`/payroll-entries`, PayrollEntry, filters);
export const createPayrollEntry = (body: CreatePayrollEntry) =>
  api.post(path`/payroll-entries`, PayrollEntry, { body });
/**
 * Takes the entry as it was loaded, not a bare id, because its version goes along as the `ifMatch`
 * condition.
 */
export const voidPayrollEntry = ({ id, version }: Entry, reason: ReasonInput) =>
  api.post(path`/payroll-entries/${id}/void`, PayrollEntry, { body: reason, ifMatch: version });
export const splitPayrollEntry = ({ id, version }: Entry, months: SplitPayrollEntry["months"], reason: ReasonInput) =>
  api.post(path`/payroll-entries/${id}/split`, PayrollEntryReplaceResult, {
    body: { months, ...reason },
    ifMatch: version,
  });

const entriesKey = [...payrollQueryKey, "entries"];
export const payrollEntriesQuery = (employeeId: string, month: string) =>
  queryOptions({
    queryKey: [...entriesKey, employeeId, month],
    queryFn: () => listPayrollEntries({ employeeId, month }),
  });

/** After an entry is added, voided or split: the run of its month may say that its inputs have changed. */
export async function refreshEntries(cache: QueryClient) {
  // Started but not awaited: whoever awaits this function waits for the entries alone.
  void refreshRuns(cache);
  await cache.invalidateQueries({ queryKey: entriesKey });
}
