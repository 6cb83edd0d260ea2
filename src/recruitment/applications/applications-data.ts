/*
 * Holds the requests that take a job application from being added to a vacancy through to hiring,
 * along with messages to candidates and two cached queries. Steps on a single application send the
 * version the caller holds and, except for the conversion, answer with the changed application.
 * Nothing here touches the cache after a change: the caller has to store the answer or invalidate
 * the keys, or the screens keep showing the older state.
 */
import { queryOptions } from "@tanstack/react-query";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import { CandidateMessage, MessagePreview } from "../../contracts/candidate-messages";
import type { MessagePreviewQuery, SendCandidateMessage } from "../../contracts/candidate-messages-bodies";
import { BulkOutcome, JobApplication, JobApplicationSummary } from "../../contracts/job-applications";
import type { AddApplication } from "../../contracts/job-applications-bodies";
import { HireResult } from "../../contracts/job-offers";
import type { HireBody } from "../../contracts/job-offers-bodies";
import type { PipelineStage } from "../../contracts/pipeline";
import { listOf } from "../../contracts/values";
import { recruitmentKeys } from "../recruitment-data";

type Given = Pick<JobApplication, "id" | "version">;

export const listVacancyApplications = (vacancyId: string) =>
  api.get(path`/vacancies/${vacancyId}/applications`, listOf(JobApplicationSummary));
/** `override` adds a candidate who is marked as not to be contacted. */
export const addApplication = (
  vacancyId: string,
  candidateId: string,
  options: Omit<AddApplication, "candidateId" | "source"> = {},
) =>
  api.post(path`/vacancies/${vacancyId}/applications`, JobApplication, {
    body: { candidateId, source: "manual", ...options },
  });
/**
 * Moves many applications in one request. No versions go along, unlike with `moveApplication`, and
 * the answer is an outcome for the whole request instead of the changed applications.
 */
export const bulkMoveApplications = (vacancyId: string, applicationIds: string[], stage: PipelineStage) =>
  api.post(path`/vacancies/${vacancyId}/applications/bulk-move`, BulkOutcome, { body: { applicationIds, stage } });

export const getApplication = (id: string) => api.get(path`/applications/${id}`, JobApplication);

/**
 * Shared by the steps that differ just in the last part of the path and in the body. A new step
 * fits here if it too answers with the application.
 */
const act =
  (action: "screen" | "move" | "reject" | "hire-decision") =>
  ({ id, version }: Given, body: object) =>
    api.post(path`/applications/${id}/${action}`, JobApplication, { body, ifMatch: version });
export const screenApplication = (
  application: Given,
  result: NonNullable<JobApplication["screeningResult"]>,
  reason: ReasonInput = {},
) => act("screen")(application, { result, ...reason });
export const moveApplication = (application: Given, stage: PipelineStage, reason: ReasonInput = {}) =>
  act("move")(application, { stage, ...reason });
/**
 * A reason must be passed here, while screening, moving and the hire decision default to an empty
 * one.
 */
export const rejectApplication = (application: Given, reason: ReasonInput, sendRegret: boolean) =>
  act("reject")(application, { sendRegret, ...reason });
export const recordHireDecision = (application: Given, reason: ReasonInput = {}) =>
  act("hire-decision")(application, reason);
/**
 * Does not go through `act`, because its answer is a `HireResult` and not the application.
 */
export const convertApplication = ({ id, version }: Given, body: HireBody) =>
  api.post(path`/applications/${id}/convert`, HireResult, { body, ifMatch: version });

export const previewCandidateMessage = (query: MessagePreviewQuery) =>
  api.get(path`/candidate-messages/preview`, MessagePreview, { query });
export const sendCandidateMessage = (body: SendCandidateMessage) =>
  api.post(path`/candidate-messages`, CandidateMessage, { body });

/**
 * The list of a vacancy and a single application have separate keys, "applications" and
 * "application", so after a step on one application both may need to be invalidated.
 */
export const vacancyApplicationsQuery = (vacancyId: string) =>
  queryOptions({
    queryKey: [...recruitmentKeys, "applications", vacancyId],
    queryFn: () => listVacancyApplications(vacancyId),
  });
export const applicationQuery = (id: string) =>
  queryOptions({ queryKey: [...recruitmentKeys, "application", id], queryFn: () => getApplication(id) });
