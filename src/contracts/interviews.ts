import * as v from "valibot";
import { code, id, instant, names, nullableId, nullableInstant, nullableText, record, stored, whole } from "./values";

export const interviewKinds = ["phone", "technical", "manager", "management", "other"] as const;
export const interviewModes = ["branch", "phone", "online"] as const;
export const interviewRoundStatuses = ["planned", "scheduled", "held", "cancelled", "no_show"] as const;
export const interviewRecommendations = ["strong_yes", "yes", "no", "strong_no"] as const;

export const EvaluationCriterion = record({ key: v.string(), ar: nullableText, en: nullableText, weight: whole });

export const PanelistOption = record({ userId: id, ...names });
export type PanelistOption = v.InferOutput<typeof PanelistOption>;

export const InterviewRound = record({
  ...stored,
  jobApplicationId: id,
  position: whole,
  kind: code(interviewKinds),
  evaluationFormId: id,
  scheduledAt: nullableInstant,
  durationMinutes: whole,
  locationKind: code(interviewModes),
  branchId: nullableId,
  locationText: nullableText,
  status: code(interviewRoundStatuses),
  panelists: v.array(record({ userId: id, ...names, submitted: v.boolean() })),
  criteria: v.array(EvaluationCriterion), // as the form had them when the round was planned
});
export type InterviewRound = v.InferOutput<typeof InterviewRound>;

/** One panelist's sheet. */
export const InterviewScore = record({
  id,
  interviewRoundId: id,
  panelistUserId: id,
  enteredByUserId: id,
  scores: v.record(v.string(), whole),
  recommendation: code(interviewRecommendations),
  comment: nullableText,
  correctsId: nullableId,
  createdAt: instant,
});
export type InterviewScore = v.InferOutput<typeof InterviewScore>;

export const InterviewScores = record({
  data: v.array(InterviewScore),
  summary: record({
    count: whole,
    criteria: v.array(record({ key: v.string(), average: v.nullable(v.number()) })),
    overall: v.nullable(v.number()),
    recommendations: v.record(v.string(), whole),
  }),
});
export type InterviewScores = v.InferOutput<typeof InterviewScores>;
