/*
 * Talks to the API about letters and letter types, and wraps the reads as cached queries for the
 * pages. Plain functions make the calls; the query definitions add a cache key, an order or filter
 * and, for the lists of letters, polling while a file is being made. The letter queries share one
 * key prefix, so a single invalidation reaches them all. Calls that change an existing letter or
 * type send its version along, so callers must pass the object as last loaded.
 */
import { type QueryClient, queryOptions, useQuery } from "@tanstack/react-query";
import { listLeaveRequests, listMyLeaveRequests } from "../../attendance/leave-requests-data";
import { useCommand } from "../../client/api/command";
import { apiDownload, saveDownload } from "../../client/api/files";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api, apiRequest } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import { Letter, LetterPreview, LetterType } from "../../contracts/letters";
import type {
  ChangeLetterType,
  LetterListQuery,
  LetterRequestData,
  LetterTypeInput,
  PreviewLetterRequest,
} from "../../contracts/letters-bodies";
import { listOf } from "../../contracts/values";
import { listMyRequestsOfType, refreshRequests } from "../requests-data";

/**
 * Keys match by their beginning: a query of letters or types must start with this one, or
 * refreshLetters passes it by.
 */
export const lettersQueryKey = ["letters"];

/** After every change of a letter or of a type: letters at once, the requests behind them in the background. */
export async function refreshLetters(cache: QueryClient) {
  // Awaiting this keeps the caller waiting until the letter queries on screen have been fetched
  // again.
  await cache.invalidateQueries({ queryKey: lettersQueryKey });
  void refreshRequests(cache);
}

export const listLetterTypes = (includeArchived = false) =>
  api.get(path`/letter-types`, listOf(LetterType), { query: includeArchived ? { includeArchived: "true" } : {} });
export const createLetterType = (body: LetterTypeInput) => api.post(path`/letter-types`, LetterType, { body });
export const updateLetterType = ({ id, version }: LetterType, body: ChangeLetterType) =>
  api.patch(path`/letter-types/${id}`, LetterType, { body, ifMatch: version });
export const archiveLetterType = ({ id, version }: LetterType) =>
  apiRequest("POST", path`/letter-types/${id}/archive`, { body: {}, ifMatch: version });

export const listLetters = (filters: LetterListQuery = {}) => fetchAllPages(path`/letters`, Letter, filters);
export const listMyLetters = () => fetchAllPages(path`/me/letters`, Letter);

export type LetterMove = "render" | "stamped-ready" | "handed-over" | "revoke";
/**
 * The move is the last part of the address as well, so its spelling must stay what the server
 * expects.
 */
export const moveLetter = ({ id, version }: Letter, move: LetterMove, body: ReasonInput = {}) =>
  api.post(path`/letters/${id}/${move}`, Letter, { body, ifMatch: version });

export const downloadLetterFile = (id: string) => apiDownload(path`/letters/${id}/file`);
export const downloadMyLetterFile = (id: string) => apiDownload(path`/me/letters/${id}/file`);

/** How the letter would look, without a number or a salary. */
export const previewLetterRequest = (data: LetterRequestData) =>
  api.post(path`/me/requests/preview`, LetterPreview, {
    body: { type: "letter", data } satisfies PreviewLetterRequest,
  });

/**
 * The flag is part of the key because the lists with and without archived types are different
 * answers.
 */
export const letterTypesQuery = (includeArchived = false) =>
  queryOptions({
    queryKey: [...lettersQueryKey, "types", includeArchived],
    queryFn: () => listLetterTypes(includeArchived),
    staleTime: 60_000,
  });
export const useLetterTypes = (includeArchived = false) => useQuery(letterTypesQuery(includeArchived));

/** A new letter's file takes a moment, and nobody should have to ask whether it is there. One that is late is left alone. */
function whileRendering({ state: { data = [] } }: { state: { data?: Letter[] } }) {
  // A letter updated 10 seconds ago is asked for every 2 seconds; after 60 seconds the result is
  // false, which stops the polling. The age is measured by the browser's clock against the
  // server's timestamp.
  const isNew = ({ status, updatedAt }: Letter) =>
    status === "rendering" && Date.now() - Date.parse(updatedAt) < 60_000;
  return data.some(isNew) && 2_000;
}

export const lettersQuery = (status: Letter["status"] | "") =>
  queryOptions({
    queryKey: [...lettersQueryKey, "all", status],
    queryFn: () => listLetters(status ? { status } : {}),
    select: newestFirst,
    refetchInterval: whileRendering,
  });
/**
 * Sorts a copy, since sort works in place and the array belongs to the cache. Being one constant
 * function, it runs again only when the data changes, not at each render.
 */
const newestFirst = (letters: Letter[]) =>
  [...letters].sort((one, other) => other.createdAt.localeCompare(one.createdAt));

export const myLettersQuery = queryOptions({
  queryKey: [...lettersQueryKey, "mine"],
  queryFn: listMyLetters,
  refetchInterval: whileRendering,
  select: (letters) => [...letters].sort((one, other) => other.issuedOn.localeCompare(one.issuedOn)),
});

/** Letters that the user has asked for and does not have. */
export const myLetterRequestsQuery = queryOptions({
  queryKey: [...lettersQueryKey, "myRequests"],
  queryFn: () => listMyRequestsOfType("letter"),
  select: (requests) => requests.filter(({ status }) => ["pending", "returned", "rejected"].includes(status)),
});

/** The leave that a letter can be about. No employee stands for the user. */
export const leaveForLetterQuery = (employeeId: string | null) =>
  queryOptions({
    queryKey: ["leave", "forLetter", employeeId ?? "mine"],
    // This key starts with "leave", so refreshLetters does not touch it. The filter runs before
    // caching, so the cache holds approved leave only.
    queryFn: async () => {
      const requests = await (employeeId ? listLeaveRequests({ employeeId }) : listMyLeaveRequests());
      return requests.filter(({ status }) => status === "approved");
    },
  });

/** Saves a letter's file: `download.run(letter)`. */
export const useLetterDownload = (mine: boolean) =>
  useCommand({
    send: async ({ id, referenceNo }: Letter) =>
      saveDownload(await (mine ? downloadMyLetterFile : downloadLetterFile)(id), `${referenceNo}.pdf`),
    // A download changes nothing that is cached, so there is nothing to fetch again.
    refresh: async () => {},
  });
