import type { Permission } from "./permissions";
import { code, listOf, record } from "./values";

/** Recurring jobs that the server prepares as a plan. The menu loads this file: it stays small. */
export const assistantRecipeKeys = ["payrollReadiness", "probationThisMonth", "remindMissing"] as const;
export type AssistantRecipeKey = (typeof assistantRecipeKeys)[number];

/** Any one of the permissions is enough. */
export const assistantRecipes: Record<AssistantRecipeKey, { anyOf: Permission[] }> = {
  payrollReadiness: { anyOf: ["payrollRun.prepare"] },
  probationThisMonth: { anyOf: ["probationReview.read"] },
  remindMissing: {
    anyOf: [
      "employeeDocument.read",
      "approvalFlow.manage",
      "request.read",
      "dailyAttendance.read",
      "announcement.readReceipts",
    ],
  },
};

export const reminderKinds = [
  "missingDocument",
  "overdueApproval",
  "missingPunch",
  "unreadAnnouncement",
  "probationDecision",
] as const;

/** Those that the user may start. */
export const HomeRecipeList = listOf(record({ key: code(assistantRecipeKeys) }));
