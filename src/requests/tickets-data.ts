import { path } from "../client/api/path";
import { api } from "../client/api/request";
import type { Request } from "../contracts/requests";
import { Ticket } from "../contracts/tickets";
import type { SetTicketPriority } from "../contracts/tickets-bodies";

/** Asks again after an answer that did not help. */
export const reopenMyRequest = ({ id, version }: Pick<Request, "id" | "version">) =>
  api.post(path`/me/requests/${id}/reopen`, Ticket, { body: {}, ifMatch: version });

/** A ticket goes by the id of its request here. */
export const setTicketPriority = (requestId: string, version: number, priority: SetTicketPriority["priority"]) =>
  api.post(path`/tickets/${requestId}/priority`, Ticket, { body: { priority }, ifMatch: version });
