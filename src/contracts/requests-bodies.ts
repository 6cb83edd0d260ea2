import * as v from "valibot";
import { boolean, flag, listFrom, pageQuery, reasonFields, trimmed, wholeFrom } from "./body";
import { requestType } from "./request-types";
import { commentVisibilities, requestCommentMaxLength, requestStatuses } from "./requests";
import { StepResolverInput } from "./step-resolver-bodies";
import { day, id, oneOf, record, wrong } from "./values";

export const RequestListQuery = record({
  ...pageQuery,
  type: v.optional(requestType),
  status: v.optional(oneOf(requestStatuses)),
  subjectEmployeeId: v.optional(id),
  from: v.optional(day),
  to: v.optional(day),
  awaitingMe: v.optional(flag),
});
export type RequestListQuery = v.InferInput<typeof RequestListQuery>;

/** What the type asks of its deciders: see `decision-fields.ts`. */
const fields = v.optional(v.record(v.string(), v.unknown(), wrong("INVALID_VALUE")));

const request = {
  id: v.optional(id),
  type: requestType,
  data: v.optional(v.unknown()),
  submit: v.optional(boolean, true),
};
export const MyRequestInput = record(request);
export type MyRequestInput = v.InferInput<typeof MyRequestInput>;

/** Filed for an employee. */
export const RequestInput = record({
  ...request,
  subjectEmployeeId: v.optional(id),
  approveNow: v.optional(boolean), // the first step at once, with `fields` and a reason
  fields,
  ...reasonFields,
});
export type RequestInput = v.InferInput<typeof RequestInput>;

export const ChangeRequestDraft = record({ data: v.optional(v.unknown()) });
export type ChangeRequestDraft = v.InferInput<typeof ChangeRequestDraft>;

/** Approves, rejects or returns. */
export const DecideRequest = record({ fields, ...reasonFields });
export type DecideRequest = v.InferInput<typeof DecideRequest>;

export const ResolveRequest = record({ comment: trimmed(requestCommentMaxLength) });
export type ResolveRequest = v.InferInput<typeof ResolveRequest>;

/** Confirms that somebody is back from a mission. */
export const ConfirmRequest = record({ actualToDate: v.optional(day), ...reasonFields });
export type ConfirmRequest = v.InferInput<typeof ConfirmRequest>;

export const ReassignRequest = record({ to: StepResolverInput, ...reasonFields });
export type ReassignRequest = v.InferInput<typeof ReassignRequest>;

export const BulkDecisionInput = record({
  items: listFrom(1, 51, record({ requestId: id, version: wholeFrom(0, Number.MAX_SAFE_INTEGER) })),
  decision: oneOf(["approve", "reject"]),
  ...reasonFields,
});
export type BulkDecisionInput = v.InferInput<typeof BulkDecisionInput>;

const comment = {
  body: trimmed(requestCommentMaxLength),
  attachmentFileIds: v.optional(listFrom(0, 5, id)),
};
export const MyRequestCommentInput = record(comment);
export type MyRequestCommentInput = v.InferInput<typeof MyRequestCommentInput>;

export const RequestCommentInput = record({
  ...comment,
  visibility: v.optional(oneOf(commentVisibilities), "requester"),
});
export type RequestCommentInput = v.InferInput<typeof RequestCommentInput>;
