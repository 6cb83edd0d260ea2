import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { Request } from "../contracts/requests";
import type { RequestListQuery } from "../contracts/requests-bodies";
import { pageOf } from "../contracts/values";

export const requestsQueryKey = ["requests"];

/** The user's own requests, or those of others that the user may see. */
export const listRequests = (mine: boolean, query: Omit<Partial<RequestListQuery>, "limit"> = {}) =>
  api.get(mine ? path`/me/requests` : path`/requests`, pageOf(Request), { query: { ...query, limit: 50 } });
