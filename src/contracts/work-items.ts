import * as v from "valibot";
import { requestTypes } from "./request-types";
import { notificationCategories } from "./shared-lists";
import { code, id, instant, listOf, nullableId, nullableInstant, record, whole } from "./values";

export const workItemKinds = ["step", "escalation", "task"] as const;
export const workItemStatuses = ["open", "done", "cancelled"] as const;
export const workItemResolutions = [
  "approved",
  "rejected",
  "returned",
  "done",
  "resolved_elsewhere",
  "withdrawn",
  "expired",
] as const;

/** Something that waits in a person's inbox: a request's step, the alarm about a late one, or a task of another area. */
export const WorkItem = record({
  id,
  version: whole,
  kind: code(workItemKinds),
  category: code(notificationCategories),
  sourceModule: v.string(),
  sourceType: v.string(),
  sourceId: id,
  requestId: nullableId,
  requestType: v.nullable(code(requestTypes)),
  subjectEmployeeId: nullableId,
  titleKey: v.string(), // a message, filled with `params`
  params: v.record(v.string(), v.string()),
  summary: v.optional(v.unknown()), // a digest of the source, for lists
  dueAt: nullableInstant,
  responseDueAt: nullableInstant, // for the first answer
  overdue: v.boolean(),
  escalationLevel: whole,
  claimedBy: nullableId, // the member of a queue who took it
  closableByUser: v.boolean(),
  status: code(workItemStatuses),
  resolution: v.nullable(code(workItemResolutions)),
  createdAt: instant,
});
export type WorkItem = v.InferOutput<typeof WorkItem>;

/** The open decisions by type; null holds those that are no request. */
export const RequestCountsByType = listOf(record({ requestType: v.nullable(code(requestTypes)), count: whole }));
export type WorkItemGroup = v.InferOutput<typeof RequestCountsByType>[number];
