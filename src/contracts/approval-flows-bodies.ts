import * as v from "valibot";
import { assigneeManager, sameApproverRules } from "./approval-flows";
import { flag, listFrom, ownCode, shortNames, trimmed } from "./body";
import { FlowDuration } from "./flow-duration";
import { requestType } from "./request-types";
import { stepActions } from "./shared-lists";
import { permissionName, StepResolverInput } from "./step-resolver-bodies";
import { oneOf, record, wrong } from "./values";

const StepEscalationInput = record({
  to: v.variant("kind", [StepResolverInput, assigneeManager], wrong("INVALID_VALUE")),
  repeatEvery: v.nullable(FlowDuration),
});

const FlowStepInput = record({
  key: ownCode,
  ...shortNames,
  action: oneOf(stepActions),
  resolver: StepResolverInput,
  fallback: v.nullable(StepResolverInput),
  decidePermissions: v.nullable(v.array(permissionName, wrong("INVALID_VALUE"))),
  sla: v.nullable(FlowDuration),
  escalation: v.nullable(StepEscalationInput),
});

const flow = record({
  steps: listFrom(1, 6, FlowStepInput),
  sameApprover: v.optional(oneOf(sameApproverRules), "auto_close"),
});

export const CreateApprovalFlow = record({
  requestType,
  variant: v.nullish(trimmed(60), null),
  flow,
});
export type CreateApprovalFlow = v.InferInput<typeof CreateApprovalFlow>;
export const ChangeApprovalFlow = record({ flow });
export type ChangeApprovalFlow = v.InferInput<typeof ChangeApprovalFlow>;

export const ApprovalFlowQuery = record({ requestType: v.optional(requestType), includeArchived: v.optional(flag) });
export type ApprovalFlowQuery = v.InferInput<typeof ApprovalFlowQuery>;
