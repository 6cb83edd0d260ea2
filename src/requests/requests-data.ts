import { type QueryClient, queryOptions, useQueryClient } from "@tanstack/react-query";
import { useCommand } from "../client/api/command";
import { isApiError } from "../client/api/errors";
import { fetchAllPages, growingQuery, pageRows } from "../client/api/pages";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import type { ReasonInput } from "../contracts/body";
import type { RequestType } from "../contracts/request-types";
import {
  BulkDecisionResult,
  Request,
  RequestComment,
  type RequestStatus,
  WorkItemContext,
} from "../contracts/requests";
import type {
  BulkDecisionInput,
  ConfirmRequest,
  DecideRequest,
  MyRequestInput,
  RequestCommentInput,
  RequestInput,
  RequestListQuery,
} from "../contracts/requests-bodies";
import { pageOf } from "../contracts/values";
import { inboxQueryKey, requestsQueryKey } from "./counts-data";

/** After every move of a request: it, the lists that it stands in, and the inbox with its counts. */
export async function refreshRequests(cache: QueryClient) {
  await Promise.all([requestsQueryKey, inboxQueryKey].map((queryKey) => cache.invalidateQueries({ queryKey })));
}

/** After a comment: the request alone. */
export const refreshRequest = (cache: QueryClient, id: string) =>
  cache.invalidateQueries({ queryKey: [...requestsQueryKey, "one", id] });

/** What becomes of a move. */
export type MoveEnd = {
  /** Gets the request as the move has left it. */
  onDone: (moved: Request) => void;
  /** Somebody else was faster, so the request is read again: that may take away what asked for the move. */
  onLate: () => void;
};

/** One move of a request. Its end is told before the lists are read again: they may take the whole page away. */
export function useRequestMove<Input = void>(send: (input: Input) => Promise<Request>, { onDone, onLate }: MoveEnd) {
  const cache = useQueryClient();
  return useCommand({
    send: async (input: Input) => {
      try {
        const moved = await send(input);
        onDone(moved);
        return moved;
      } catch (error) {
        if (lateCodes.some((code) => isApiError(error, code))) {
          onLate();
          void refreshRequests(cache);
        }
        throw error;
      }
    },
    refresh: refreshRequests,
  });
}
const lateCodes = ["VERSION_MISMATCH", "REQUEST_INVALID_TRANSITION", "REQUEST_STEP_NOT_ALLOWED"];

/** `mine` asks for the user's own requests, which needs no right to read others'. */
export const listRequests = (mine: boolean, filters: RequestListQuery = {}) =>
  api.get(mine ? path`/me/requests` : path`/requests`, pageOf(Request), { query: { ...filters, limit: 50 } });

export const listMyRequestsOfType = (type: RequestType) => fetchAllPages(path`/me/requests`, Request, { type });

export const listRequestsOfType = (type: RequestType, status?: RequestStatus) =>
  fetchAllPages(path`/requests`, Request, { type, status });

export const fetchRequest = (id: string, mine = false) =>
  api.get(mine ? path`/me/requests/${id}` : path`/requests/${id}`, Request);

/** What a decider reads before deciding; refused to everybody else. */
export const fetchRequestContext = (id: string) => api.get(path`/requests/${id}/context`, WorkItemContext);

export const fileMyRequest = (type: RequestType, data: unknown) =>
  api.post(path`/me/requests`, Request, { body: { type, data } satisfies MyRequestInput });

type Filing = Pick<RequestInput, "type" | "subjectEmployeeId" | "data">;
/** Files a request for an employee. An approval given with it takes the first step at once. */
export const fileRequest = (filing: Filing, approval?: DecideRequest) =>
  api.post(path`/requests`, Request, {
    body: { ...filing, ...(approval && { approveNow: true, ...approval }) } satisfies RequestInput,
  });

type Versioned = Pick<Request, "id" | "version">;

export type Decision = "approve" | "reject" | "return" | "acknowledge" | "confirm";
export const decideRequest = ({ id, version }: Versioned, decision: Decision, body: DecideRequest = {}) =>
  api.post(path`/requests/${id}/${decision}`, Request, { body, ifMatch: version });

/** Answers a request and closes it. */
export const resolveRequest = ({ id, version }: Versioned, comment: string) =>
  api.post(path`/requests/${id}/resolve`, Request, { body: { comment }, ifMatch: version });

/** Confirms the end of a mission, on the day it really ended. */
export const confirmRequest = ({ id, version }: Versioned, body: ConfirmRequest = {}) =>
  api.post(path`/requests/${id}/confirm`, Request, { body, ifMatch: version });

export const bulkDecideRequests = (
  requests: Versioned[],
  decision: BulkDecisionInput["decision"],
  reason: ReasonInput = {},
) => {
  const items = requests.map(({ id, version }) => ({ requestId: id, version }));
  return api.post(path`/requests/bulk-decide`, BulkDecisionResult, {
    body: { items, decision, ...reason } satisfies BulkDecisionInput,
  });
};

export const withdrawMyRequest = ({ id, version }: Versioned) =>
  api.post(path`/me/requests/${id}/withdraw`, Request, { body: {}, ifMatch: version });

/** Sends a returned request again. */
export const resubmitMyRequest = ({ id, version }: Versioned) =>
  api.post(path`/me/requests/${id}/resubmit`, Request, { body: {}, ifMatch: version });

/** A comment without a visibility is a requester's own. */
export const addRequestComment = (id: string, { body, visibility }: RequestCommentInput) =>
  visibility
    ? api.post(path`/requests/${id}/comments`, RequestComment, { body: { body, visibility } })
    : api.post(path`/me/requests/${id}/comments`, RequestComment, { body: { body } });

export const requestQuery = (id: string, mine: boolean) =>
  queryOptions({ queryKey: [...requestsQueryKey, "one", id, mine], queryFn: () => fetchRequest(id, mine) });

export const requestContextQuery = (id: string, mine: boolean) =>
  queryOptions({
    queryKey: [...requestsQueryKey, "one", id, mine, "context"],
    queryFn: () => fetchRequestContext(id),
  });

/** The requests of a type that wait for the user's yes or no. */
export const requestsAwaitingMeQuery = (type: RequestType) =>
  queryOptions({
    queryKey: [...requestsQueryKey, "awaiting", type],
    queryFn: () => listRequests(false, { type, awaitingMe: "true", status: "pending" }),
    select: toDecide,
  });
const toDecide = ({ data }: { data: Request[] }) =>
  data.filter(({ steps }) => steps.some(({ status, action }) => status === "active" && action === "decide"));

/** The user's own requests, all or those of a status. */
export const myRequestsQuery = (status: RequestStatus | "") =>
  growingQuery([...requestsQueryKey, "mine", status], (cursor) =>
    listRequests(true, { ...(status && { status }), cursor }),
  );

/** Those of the user's own requests that came back to them for changes. */
export const myReturnedRequestsQuery = (type: RequestType) =>
  queryOptions({
    queryKey: [...requestsQueryKey, "mine", "returned", type],
    queryFn: () => listRequests(true, { type, status: "returned" }),
    select: pageRows,
  });

/** For the home page: those of the user's newest requests that are still on their way. */
export const myOpenRequestsQuery = queryOptions({
  queryKey: [...requestsQueryKey, "mine", "zarneli"],
  queryFn: () => listRequests(true),
  select: ({ data }) => data.filter(({ status }) => status === "pending" || status === "returned"),
});
