import * as v from "valibot";
import { boolean, flag, listFrom, optionalShortNames, trimmed, typeCode } from "./body";
import { FlowDuration } from "./flow-duration";
import { ticketBodyMaxLength, ticketPriorities } from "./tickets";
import { id, oneOf, record } from "./values";

/** The `data` of a ticket's request. */
export const TicketInput = record({
  ticketCategoryId: id,
  subject: trimmed(200),
  body: trimmed(ticketBodyMaxLength),
  attachmentFileIds: v.optional(listFrom(0, 5, id)),
});
export type TicketInput = v.InferInput<typeof TicketInput>;

export const SetTicketPriority = record({ priority: oneOf(ticketPriorities) });
export type SetTicketPriority = v.InferInput<typeof SetTicketPriority>;

const category = {
  ...optionalShortNames,
  responseTarget: v.optional(FlowDuration),
  resolutionTarget: v.optional(FlowDuration),
  allowAttachments: v.optional(boolean),
  active: v.optional(boolean),
};
export const TicketCategoryInput = record({ code: typeCode, ...category, workQueueId: id });
export type TicketCategoryInput = v.InferInput<typeof TicketCategoryInput>;
export const ChangeTicketCategory = record({ ...category, workQueueId: v.optional(id) });
export type ChangeTicketCategory = v.InferInput<typeof ChangeTicketCategory>;

export const TicketCategoryQuery = record({ includeArchived: v.optional(flag) });
export type TicketCategoryQuery = v.InferInput<typeof TicketCategoryQuery>;
