import type { Company, Ground } from "../company";
import type { Door } from "../core/server";
import type { MakeTable } from "../core/table";
import { makeAssignees } from "./assignees";
import { requestWords } from "./control-words";
import { makeRequests } from "./engine";
import { flowOf, seedWorkQueues } from "./flows";
import { makeLateness } from "./lateness";
import { planNews } from "./news";
import { notificationSettingsRoutes, seedNotificationSettings } from "./notification-settings";
import { makeNotifications, notificationRoutes } from "./notifications";
import { definePlainTypes } from "./plain-types";
import { type CommentRow, makeReaders } from "./readers";
import { requestRoutes } from "./requests";
import { makeInbox, workItemRoutes } from "./work-items";

/** Requests, the inboxes that they reach, and what people hear of them. */
export function setUpRequests(table: MakeTable, ground: Ground) {
  const workQueues = seedWorkQueues(table, ground.users);
  const { notifications, notify } = makeNotifications(table, ground);
  const inbox = makeInbox(table, ground, workQueues);
  const assignees = makeAssignees(ground, workQueues);
  const requests = makeRequests(table, ground, {
    flowOf: (type, variant) => flowOf(type, variant, workQueues),
    assignees,
    inbox,
    notify,
  });
  definePlainTypes(requests);
  const lateness = makeLateness(ground, { requests, assignees, inbox, notify, notifications });
  ground.passingTime.eachMoment(lateness.catchUp);
  const comments = table<CommentRow>("request-comments", "NOT_FOUND");
  const readers = makeReaders({ requests, comments, inbox, lateness });
  const preferences = seedNotificationSettings(table);
  return {
    ...preferences,
    workQueues,
    notifications,
    notify,
    inbox,
    userOf: assignees.userOf,
    requests,
    lateness,
    comments,
    readers,
  };
}
export type Office = Ground & ReturnType<typeof setUpRequests>;

export function requestsRoutes({ route, word }: Door, company: Company) {
  notificationRoutes(route, company);
  notificationSettingsRoutes(route, company);
  workItemRoutes(route, company);
  requestRoutes(route, company);
  requestWords(word, company);
}

export const planRequests = planNews;
