import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { isApiError } from "../client/api/errors";
import { growingQuery, pageRows } from "../client/api/pages";
import { path } from "../client/api/path";
import { api, apiRequest } from "../client/api/request";
import { CheckIn } from "../contracts/check-ins";
import type { SendCheckIn } from "../contracts/check-ins-bodies";
import {
  CountResult,
  Notification,
  type NotificationPreferences,
  NotificationSettings,
  PushPublicKey,
  PushSubscription,
  PushSubscriptionList,
} from "../contracts/notifications";
import type { NotificationListQuery, SubscribeToPush } from "../contracts/notifications-bodies";
import { pageOf } from "../contracts/values";
import { notificationsQueryKey } from "./counts-data";

/** After notifications were read or their settings changed. */
export const refreshNotifications = (cache: QueryClient) =>
  cache.invalidateQueries({ queryKey: notificationsQueryKey });

export const listNotifications = (filters: NotificationListQuery = {}) =>
  api.get(path`/me/notifications`, pageOf(Notification), { query: { state: "all", limit: 20, ...filters } });

export const markNotificationRead = (id: string) =>
  api.post(path`/me/notifications/${id}/read`, Notification, { body: {} });

export const markAllNotificationsRead = () => api.post(path`/me/notifications/read-all`, CountResult, { body: {} });

export const fetchNotificationPreferences = () => api.get(path`/me/notification-preferences`, NotificationSettings);

export const saveNotificationPreferences = (version: number, settings: NotificationPreferences) =>
  api.patch(path`/me/notification-preferences`, NotificationSettings, { body: { settings }, ifMatch: version });

export const fetchWebPushKey = () => api.get(path`/notifications/web-push-key`, PushPublicKey);

export const listPushSubscriptions = () => api.get(path`/me/push-subscriptions`, PushSubscriptionList);

export const createPushSubscription = (body: SubscribeToPush) =>
  api.post(path`/me/push-subscriptions`, PushSubscription, { body });

export const deletePushSubscription = (id: string) => apiRequest("DELETE", path`/me/push-subscriptions/${id}`);

/** A kind line to a colleague who is away. */
export const sendCheckIn = (employeeId: string, phraseCode: SendCheckIn["phraseCode"]) =>
  api.post(path`/team-absences/${employeeId}/check-in`, CheckIn, { body: { phraseCode } });

export const notificationsPageQuery = (
  state: NotificationListQuery["state"],
  category: NonNullable<NotificationListQuery["category"]> | "",
) =>
  growingQuery([...notificationsQueryKey, "page", state, category], (cursor) =>
    listNotifications({ state, ...(category && { category }), cursor }),
  );

export const latestNotificationsQuery = queryOptions({
  queryKey: [...notificationsQueryKey, "inbox"],
  queryFn: () => listNotifications({ limit: "30" }),
  select: pageRows,
});

export const notificationPreferencesQuery = queryOptions({
  queryKey: [...notificationsQueryKey, "preferences"],
  queryFn: fetchNotificationPreferences,
});

/** Null where the server sends no push messages. It stays the same for the life of the page. */
export const webPushKeyQuery = queryOptions({
  queryKey: [...notificationsQueryKey, "web-push-key"],
  queryFn: () =>
    fetchWebPushKey().catch((error) => {
      if (isApiError(error, "NOTIFICATION_CHANNEL_UNAVAILABLE")) return null;
      throw error;
    }),
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: Number.POSITIVE_INFINITY,
});

export const pushSubscriptionsQuery = queryOptions({
  queryKey: [...notificationsQueryKey, "push-subscriptions"],
  queryFn: listPushSubscriptions,
});
