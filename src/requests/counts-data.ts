import { queryOptions, useQuery } from "@tanstack/react-query";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { InboxCounts, NotificationCounts } from "../contracts/frame";

// The frame reads these at every start, so this file stays small.

export const inboxQueryKey = ["inbox"];
export const requestsQueryKey = ["requests"];
export const notificationsQueryKey = ["notifications"];

export const inboxCountsQuery = queryOptions({
  queryKey: [...inboxQueryKey, "counts"],
  queryFn: () => api.get(path`/me/work-items/counts`, InboxCounts),
});

export const unreadNotificationsQuery = queryOptions({
  queryKey: [...notificationsQueryKey, "unread"],
  queryFn: () => api.get(path`/me/notifications/unread-count`, NotificationCounts),
});

export const useInboxCounts = (enabled = true) => useQuery({ ...inboxCountsQuery, enabled });
export const useHasUnreadNotifications = (enabled = true) =>
  (useQuery({ ...unreadNotificationsQuery, enabled }).data?.total ?? 0) > 0;
