import * as v from "valibot";
import { requestTypes } from "./request-types";
import { stepActions } from "./shared-lists";
import {
  bothNames,
  code,
  day,
  id,
  instant,
  listOf,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

export const requestStatuses = [
  "draft",
  "pending",
  "returned",
  "approved",
  "completed",
  "rejected",
  "withdrawn",
  "cancelled",
] as const;
export type RequestStatus = (typeof requestStatuses)[number];
export const requestVia = ["screen", "recipe", "vessa", "import", "system"] as const;
export const requestStepStatuses = [
  "waiting",
  "active",
  "approved",
  "rejected",
  "returned",
  "done",
  "skipped",
] as const;
export const requestDecisions = [
  "approved",
  "rejected",
  "returned",
  "done",
  "withdrawn",
  "cancelled",
  "reassigned",
] as const;
export const assigneeKinds = ["user", "queue", "permission"] as const;
export const commentVisibilities = ["requester", "internal"] as const;

/** Of a comment, and of the answer that closes a request. */
export const requestCommentMaxLength = 4000;

export const RequestStep = record({
  id,
  stepNo: whole,
  key: v.string(),
  action: code(stepActions),
  ...bothNames,
  status: code(requestStepStatuses),
  assigneeKind: v.nullable(code(assigneeKinds)),
  assigneeUserId: nullableId,
  workQueueId: nullableId,
  assigneePermissions: v.nullable(v.array(v.string())),
  usedFallback: v.boolean(), // nobody was found for the step itself
  activatedAt: nullableInstant,
  dueAt: nullableInstant,
  escalationLevel: whole, // how often it has been escalated
  closedAt: nullableInstant,
});
export type RequestStep = v.InferOutput<typeof RequestStep>;

export const RequestDecision = record({
  id,
  stepNo: whole,
  requestStepId: id,
  decision: code(requestDecisions),
  decidedBy: nullableId,
  onBehalf: v.boolean(),
  autoClosed: v.boolean(), // no person decided this step
  reasonCode: nullableText,
  reason: nullableText,
  fields: v.record(v.string(), v.unknown()), // what the type asks of its deciders
  createdAt: instant,
});
export type RequestDecision = v.InferOutput<typeof RequestDecision>;

export const RequestComment = record({
  id,
  authorUserId: nullableId,
  body: v.string(),
  visibility: code(commentVisibilities), // internal: for the deciders only
  attachmentFileIds: v.array(id),
  createdAt: instant,
});
export type RequestComment = v.InferOutput<typeof RequestComment>;

export const Request = record({
  ...stored,
  refNo: v.string(),
  type: code(requestTypes),
  variant: nullableText,
  subjectEmployeeId: id,
  submittedBy: nullableId,
  onBehalf: v.boolean(), // filed by somebody other than its subject
  entityType: v.string(),
  entityId: id, // the area's own record, such as the leave request
  status: code(requestStatuses),
  currentStep: v.nullable(whole),
  via: code(requestVia),
  submittedAt: nullableInstant,
  closedAt: nullableInstant,
  steps: v.array(RequestStep),
  decisions: v.array(RequestDecision),
  comments: v.array(RequestComment),
});
export type Request = v.InferOutput<typeof Request>;

/** What a decider reads before deciding. */
export const WorkItemContext = record({
  requestId: id,
  type: code(requestTypes),
  general: record({
    steps: v.array(
      record({
        stepNo: whole,
        key: v.string(),
        status: code(requestStepStatuses),
        decidedBy: nullableId,
        decidedAt: nullableInstant,
        onBehalf: v.boolean(),
      }),
    ),
    waitingSince: nullableInstant,
    dueAt: nullableInstant,
    overdue: v.boolean(),
    requesterHistory: record({ sameTypeThisYear: whole, rejectedThisYear: whole, lastDecidedAt: nullableInstant }),
    assigneeAway: v.nullable(record({ until: day })),
  }),
  specific: v.optional(v.unknown()), // the type's own facts
});
export type WorkItemContext = v.InferOutput<typeof WorkItemContext>;

export const BulkDecisionResult = listOf(
  record({
    requestId: id,
    outcome: code(["decided", "failed"]),
    code: v.optional(v.string()), // why it failed
  }),
);
export type BulkDecisionResult = v.InferOutput<typeof BulkDecisionResult>;

/** A type as it is offered to the user. */
export const OfferedRequestType = record({
  type: code(requestTypes),
  ownEndpoints: v.boolean(),
  enabled: v.boolean(),
  steps: v.array(record({ key: v.string(), ...bothNames })),
});
export type OfferedRequestType = v.InferOutput<typeof OfferedRequestType>;
