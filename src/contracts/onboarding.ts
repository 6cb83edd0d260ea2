import * as v from "valibot";
import { StepResolver } from "./step-resolver";
import { BilingualName, code, day, id, nullableId, nullableInstant, nullableText, record, stored } from "./values";

export const onboardingTaskKinds = ["general", "custody_issue", "job_description_ack"] as const;
export const onboardingTaskStatuses = ["open", "done", "skipped"] as const;

/** What a template plans and a new employee's colleagues then do. */
export const plannedTask = {
  titleAr: nullableText,
  titleEn: nullableText,
  kind: code(onboardingTaskKinds),
  custodyCategoryId: nullableId,
  assignee: StepResolver,
};

export const OnboardingTask = record({
  ...stored,
  ...plannedTask,
  employeeId: id,
  employee: BilingualName,
  jobApplicationId: id,
  dueOn: day,
  status: code(onboardingTaskStatuses),
  overdue: v.boolean(),
  custodyAssignmentId: nullableId,
  completedAt: nullableInstant,
  skipReasonCode: nullableText,
  workItemId: nullableId,
});
export type OnboardingTask = v.InferOutput<typeof OnboardingTask>;
