/*
 * Holds the requests for a run's output files together with the queries that cache them. A file is
 * made by a job on the server: creating or regenerating returns the job, and the list is then
 * polled until no file is in progress. Commands pass `refreshOutputs` so that the list is read
 * again and this polling can start.
 */
import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { apiDownload, uploadFile } from "../../client/api/files";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import {
  PayrollOutput,
  PayrollOutputDownloads,
  PayrollOutputJob,
  PayrollOutputList,
} from "../../contracts/payroll-outputs";
import type { PayrollOutputRequest } from "../../contracts/payroll-outputs-bodies";
import { payrollOutputsKey } from "./outputs-key";

export const listPayrollOutputs = (runId: string) => api.get(path`/payroll-runs/${runId}/outputs`, PayrollOutputList);
export const createPayrollOutput = (runId: string, body: PayrollOutputRequest) =>
  api.post(path`/payroll-runs/${runId}/outputs`, PayrollOutputJob, { body });
export const regeneratePayrollOutput = ({ id }: Pick<PayrollOutput, "id">, reason: ReasonInput) =>
  api.post(path`/payroll-outputs/${id}/regenerate`, PayrollOutputJob, { body: reason });
export const downloadPayrollOutput = (id: string) => apiDownload(path`/payroll-outputs/${id}/content`);
export const uploadSignedCopy = (id: string, fileId: string) =>
  api.post(path`/payroll-outputs/${id}/signed-copies`, PayrollOutput, { body: { fileId } });
export const listOutputDownloads = (id: string) =>
  api.get(path`/payroll-outputs/${id}/downloads`, PayrollOutputDownloads);

/** Stores the scan of a cash sheet that people have signed, and binds it to the sheet. */
export async function attachSignedCopy(id: string, file: File) {
  // The upload comes first because the binding needs the id of the stored file. If it fails, the
  // error goes to the caller and no binding is requested.
  const stored = await uploadFile(file, file.name, "payroll_cash_receipt");
  return uploadSignedCopy(id, stored.id);
}

const isBeingMade = ({ status }: PayrollOutput) => status === "queued" || status === "generating";
/** Done, and not replaced by a newer one. */
export const canRegenerate = (output: PayrollOutput) => !isBeingMade(output) && !output.supersededAt;

export const payrollOutputsQuery = (runId: string) =>
  queryOptions({
    queryKey: [...payrollOutputsKey, runId],
    queryFn: () => listPayrollOutputs(runId),
    // Polls every two seconds while at least one file is queued or generating. Before the first
    // data, or once all are ready or failed, the value is falsy and the polling stops.
    refetchInterval: ({ state }) => state.data?.some(isBeingMade) && 2000,
  });
/**
 * "downloads" stands where the list has its run id, so `refreshOutputs` does not reach this query.
 */
export const outputDownloadsQuery = (id: string) =>
  queryOptions({ queryKey: [...payrollOutputsKey, "downloads", id], queryFn: () => listOutputDownloads(id) });

export const refreshOutputs = (runId: string) => (cache: QueryClient) =>
  cache.invalidateQueries({ queryKey: payrollOutputsQuery(runId).queryKey });
