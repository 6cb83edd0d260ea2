import { queryOptions } from "@tanstack/react-query";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import { OnboardingTask } from "../../contracts/onboarding";
import type { IssueOnboardingCustody } from "../../contracts/onboarding-bodies";
import { listOf } from "../../contracts/values";
import { recruitmentKeys } from "../recruitment-data";

type Given = Pick<OnboardingTask, "id" | "version">;

export const listOnboardingTasks = (filters: { status?: OnboardingTask["status"] } = {}) =>
  api.get(path`/onboarding-tasks`, listOf(OnboardingTask), { query: filters });

const act =
  (action: "complete" | "skip" | "issue-custody") =>
  ({ id, version }: Given, body: object) =>
    api.post(path`/onboarding-tasks/${id}/${action}`, OnboardingTask, { body, ifMatch: version });
export const completeOnboardingTask = (task: Given, note: string) =>
  act("complete")(task, { note: note.trim() || undefined });
export const skipOnboardingTask = (task: Given, reason: ReasonInput) => act("skip")(task, reason);
export const issueOnboardingCustody = (task: Given, body: IssueOnboardingCustody) => act("issue-custody")(task, body);

/** The empty text stands for every status. */
export const onboardingTasksQuery = (status: OnboardingTask["status"] | "") =>
  queryOptions({
    queryKey: [...recruitmentKeys, "onboarding", status || "all"],
    queryFn: () => listOnboardingTasks({ status: status || undefined }),
  });
