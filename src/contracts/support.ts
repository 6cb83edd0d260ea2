import * as v from "valibot";
import { code, id, instant, nullableId, nullableInstant, record, whole } from "./values";

export const supportTicketCategories = [
  "question",
  "bug",
  "payroll_help",
  "data_change",
  "device",
  "billing",
  "feature_request",
  "access",
  "other",
] as const;
export const supportTicketPriorities = ["low", "normal", "high", "urgent"] as const;
/** What the company itself may choose. */
export const supportTicketUrgencies = ["normal", "urgent"] as const;
export const supportTicketStatuses = ["open", "in_progress", "waiting_customer", "resolved", "closed"] as const;
export const supportMessageAuthors = ["company", "zarnel"] as const;

export const supportFileTypes = ["image/png", "image/jpeg", "image/webp"] as const;
export const supportFileMaxBytes = 5_242_880;

/** How the service's maker works: only `ticketFilesMax` binds a form here. */
export const vendorConsoleLimits = {
  tenantSessionHours: 4,
  handoffSeconds: 60,
  invoiceDueDays: 14,
  overdueBannerDays: 7,
  resolvedAutoCloseDays: 7,
  accessRequestExpiryDays: 7,
  ticketMessageMax: 4000,
  ticketFilesMax: 3,
};

const ticket = {
  id,
  number: v.string(),
  category: code(supportTicketCategories),
  priority: code(supportTicketPriorities),
  subject: v.string(),
  status: code(supportTicketStatuses),
  openedByUserId: nullableId,
  createdAt: instant,
  updatedAt: instant,
  firstResponseAt: nullableInstant,
  resolvedAt: nullableInstant,
  closedAt: nullableInstant,
  reopenedFromId: nullableId, // the closed ticket that this one continues
  version: whole,
};
export const SupportTicket = record(ticket);
export type SupportTicket = v.InferOutput<typeof SupportTicket>;

export const SupportTicketMessage = record({
  id,
  author: code(supportMessageAuthors),
  authorUserId: nullableId,
  body: v.string(),
  fileIds: v.array(id),
  createdAt: instant,
});
export type SupportTicketMessage = v.InferOutput<typeof SupportTicketMessage>;

export const SupportTicketDetail = record({ ...ticket, messages: v.array(SupportTicketMessage) });
export type SupportTicketDetail = v.InferOutput<typeof SupportTicketDetail>;

export const SupportFile = record({ id, contentType: v.string(), sizeBytes: whole, originalName: v.string() });
export type SupportFile = v.InferOutput<typeof SupportFile>;
