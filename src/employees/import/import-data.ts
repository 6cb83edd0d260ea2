import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { isRefusal } from "../../client/api/errors";
import { apiDownload } from "../../client/api/files";
import { growingQuery } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { Language } from "../../client/prefs/prefs";
import { ImportIssue, ImportJob, ImportRowPreview } from "../../contracts/employee-import";
import type { ConfirmImport, ImportOptions } from "../../contracts/employee-import-bodies";
import { pageOf } from "../../contracts/values";

export const findOpenImport = () =>
  api.get(path`/employee-imports`, pageOf(ImportJob), {
    query: { status: "validating,invalid,validated,committing", limit: 1 },
  });

export const getImport = (id: string) => api.get(path`/employee-imports/${id}`, ImportJob);

export const downloadImportTemplate = (locale: Language, prefill: boolean) =>
  apiDownload(path`/employee-imports/template`, { query: { locale, prefill } });

export function startImport(file: File, options: ImportOptions, idempotencyKey: string) {
  const body = new FormData();
  body.append("options", JSON.stringify(options));
  body.append("file", file);
  return api.post(path`/employee-imports`, ImportJob, { body, idempotencyKey });
}

export const listImportIssues = (id: string, severity: "error" | "warning" | null, cursor?: string) =>
  api.get(path`/employee-imports/${id}/issues`, pageOf(ImportIssue), { query: { severity, limit: 100, cursor } });

export const listImportRows = (id: string, action: "update" | "invalid", cursor?: string) =>
  api.get(path`/employee-imports/${id}/rows`, pageOf(ImportRowPreview), { query: { action, limit: 100, cursor } });

export const downloadImportErrorFile = (id: string) => apiDownload(path`/employee-imports/${id}/error-file`);

export const confirmImport = ({ id, version }: ImportJob, body: ConfirmImport) =>
  api.post(path`/employee-imports/${id}/confirm`, ImportJob, { body, ifMatch: version });

export const cancelImport = ({ id, version }: ImportJob) =>
  api.post(path`/employee-imports/${id}/cancel`, ImportJob, { body: {}, ifMatch: version });

/** The import that is still open when the page is entered. Asked once a visit: later answers would take its outcome away. */
export const openImportQuery = (visit: string) =>
  queryOptions({
    queryKey: ["employee-imports", "active", visit],
    queryFn: async ({ client }) => {
      const [job = null] = (await findOpenImport()).data;
      if (job) keepImport(client, job);
      return job;
    },
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: 0,
  });

export const employeeImportKey = (id: string) => ["employee-import", id];

export const pollingImportStatuses: ImportJob["status"][] = ["validating", "committing"];

/** Asked again while the server works, also after a question that went astray. */
export const importQuery = (id: string) =>
  queryOptions({
    queryKey: employeeImportKey(id),
    queryFn: () => getImport(id),
    refetchInterval: ({ state: { data, error } }) =>
      data && pollingImportStatuses.includes(data.status) && !isRefusal(error) && 1500,
  });

/** The import as a change has left it. */
export const keepImport = (cache: QueryClient, job: ImportJob) => cache.setQueryData(importQuery(job.id).queryKey, job);

/** The import alone: its lists belong to one version. */
export const refreshImport = (id: string) => (cache: QueryClient) =>
  cache.invalidateQueries({ queryKey: employeeImportKey(id), exact: true });

// Their version never changes, and people go to their workbook and back many times.
const lasting = { staleTime: Number.POSITIVE_INFINITY };

export type IssueFilter = "all" | "error" | "warning";

/** The server words them in the user's language. */
export const importIssuesQuery = ({ id, version }: ImportJob, filter: IssueFilter, language: Language) => ({
  ...growingQuery([...employeeImportKey(id), "issues", version, filter, language], (cursor) =>
    listImportIssues(id, filter === "all" ? null : filter, cursor),
  ),
  ...lasting,
});

/** The names of the first hundred rows with errors. */
export const invalidRowsQuery = ({ id, version, invalidRowCount }: ImportJob) =>
  queryOptions({
    queryKey: [...employeeImportKey(id), "invalid-rows", version],
    queryFn: async () => (await listImportRows(id, "invalid")).data,
    enabled: invalidRowCount > 0,
    ...lasting,
  });

export const updateRowsQuery = ({ id, version }: ImportJob) => ({
  ...growingQuery([...employeeImportKey(id), "update-rows", version], (cursor) => listImportRows(id, "update", cursor)),
  ...lasting,
});
