import * as v from "valibot";
import { reasonFields, trimmed, wholeFrom } from "./body";
import { onboardingTaskStatuses } from "./onboarding";
import { custodyConditions } from "./shared-lists";
import { StepResolverInput } from "./step-resolver-bodies";
import { id, oneOf, record } from "./values";

const note = v.optional(trimmed(500));

export const CompleteOnboardingTask = record({ note });
export type CompleteOnboardingTask = v.InferInput<typeof CompleteOnboardingTask>;

export const ReassignOnboardingTask = record({ assignee: StepResolverInput, ...reasonFields });
export type ReassignOnboardingTask = v.InferInput<typeof ReassignOnboardingTask>;

export const IssueOnboardingCustody = record({
  custodyItemId: id,
  quantity: v.optional(wholeFrom(1, 100_000), 1),
  condition: oneOf(custodyConditions),
  note,
});
export type IssueOnboardingCustody = v.InferInput<typeof IssueOnboardingCustody>;

export const OnboardingTaskListQuery = record({
  employeeId: v.optional(id),
  status: v.optional(oneOf(onboardingTaskStatuses)),
});
export type OnboardingTaskListQuery = v.InferInput<typeof OnboardingTaskListQuery>;
