/*
 * Holds the requests about payroll runs, the cached queries built on them and the hook that
 * carries out a change. A change to an existing run sends the version the caller has seen, and
 * most answer with the whole run. `useRunCommand` puts that answer into the entry
 * `payrollRunQuery` reads and marks the lists of runs as stale. Queries about a run's details
 * carry its version in their keys, so they follow once the caller passes the newer run.
 */
import { type QueryClient, queryOptions, useQuery, useQueryClient } from "@tanstack/react-query";
import { useCommand } from "../../client/api/command";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import {
  AcceptedJob,
  RunApprovals,
  RunDifference,
  RunEmployee,
  RunEmployeeDetail,
  type runDecisionSteps,
} from "../../contracts/payroll-run-details";
import { PayrollReadiness, PayrollRun, type payrollApprovalStages, RunHealth } from "../../contracts/payroll-runs";
import type { CreatePayrollRun, PayrollRunListQuery, RunEmployeeListQuery } from "../../contracts/payroll-runs-bodies";
import { usePayrollAccess } from "../access";
import { isOpenRun } from "../months";
import { payrollQueryKey } from "../payroll-data";

export type ApprovalStage = (typeof payrollApprovalStages)[number];
export type DecisionStep = (typeof runDecisionSteps)[number];

export const getPayrollReadiness = (legalEntityId: string, month: string) =>
  api.get(path`/payroll-runs/readiness`, PayrollReadiness, { query: { legalEntityId, month } });
export const listPayrollRuns = (filters: PayrollRunListQuery = {}) =>
  fetchAllPages(path`/payroll-runs`, PayrollRun, filters);
export const createPayrollRun = (body: CreatePayrollRun) => api.post(path`/payroll-runs`, PayrollRun, { body });
export const getPayrollRun = (id: string) => api.get(path`/payroll-runs/${id}`, PayrollRun);

/**
 * A change needs just these two: `id` picks the run, and `version` goes along as `ifMatch`, so
 * that the server can tell a change based on an older state.
 */
type Run = Pick<PayrollRun, "id" | "version">;

export const changeRunPayDate = ({ id, version }: Run, payDate: string) =>
  api.patch(path`/payroll-runs/${id}`, PayrollRun, { body: { payDate }, ifMatch: version });
/** The server goes on calculating after it has answered. */
export const calculatePayrollRun = ({ id, version }: Run) =>
  api.post(path`/payroll-runs/${id}/calculate`, AcceptedJob, { body: {}, ifMatch: version });

/**
 * Takes the action first and the run after it; the action's name is the last part of the path.
 * Actions without details send an empty object.
 */
const act =
  (action: "submit" | "approve" | "return" | "lock" | "mark-paid" | "cancel") =>
  ({ id, version }: Run, body: object = {}) =>
    api.post(path`/payroll-runs/${id}/${action}`, PayrollRun, { body, ifMatch: version });
export const submitPayrollRun = (run: Run) => act("submit")(run);
export const approvePayrollRun = (run: Run, step: ApprovalStage) => act("approve")(run, { step });
export const returnPayrollRun = (run: Run, step: DecisionStep, reason: ReasonInput) =>
  act("return")(run, { step, ...reason });
export const lockPayrollRun = (run: Run) => act("lock")(run);
export const markPayrollRunPaid = (run: Run, paidOn: string) => act("mark-paid")(run, { paidOn });
/**
 * The reason's text goes out twice when there is one: `{ reason: "Wrong month" }` becomes `{
 * reason: "Wrong month", note: "Wrong month" }`. An absent or empty text adds no `note`.
 */
export const cancelPayrollRun = (run: Run, reason: ReasonInput) =>
  act("cancel")(run, { ...reason, ...(reason.reason && { note: reason.reason }) });

export const listRunEmployees = (runId: string, filters: RunEmployeeListQuery = {}) =>
  fetchAllPages(path`/payroll-runs/${runId}/employees`, RunEmployee, filters);
export const getRunEmployee = (runId: string, runEmployeeId: string) =>
  api.get(path`/payroll-runs/${runId}/employees/${runEmployeeId}`, RunEmployeeDetail);
export const getRunHealth = (runId: string) => api.get(path`/payroll-runs/${runId}/health`, RunHealth);
export const getRunDifference = (runId: string) => api.get(path`/payroll-runs/${runId}/difference`, RunDifference);
export const listRunApprovals = (runId: string) => api.get(path`/payroll-runs/${runId}/approvals`, RunApprovals);

/**
 * Start of the keys of all lists of runs, so invalidating it reaches each entity's list and the
 * one over all entities. Keys match part by part: "runs" does not cover the single runs kept under
 * "run".
 */
const runsKey = [...payrollQueryKey, "runs"];

export const payrollRunsQuery = (legalEntityId: string) =>
  queryOptions({ queryKey: [...runsKey, legalEntityId], queryFn: () => listPayrollRuns({ legalEntityId }) });
/**
 * Asks for the runs without a filter, whatever their status; `useLatestOpenRunMonth` picks the
 * open ones out of the answer.
 */
const allRunsQuery = queryOptions({ queryKey: [...runsKey, "open"], queryFn: () => listPayrollRuns() });

export const payrollReadinessQuery = (legalEntityId: string, month: string) =>
  queryOptions({
    queryKey: [...payrollQueryKey, "readiness", legalEntityId, month],
    queryFn: () => getPayrollReadiness(legalEntityId, month),
  });

export const payrollRunQuery = (id: string) =>
  queryOptions({
    queryKey: [...payrollQueryKey, "run", id],
    queryFn: () => getPayrollRun(id),
    // Asks again every 1.5 seconds while the run is calculating. Any other status, or no data yet,
    // gives false and ends the polling.
    refetchInterval: ({ state }) => state.data?.status === "calculating" && 1500,
  });

// What is asked about a run ends with its version: a changed run is looked at anew.
export const runHealthQuery = ({ id, version }: Run) =>
  queryOptions({ queryKey: [...payrollQueryKey, "health", id, version], queryFn: () => getRunHealth(id) });
export const runEmployeesQuery = ({ id, version }: Run, q: string, status: "" | "ok" | "error") =>
  queryOptions({
    queryKey: [...payrollQueryKey, "employees", id, version, q, status],
    // An empty search or status means no filter and is left undefined in the request, while the
    // key keeps the empty string.
    queryFn: () => listRunEmployees(id, { q: q || undefined, status: status || undefined }),
  });
export const runEmployeeQuery = ({ id, version }: Run, runEmployeeId: string) =>
  queryOptions({
    queryKey: [...payrollQueryKey, "employee", id, runEmployeeId, version],
    queryFn: () => getRunEmployee(id, runEmployeeId),
  });
export const runDifferenceQuery = ({ id, version }: Run) =>
  queryOptions({ queryKey: [...payrollQueryKey, "difference", id, version], queryFn: () => getRunDifference(id) });
export const runApprovalsQuery = ({ id, version }: Run) =>
  queryOptions({ queryKey: [...payrollQueryKey, "approvals", id, version], queryFn: () => listRunApprovals(id) });

/** It answers the run as it is now, or the job of a calculation. */
export type RunAction = () => Promise<PayrollRun | AcceptedJob>;

/** Moves a run, one action at a time. */
export function useRunCommand(id: string, onDone: () => void) {
  const cache = useQueryClient();
  const { queryKey } = payrollRunQuery(id);
  const command = useCommand({
    send: async (act: RunAction) => {
      const answer = await act();
      // An answer without an `id` is taken for the job of a calculation. It holds no run to store,
      // so the run is fetched again; if it is then calculating, its query starts to poll.
      if (!("id" in answer)) return cache.invalidateQueries({ queryKey });
      // The answered run replaces the cached one at once, with its new version, so the next action
      // need not wait for another fetch.
      cache.setQueryData(queryKey, answer);
      return cache.invalidateQueries({ queryKey: runsKey });
    },
    // Nothing is left to do here: `send` has already updated the cache, in a way that depends on
    // the answer.
    refresh: async () => {},
    onDone,
  });
  const refresh = (): undefined => {
    command.reset(); // what was refused was based on an older state
    void cache.invalidateQueries({ queryKey });
  };
  // `refresh` comes after the spread so that it replaces any member of that name in `command`.
  return { ...command, refresh };
}

/** After a change of a month's inputs: its run may say that they have changed. */
export const refreshRuns = (cache: QueryClient) =>
  cache.invalidateQueries({ queryKey: [...payrollQueryKey, "run"] }).then(() => undefined);

/** The latest month whose pay is not final yet, in any legal entity. */
export function useLatestOpenRunMonth() {
  const { read } = usePayrollAccess();
  // Without the right to read nothing is requested. The empty default makes the result null then,
  // and also while the list is loading.
  const { data = [] } = useQuery({ ...allRunsQuery, enabled: read });
  // Months are compared as text, which works because the year comes first: "2026-05" is greater
  // than "2026-04". Without an open run the result stays null.
  return data
    .filter(isOpenRun)
    .reduce<string | null>((latest, { month }) => (month > (latest ?? "") ? month : latest), null);
}
