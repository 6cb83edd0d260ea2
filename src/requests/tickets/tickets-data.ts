import { type QueryClient, queryOptions, useQuery } from "@tanstack/react-query";
import * as v from "valibot";
import { ApiRequestError } from "../../client/api/errors";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { Request } from "../../contracts/requests";
import { Ticket, TicketCategory } from "../../contracts/tickets";
import type { SetTicketPriority } from "../../contracts/tickets-bodies";
import { listOf } from "../../contracts/values";
import { objectIn } from "../free-json";
import { fetchRequestContext, listMyRequestsOfType, listRequestsOfType } from "../requests-data";

export const ticketsKey = ["tickets"];

export const refreshTickets = (cache: QueryClient) => cache.invalidateQueries({ queryKey: ticketsKey });

export const listTicketCategories = () => api.get(path`/ticket-categories`, listOf(TicketCategory));

/** Asks again after an answer that did not help. */
export const reopenMyRequest = ({ id, version }: Pick<Request, "id" | "version">) =>
  api.post(path`/me/requests/${id}/reopen`, Ticket, { body: {}, ifMatch: version });

/** A ticket goes by the id of its request here. */
export const setTicketPriority = (requestId: string, version: number, priority: SetTicketPriority["priority"]) =>
  api.post(path`/tickets/${requestId}/priority`, Ticket, { body: { priority }, ifMatch: version });

/** The ticket lies in what the request's deciders are told. */
export async function getTicketOfRequest(requestId: string) {
  const { specific } = await fetchRequestContext(requestId);
  const { success, output } = v.safeParse(Ticket, objectIn(specific)?.ticket);
  if (!success) throw new ApiRequestError(200, "UNEXPECTED_RESPONSE", "");
  return output;
}

export const ticketCategoriesQuery = queryOptions({
  queryKey: [...ticketsKey, "categories"],
  queryFn: listTicketCategories,
  staleTime: 60_000,
});
export const useTicketCategories = () => useQuery(ticketCategoriesQuery);

export const myTicketsQuery = queryOptions({
  queryKey: [...ticketsKey, "mine"],
  queryFn: () => listMyRequestsOfType("ticket"),
  select: (requests) => [...requests].sort((one, other) => other.createdAt.localeCompare(one.createdAt)),
});

/** The user's queues, the oldest question first. */
export const ticketsDeskQuery = (status: "pending" | "completed" | "") =>
  queryOptions({
    queryKey: [...ticketsKey, "desk", status],
    queryFn: () => listRequestsOfType("ticket", status || undefined),
    select: oldestFirst,
  });
const oldestFirst = (requests: Request[]) =>
  [...requests].sort((one, other) => one.createdAt.localeCompare(other.createdAt));

export const ticketOfRequestQuery = (requestId: string) =>
  queryOptions({ queryKey: [...ticketsKey, "one", requestId], queryFn: () => getTicketOfRequest(requestId) });
