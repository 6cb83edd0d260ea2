import type { Target } from "../client/kit/link";
import type { WorkItem } from "../contracts/work-items";
import { objectIn, textIn } from "./free-json";

/** The tabs of the inbox. */
export const workItemBuckets = ["decide", "todo", "desk", "info"] as const;
export type WorkItemBucket = (typeof workItemBuckets)[number];

/** `inbox.leave.decide` is about leave and asks for a decision. */
export function partsOfTitleKey(titleKey: string) {
  const [, area = "", verb = ""] = titleKey.split(".");
  return { area, verb };
}

type Sorted = Pick<WorkItem, "category" | "requestType" | "kind" | "sourceType" | "titleKey">;

export function workItemBucket({ category, requestType, kind, sourceType, titleKey }: Sorted): WorkItemBucket {
  if (category === "info") return "info";
  if (requestType === "ticket") return "desk";
  const isDecision =
    kind === "task"
      ? ["internalAccessRequest", "payrollPolicyProposal"].includes(sourceType) ||
        (sourceType === "payrollRun" && titleKey === "inbox.payrollRun.hr_review")
      : ["decide", "escalated"].includes(partsOfTitleKey(titleKey).verb);
  return isDecision ? "decide" : "todo";
}

/** A question at the service desk is for whoever has taken it. */
export const isMineToAct = (bucket: WorkItemBucket, claimedBy: string | null, myUserId: string) =>
  bucket === "desk" ? claimedBy === null || claimedBy === myUserId : bucket !== "info";

/** What the item's digest tells of its source. */
export function parseWorkItemSummary(summary: unknown) {
  const { refNo, subject, line } = objectIn(summary) ?? {};
  const { fromDate, from, toDate, to } = objectIn(objectIn(line)?.params) ?? {};
  const person = objectIn(subject);
  const dates = { from: textIn(fromDate) ?? textIn(from), to: textIn(toDate) ?? textIn(to) };
  return {
    refNo: textIn(refNo) ?? null,
    subject: typeof person?.nameAr === "string" ? { nameAr: person.nameAr, nameEn: textIn(person.nameEn) } : null,
    dates: dates.from && dates.to ? { from: dates.from, to: dates.to } : null,
  };
}
export type WorkItemSummary = ReturnType<typeof parseWorkItemSummary>;

/** The screen on which an item without a request is done; none for a source that this client does not know. */
export function screenRouteOfWorkItem(item: WorkItem, ownEmployeeId?: string | null) {
  const { sourceType, sourceId, requestId, params, subjectEmployeeId } = item;
  const { jobApplicationId: applicationId, terminationId } = params;
  const exit: Target = terminationId
    ? { to: "/offboarding/$terminationId", params: { terminationId } }
    : { to: "/offboarding" };
  const routes: { [sourceType: string]: Target | undefined } = {
    expiryAlert: { to: "/expiry-alerts/$expiryAlertId", params: { expiryAlertId: sourceId } },
    payrollRun: { to: "/payroll/$runId", params: { runId: sourceId } },
    payrollPolicyProposal: { to: "/settings" },
    mission: { to: ownEmployeeId && subjectEmployeeId === ownEmployeeId ? "/my-missions" : "/missions" },
    letter: { to: "/letters" },
    onboardingTask: { to: "/recruitment/onboarding" },
    interviewEvaluation: applicationId
      ? { to: "/recruitment/applications/$applicationId", params: { applicationId } }
      : { to: "/recruitment" },
    internalAccessRequest: { to: "/settings" },
    disciplinaryAction: { to: "/my-discipline" },
    violation: { to: "/discipline" },
    clearanceItem: exit,
    termination: exit,
    request: { to: "/me/requests/$requestId", params: { requestId: requestId ?? sourceId } },
  };
  return routes[sourceType];
}
