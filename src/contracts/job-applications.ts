import * as v from "valibot";
import { person } from "./candidates";
import { InterviewRound } from "./interviews";
import { applicationStages } from "./pipeline";
import { applicationSources } from "./shared-lists";
import { code, id, instant, nullableId, nullableInstant, nullableText, record, stored } from "./values";

export const screeningResults = ["suitable", "maybe", "unsuitable"] as const;

const application = {
  ...stored,
  vacancyId: id,
  candidateId: id,
  source: code(applicationSources),
  referredByEmployeeId: nullableId,
  stage: code(applicationStages),
  stageBeforeClose: v.nullable(code(applicationStages)), // where it stood when it was rejected or withdrawn
  screeningResult: v.nullable(code(screeningResults)),
  knockoutFailed: v.boolean(),
  rejectionReasonCode: nullableText,
  cvFileId: nullableId,
  coverNote: nullableText,
  // As it came with the application; the candidate's record may know better by now.
  submittedContact: v.nullable(
    record({ fullName: v.optional(nullableText), phone: v.optional(nullableText), email: v.optional(nullableText) }),
  ),
  internal: v.boolean(),
  reachedShortListAt: nullableInstant,
  hireDecidedAt: nullableInstant,
  hiredEmployeeId: nullableId,
  stageChangedAt: instant,
  candidate: record(person),
  offerId: nullableId,
};

export const JobApplicationSummary = record(application);
export type JobApplicationSummary = v.InferOutput<typeof JobApplicationSummary>;

export const JobApplication = record({
  ...application,
  answers: v.array(
    record({ questionId: id, textAr: v.string(), textEn: v.string(), answer: v.union([v.boolean(), v.string()]) }),
  ),
  rounds: v.array(InterviewRound),
});
export type JobApplication = v.InferOutput<typeof JobApplication>;

/** Each application of a move of many is moved or fails by itself. */
export const BulkOutcome = record({ decided: v.array(id), failed: v.array(record({ id, code: v.string() })) });
export type BulkOutcome = v.InferOutput<typeof BulkOutcome>;
