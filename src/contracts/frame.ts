import * as v from "valibot";
import { code, nullableDay, record, whole } from "./values";

// The small records that the signed-in frame reads at every start.

/** On the company's own machine: the backup that is overdue, if it is. */
export const SystemBanner = record({
  kind: v.nullable(code(["backup_overdue"])),
  severity: v.nullable(code(["red", "yellow", "info"])),
});
export type SystemBanner = v.InferOutput<typeof SystemBanner>;

/** Invoices of the service's maker that the company has not paid in time. */
export const InvoiceBanner = record({ overdueCount: whole, oldestDueOn: nullableDay, showBanner: v.boolean() });
export type InvoiceBanner = v.InferOutput<typeof InvoiceBanner>;

/** The user's open work. */
export const InboxCounts = record({
  info: whole,
  action: whole,
  urgent: whole,
  overdue: whole,
  // The tabs of the inbox.
  decide: whole,
  todo: whole,
  desk: whole,
  waiting: whole, // all that wait for the user
});
export type InboxCounts = v.InferOutput<typeof InboxCounts>;

/** The user's notifications that are not read yet. */
export const NotificationCounts = record({ total: whole, action: whole, urgent: whole });
export type NotificationCounts = v.InferOutput<typeof NotificationCounts>;

export const assistantUnavailableReasons = [
  "offline",
  "disabled_by_zarnel",
  "disabled",
  "no_key",
  "key_problem",
  "not_allowed",
  "budget_reached",
] as const;

/** Whether the user can ask the assistant now. */
export const AssistantAvailability = record({
  available: v.boolean(),
  reason: v.nullable(code(assistantUnavailableReasons)),
  showCharacter: v.boolean(), // its pictures
  dailyRemaining: v.nullable(whole), // questions
  canManage: v.boolean(),
});
export type AssistantAvailability = v.InferOutput<typeof AssistantAvailability>;
