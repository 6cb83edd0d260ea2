import type { WorkItem } from "../contracts/work-items";

export type WorkItemBucket = "decide" | "todo" | "desk" | "info";

const decidedTasks = ["internalAccessRequest", "payrollPolicyProposal"];

/** The tab of the inbox that an item lies under. */
export function workItemBucket(item: WorkItem): WorkItemBucket {
  const { category, requestType, kind, sourceType, titleKey } = item;
  if (category === "info") return "info";
  if (requestType === "ticket") return "desk";
  if (kind === "task") {
    const isDecided = decidedTasks.includes(sourceType);
    const isHrReview = sourceType === "payrollRun" && titleKey === "inbox.payrollRun.hr_review";
    return isDecided || isHrReview ? "decide" : "todo";
  }
  return ["decide", "escalated"].includes(titleKey.split(".")[2] ?? "") ? "decide" : "todo";
}

export const isMineToAct = (bucket: WorkItemBucket, claimedBy: string | null, myUserId: string) =>
  bucket !== "info" && (bucket !== "desk" || claimedBy === null || claimedBy === myUserId);

type Subject = { nameAr: string; nameEn?: string };
type Summary = {
  refNo?: unknown;
  subject?: { nameAr?: unknown } | null;
  line?: { params?: Record<string, string | undefined> | null } | null;
} | null;

/** What a list shows of an item's digest, which the server may word as it likes. */
export function parseWorkItemSummary(summary: unknown) {
  const { refNo, subject, line } = (typeof summary === "object" && (summary as Summary)) || {};
  const params = line?.params ?? {};
  const from = params.fromDate || params.from;
  const to = params.toDate || params.to;
  return {
    refNo: typeof refNo === "string" ? refNo : null,
    subject: typeof subject?.nameAr === "string" ? (subject as Subject) : null,
    dates: from && to ? { from, to } : null,
  };
}
