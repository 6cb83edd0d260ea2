import { type QueryClient, queryOptions, useQuery, useQueryClient } from "@tanstack/react-query";
import { pageRows } from "../client/api/pages";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { type Page, pageOf } from "../contracts/values";
import { RequestCountsByType, WorkItem } from "../contracts/work-items";
import type { WorkItemListQuery } from "../contracts/work-items-bodies";
import { inboxQueryKey } from "./counts-data";

export const refreshInbox = (cache: QueryClient) => cache.invalidateQueries({ queryKey: inboxQueryKey });

export const listWorkItems = (filters: WorkItemListQuery = {}) =>
  api.get(path`/me/work-items`, pageOf(WorkItem), { query: { status: "open", limit: 50, ...filters } });

/** How many decisions of each type of request wait for the user. */
export const fetchWorkItemGroups = () => api.get(path`/me/work-items/groups`, RequestCountsByType);

export const fetchWorkItem = (id: string) => api.get(path`/me/work-items/${id}`, WorkItem);

export type WorkItemMove = "claim" | "release" | "done";
export const actOnWorkItem = ({ id, version }: WorkItem, move: WorkItemMove) =>
  api.post(path`/me/work-items/${id}/${move}`, WorkItem, { body: {}, ifMatch: version });

const mostShown = 100;
export const workItemsQuery = (overdue: boolean) =>
  queryOptions({
    queryKey: [...inboxQueryKey, "list", { limit: mostShown, overdue }],
    queryFn: () => listWorkItems({ limit: String(mostShown), ...(overdue && { overdue: "true" }) }),
    select: pageRows,
  });

export const workItemGroupsQuery = queryOptions({
  queryKey: [...inboxQueryKey, "groups"],
  queryFn: fetchWorkItemGroups,
});

/** Until the item's own reading arrives, it is shown as the list had it. */
export function useWorkItem(id: string) {
  const cache = useQueryClient();
  const listed = () =>
    cache
      .getQueriesData<Page<WorkItem>>({ queryKey: [...inboxQueryKey, "list"] })
      .flatMap(([, page]) => page?.data ?? [])
      .find((item) => item.id === id);
  return useQuery({
    queryKey: [...inboxQueryKey, "one", id],
    queryFn: () => fetchWorkItem(id),
    placeholderData: listed,
  });
}
