/*
 * Holds the requests for the interviews of an application: who can sit on the panel, the rounds,
 * and the scores given in them. Rounds are created under an application but changed by their own
 * id and version, and scores hang on a round. There is no query for the rounds themselves, just
 * for the panel options and the scores.
 */
import { queryOptions } from "@tanstack/react-query";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import type { ReasonInput } from "../../contracts/body";
import { InterviewRound, InterviewScore, InterviewScores, PanelistOption } from "../../contracts/interviews";
import type { CreateInterviewRound, SubmitInterviewScore } from "../../contracts/interviews-bodies";
import { listOf } from "../../contracts/values";
import { recruitmentKeys } from "../recruitment-data";

type Given = Pick<InterviewRound, "id" | "version">;

export const listPanelistOptions = (applicationId: string) =>
  api.get(path`/applications/${applicationId}/panelist-options`, listOf(PanelistOption));
export const createInterviewRound = (applicationId: string, body: CreateInterviewRound) =>
  api.post(path`/applications/${applicationId}/interview-rounds`, InterviewRound, { body });
export const cancelInterviewRound = ({ id, version }: Given, reason: ReasonInput) =>
  api.post(path`/interview-rounds/${id}/cancel`, InterviewRound, { body: reason, ifMatch: version });
/**
 * The mark is itself the last part of the path, so its two values must match the server's routes.
 */
export const markInterviewRound = ({ id, version }: Given, mark: "mark-held" | "mark-no-show") =>
  api.post(path`/interview-rounds/${id}/${mark}`, InterviewRound, { body: {}, ifMatch: version });

export const getInterviewScores = (roundId: string) =>
  api.get(path`/interview-rounds/${roundId}/evaluations`, InterviewScores);
/**
 * Sends no version, as it adds a score and does not change the round. The cached
 * `interviewScoresQuery` of the round is not refreshed here; that is up to the caller.
 */
export const submitInterviewScore = (roundId: string, body: SubmitInterviewScore) =>
  api.post(path`/interview-rounds/${roundId}/evaluations`, InterviewScore, { body });

export const panelistsQuery = (applicationId: string) =>
  queryOptions({
    queryKey: [...recruitmentKeys, "panel", applicationId],
    queryFn: () => listPanelistOptions(applicationId),
  });
export const interviewScoresQuery = (roundId: string) =>
  queryOptions({ queryKey: [...recruitmentKeys, "evaluations", roundId], queryFn: () => getInterviewScores(roundId) });
