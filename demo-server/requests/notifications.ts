import * as v from "valibot";
import { NotificationCounts } from "../../src/contracts/frame";
import {
  type NotificationKind,
  NotificationParams,
  notificationKinds,
  type NotificationParams as Params,
} from "../../src/contracts/notification-kinds";
import { CountResult, Notification } from "../../src/contracts/notifications";
import { NotificationListQuery, ReadAllNotifications } from "../../src/contracts/notifications-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company, Ground } from "../company";
import { takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import type { MakeTable, Stored } from "../core/table";

export type NotificationRow = Stored & Notification & { userId: string };
type About = Partial<Pick<Notification, "entityType" | "entityId" | "workItemId" | "category" | "createdAt">>;

export function makeNotifications(table: MakeTable, { events }: Ground) {
  const notifications = table<NotificationRow>("notifications", "NOTIFICATION_NOT_FOUND");

  /** Tells some users something. The kind decides what must be told, and where it leads. */
  function notify(userIds: Iterable<string>, kind: NotificationKind, params: Params, about: About = {}) {
    const { category, link, params: expected } = notificationKinds[kind];
    const missing = expected.filter((name) => !(name in params));
    if (missing.length) throw new Error(`${kind} needs ${missing.join(", ")}`);
    for (const userId of new Set(userIds))
      notifications.add({
        userId,
        kind,
        category,
        params: v.parse(NotificationParams, params),
        link: link.replace(":entityId", about.entityId ?? "").replace(":workItemId", about.workItemId ?? ""),
        entityType: null,
        entityId: null,
        workItemId: null,
        readAt: null,
        ...about,
      });
    events.publish("notifications.created");
  }
  return { notifications, notify };
}
export type Notify = ReturnType<typeof makeNotifications>["notify"];

export function notificationRoutes(route: Route, { clock, events, notifications }: Company) {
  const unreadOf = (userId: string) => notifications.where((row) => row.userId === userId && !row.readAt);

  route("GET /me/notifications", {
    query: NotificationListQuery,
    answer: pageOf(Notification),
    handle: ({ asker, query: { state, category, ...page } }) => {
      const rows = notifications
        .where((row) => row.userId === asker.user.id)
        .filter((row) => (state === "all" || !row.readAt) && (!category || row.category === category))
        .reverse() // of one instant, the last one first
        .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
      return takePage(rows, page);
    },
  });

  route("GET /me/notifications/unread-count", {
    answer: NotificationCounts,
    handle: ({ asker }) => {
      const unread = unreadOf(asker.user.id);
      const count = (category: string) => unread.filter((row) => row.category === category).length;
      return { total: unread.length, action: count("action"), urgent: count("urgent") };
    },
  });

  route("POST /me/notifications/:id/read", {
    answer: Notification,
    handle: ({ asker, params }) => {
      const row = notifications.get(params.id);
      if (row.userId !== asker.user.id) throw new Refusal("NOTIFICATION_NOT_FOUND");
      return row.readAt ? row : notifications.set(row.id, { readAt: clock.now() });
    },
  });

  route("POST /me/notifications/read-all", {
    body: ReadAllNotifications,
    answer: CountResult,
    handle: ({ asker, body: { before = "9" } }) => {
      const read = unreadOf(asker.user.id).filter(({ createdAt }) => createdAt < before);
      for (const { id } of read) notifications.set(id, { readAt: clock.now() });
      events.publish("notifications.read"); // the user's other pages
      return { count: read.length };
    },
  });
}
