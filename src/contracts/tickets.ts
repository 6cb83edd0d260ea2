import * as v from "valibot";
import { FlowDuration } from "./flow-duration";
import { code, id, names, nullableInstant, record, stored, whole } from "./values";

export const ticketStatuses = ["open", "in_progress", "waiting_requester", "resolved", "closed"] as const;
export const ticketPriorities = ["normal", "urgent"] as const;
export const ticketBodyMaxLength = 4000;

/** A question to HR. */
export const Ticket = record({
  ...stored,
  requestId: id,
  employeeId: id,
  ticketCategoryId: id,
  subject: v.string(),
  body: v.string(),
  attachmentFileIds: v.array(id),
  priority: code(ticketPriorities),
  status: code(ticketStatuses),
  firstResponseAt: nullableInstant,
  resolvedAt: nullableInstant,
  closedAt: nullableInstant,
  reopenCount: whole,
});
export type Ticket = v.InferOutput<typeof Ticket>;

export const TicketCategory = record({
  ...stored,
  code: v.string(),
  ...names,
  workQueueId: id, // the people who answer
  responseTarget: FlowDuration,
  resolutionTarget: FlowDuration,
  allowAttachments: v.boolean(),
  active: v.boolean(),
  isSystem: v.boolean(),
  archivedAt: nullableInstant,
});
export type TicketCategory = v.InferOutput<typeof TicketCategory>;
