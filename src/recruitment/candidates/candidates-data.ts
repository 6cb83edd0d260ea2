/*
 * Reads and changes the bank of candidates and suggests some of them for a vacancy. The full list
 * is gathered from all its pages, while suggestions come in a single answer. Flagging, unflagging
 * and erasing go through `act`, which sends the version the caller holds and answers with the
 * candidate as changed.
 */
import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../../client/api/pages";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import { Candidate, CandidateSummary } from "../../contracts/candidates";
import type { CandidateListQuery, CreateCandidate } from "../../contracts/candidates-bodies";
import { listOf } from "../../contracts/values";
import { recruitmentKeys } from "../recruitment-data";

type Given = Pick<Candidate, "id" | "version">;

export const listCandidates = (filters: CandidateListQuery = {}) =>
  fetchAllPages(path`/candidates`, CandidateSummary, filters);
export const getCandidate = (id: string) => api.get(path`/candidates/${id}`, Candidate);
export const createCandidate = (body: CreateCandidate) => api.post(path`/candidates`, Candidate, { body });
/** Who of the candidate bank might fit a vacancy. */
export const listVacancySuggestions = (vacancyId: string) =>
  api.get(path`/vacancies/${vacancyId}/suggestions`, listOf(CandidateSummary));

const act =
  (action: "flag" | "unflag" | "erase") =>
  ({ id, version }: Given, body: object) =>
    api.post(path`/candidates/${id}/${action}`, Candidate, { body, ifMatch: version });
/**
 * The note is trimmed, and one that is empty or just spaces is left undefined: "  " counts as no
 * note.
 */
export const flagCandidate = (candidate: Given, reason: ReasonInput, note: string) =>
  act("flag")(candidate, { note: note.trim() || undefined, ...reason });
export const unflagCandidate = (candidate: Given, reason: ReasonInput) => act("unflag")(candidate, reason);
export const eraseCandidate = (candidate: Given, reason: ReasonInput) => act("erase")(candidate, reason);

/**
 * Each search text has its own cache entry, so going back to an earlier text can show its result
 * at once. An empty text asks for all candidates.
 */
export const candidatesQuery = (search: string) =>
  queryOptions({
    queryKey: [...recruitmentKeys, "candidates", search],
    queryFn: () => listCandidates({ q: search || undefined }),
  });
export const candidateQuery = (id: string) =>
  queryOptions({ queryKey: [...recruitmentKeys, "candidate", id], queryFn: () => getCandidate(id) });
export const suggestionsQuery = (vacancyId: string) =>
  queryOptions({
    queryKey: [...recruitmentKeys, "suggestions", vacancyId],
    queryFn: () => listVacancySuggestions(vacancyId),
  });
