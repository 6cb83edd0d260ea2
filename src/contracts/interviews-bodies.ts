import * as v from "valibot";
import { listFrom, reasonFields, trimmed, wholeFrom } from "./body";
import { candidateMessageChannels } from "./candidate-messages";
import { interviewKinds, interviewModes, interviewRecommendations } from "./interviews";
import { id, instant, oneOf, record } from "./values";

const notifyCandidate = v.optional(record({ channel: oneOf(candidateMessageChannels) }));

export const CreateInterviewRound = record({
  kind: oneOf(interviewKinds),
  evaluationFormId: id,
  scheduledAt: v.optional(instant),
  durationMinutes: v.optional(wholeFrom(10, 600), 60),
  locationKind: oneOf(interviewModes),
  branchId: v.optional(id),
  locationText: v.optional(trimmed(200)),
  panelistUserIds: listFrom(0, 6, id),
  notifyCandidate,
});
export type CreateInterviewRound = v.InferInput<typeof CreateInterviewRound>;

export const CancelInterviewRound = record({ notifyCandidate, ...reasonFields });
export type CancelInterviewRound = v.InferInput<typeof CancelInterviewRound>;

export const EvaluationScores = v.record(v.string(), wholeFrom(1, 5));

const sheet = {
  scores: EvaluationScores,
  recommendation: oneOf(interviewRecommendations),
  comment: v.optional(trimmed(2000)),
  ...reasonFields,
};

/** `panelistUserId` is given by who enters another's sheet from paper. */
export const SubmitInterviewScore = record({ ...sheet, panelistUserId: v.optional(id) });
export type SubmitInterviewScore = v.InferInput<typeof SubmitInterviewScore>;
export const CorrectInterviewScore = record(sheet);
export type CorrectInterviewScore = v.InferInput<typeof CorrectInterviewScore>;
