import * as v from "valibot";
import { notificationCategories } from "./shared-lists";
import {
  code,
  id,
  instant,
  listOf,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  timeOfDay,
  whole,
  wrong,
} from "./values";

/** It carries no text: `render-notification.ts` makes it of `kind` and `params` in the reader's language. */
export const Notification = record({
  id,
  kind: v.string(), // may be newer than this client
  category: code(notificationCategories),
  params: v.record(v.string(), v.unknown()),
  link: v.string(), // in the server's own paths
  entityType: nullableText,
  entityId: nullableId,
  workItemId: nullableId,
  readAt: nullableInstant,
  createdAt: instant,
});
export type Notification = v.InferOutput<typeof Notification>;

/** How many a command for many has changed. */
export const CountResult = record({ count: whole });

const choice = v.boolean(wrong("INVALID_VALUE"));
/** Besides the list in the app, which gets them all. */
const channels = { push: choice, email: choice, whatsapp: choice };

/** All of the preferences but the muted kinds. */
export const preferenceFields = {
  channels: record({ info: record(channels), action: record(channels), urgent: record(channels) }),
  quietHours: v.nullable(record({ from: timeOfDay, to: timeOfDay })), // urgent ones go out all the same
  morningSummary: record({ enabled: choice, ...channels }),
  checkIns: choice, // whether colleagues' kind lines reach the user
};
export const NotificationPreferences = record({ ...preferenceFields, mutedKinds: v.array(v.string()) });
export type NotificationPreferences = v.InferOutput<typeof NotificationPreferences>;

/** Where quiet hours begin when they are switched on. */
export const defaultQuietHours = { from: "21:00", to: "08:00" };

export const NotificationSettings = record({
  settings: NotificationPreferences,
  version: whole,
  available: record(channels),
});
export type NotificationSettings = v.InferOutput<typeof NotificationSettings>;

export const PushPublicKey = record({ publicKey: v.string() });

/** A device that gets notifications while the app is closed. */
export const PushSubscription = record({
  id,
  label: nullableText,
  createdAt: instant,
  lastSuccessAt: nullableInstant, // the last delivery that arrived
});
export type PushSubscription = v.InferOutput<typeof PushSubscription>;
export const PushSubscriptionList = listOf(PushSubscription);
