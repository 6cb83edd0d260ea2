import * as v from "valibot";
import { FlowDuration } from "./flow-duration";
import { requestType } from "./request-types";
import { stepActions } from "./shared-lists";
import { StepResolver } from "./step-resolver";
import { bothNames, code, nullableInstant, nullableText, record, stored, whole } from "./values";

/** Carried by a built-in flow that the company has not saved yet. */
export const builtInFlowId = "00000000-0000-0000-0000-000000000000";

export const sameApproverRules = ["auto_close", "require_other"] as const;

/** The manager of whoever holds the step. */
export const assigneeManager = record({ kind: v.literal("assignee_manager") });

const StepEscalation = record({
  to: v.variant("kind", [StepResolver, assigneeManager]),
  repeatEvery: v.nullable(FlowDuration),
});
export type StepEscalation = v.InferOutput<typeof StepEscalation>;

const FlowStep = record({
  key: v.string(),
  ...bothNames,
  action: code(stepActions),
  resolver: StepResolver,
  fallback: v.nullable(StepResolver), // where the resolver finds nobody
  decidePermissions: v.nullable(v.array(v.string())),
  sla: v.nullable(FlowDuration), // null: no time limit
  escalation: v.nullable(StepEscalation),
});
export type FlowStep = v.InferOutput<typeof FlowStep>;

const Flow = record({
  steps: v.array(FlowStep),
  sameApprover: v.optional(code(sameApproverRules), "auto_close"),
});
export type Flow = v.InferOutput<typeof Flow>;

/** Who works the requests of one type and variant, in which order and how fast. */
export const ApprovalFlow = record({
  ...stored,
  requestType,
  variant: nullableText,
  flow: Flow,
  flowVersion: whole,
  isSystem: v.boolean(),
  archivedAt: nullableInstant,
});
export type ApprovalFlow = v.InferOutput<typeof ApprovalFlow>;
