import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { growingQuery } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { ActivityEntries, TimelineEntries } from "../../contracts/activity";
import { Explanation } from "../../contracts/employee-story";
import { employeeQueryKey } from "../employees-data";

/** What has happened to the people whom the user follows. */
export const listActivity = (cursor?: string) => api.get(path`/activity`, ActivityEntries, { query: { cursor } });

export const activityQuery = growingQuery(["activity"], async (cursor) => {
  const page = await listActivity(cursor);
  // The change that a file was uploaded for has an entry of its own.
  return { ...page, data: page.data.filter(({ action }) => action !== "documents.file.uploaded") };
});

// No employee stands for the user, here and below.
const historyKey = (employeeId: string | null) => (employeeId ? employeeQueryKey(employeeId) : ["me"]);

export const getTimeline = (employeeId: string | null, cursor?: string) =>
  api.get(employeeId ? path`/employees/${employeeId}/timeline` : path`/me/timeline`, TimelineEntries, {
    query: { cursor },
  });
export const timelineQuery = (employeeId: string | null) =>
  growingQuery([...historyKey(employeeId), "timeline"], (cursor) => getTimeline(employeeId, cursor));

export const getStory = (employeeId: string | null) =>
  api.get(employeeId ? path`/employees/${employeeId}/story` : path`/me/story`, Explanation);
export const storyQuery = (employeeId: string | null) =>
  queryOptions({ queryKey: [...historyKey(employeeId), "story"], queryFn: () => getStory(employeeId) });

/** After the user has confirmed something that their own timeline tells; nobody waits for it. */
export const refreshMyTimeline = async (cache: QueryClient) =>
  void cache.invalidateQueries({ queryKey: timelineQuery(null).queryKey });
