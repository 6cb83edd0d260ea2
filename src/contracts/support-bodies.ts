import * as v from "valibot";
import { listFrom, pageQuery, trimmed } from "./body";
import { supportTicketCategories, supportTicketStatuses, supportTicketUrgencies, vendorConsoleLimits } from "./support";
import { id, oneOf, record } from "./values";

export const SupportTicketQuery = record({ ...pageQuery, status: v.optional(oneOf(supportTicketStatuses)) });
export type SupportTicketQuery = v.InferInput<typeof SupportTicketQuery>;

const message = {
  body: trimmed(vendorConsoleLimits.ticketMessageMax),
  fileIds: v.optional(listFrom(0, vendorConsoleLimits.ticketFilesMax, id), []),
};

export const OpenSupportTicket = record({
  category: oneOf(supportTicketCategories),
  priority: v.optional(oneOf(supportTicketUrgencies), "normal"),
  subject: trimmed(200),
  ...message,
  reopenedFromId: v.nullish(id),
});
export type OpenSupportTicket = v.InferInput<typeof OpenSupportTicket>;

export const ReplyToSupportTicket = record(message);
export type ReplyToSupportTicket = v.InferInput<typeof ReplyToSupportTicket>;
