import * as v from "valibot";
import { listFrom, pageQuery, rawText } from "./body";
import { notificationKinds } from "./notification-kinds";
import { preferenceFields } from "./notifications";
import { notificationCategories } from "./shared-lists";
import { instant, matching, oneOf, record, wrong } from "./values";

export const NotificationListQuery = record({
  ...pageQuery,
  state: v.optional(oneOf(["unread", "all"]), "all"),
  category: v.optional(oneOf(notificationCategories)),
});
export type NotificationListQuery = v.InferInput<typeof NotificationListQuery>;

export const ReadAllNotifications = record({ before: v.optional(instant) });
export type ReadAllNotifications = v.InferInput<typeof ReadAllNotifications>;

const mayBeMuted = new Set(
  Object.entries(notificationKinds).flatMap(([kind, { category }]) => (category === "info" ? kind : [])),
);

export const SaveNotificationPreferences = record({
  settings: record({
    ...preferenceFields,
    mutedKinds: v.pipe(
      listFrom(0, 100, v.string(wrong("INVALID_VALUE"))),
      v.check((kinds) => kinds.every((kind) => mayBeMuted.has(kind)), "INVALID_VALUE"),
    ),
  }),
});
export type SaveNotificationPreferences = v.InferInput<typeof SaveNotificationPreferences>;

/** As the browser's own push subscription has it. */
export const SubscribeToPush = record({
  endpoint: v.pipe(matching(/^https:\/\/[^\s/]+\S*$/), v.maxLength(2048, "INVALID_VALUE")),
  keys: record({ p256dh: rawText(256), auth: rawText(64) }),
});
export type SubscribeToPush = v.InferInput<typeof SubscribeToPush>;
