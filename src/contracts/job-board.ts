import * as v from "valibot";
import { posting } from "./public-vacancy";
import { ScreeningQuestion } from "./screening-questions";
import { BilingualName, code, id, instant, nullableDay, record, stored } from "./values";

export const myApplicationStatuses = ["received", "shortlisted", "offer", "hired", "closed"] as const;
export const referralStatuses = ["received", "in_progress", "hired", "closed"] as const;

/** An open vacancy as employees see it. */
export const InternalVacancy = record({
  id,
  ...posting,
  branch: BilingualName,
  targetStartOn: nullableDay,
  applied: v.boolean(),
  questions: v.array(ScreeningQuestion),
});
export type InternalVacancy = v.InferOutput<typeof InternalVacancy>;

export const MyJobApplication = record({
  id,
  version: stored.version,
  vacancyId: id,
  jobTitle: BilingualName,
  department: BilingualName,
  status: code(myApplicationStatuses),
  submittedAt: instant,
});
export type MyJobApplication = v.InferOutput<typeof MyJobApplication>;

export const MyReferral = record({
  id,
  vacancyId: id,
  jobTitle: BilingualName,
  status: code(referralStatuses),
  submittedAt: instant,
});
export type MyReferral = v.InferOutput<typeof MyReferral>;
