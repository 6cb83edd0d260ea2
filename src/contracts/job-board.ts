import * as v from "valibot";
import { ScreeningQuestion } from "./screening-questions";
import { contractTypes } from "./shared-lists";
import {
  BilingualName,
  currency,
  decimal,
  id,
  instant,
  nullableDay,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

export const myApplicationStatuses = ["received", "shortlisted", "offer", "hired", "closed"] as const;
export const referralStatuses = ["received", "in_progress", "hired", "closed"] as const;

/** What every applicant may read of a vacancy, from inside the company or not. */
export const posting = {
  jobTitle: BilingualName,
  department: BilingualName,
  contractType: v.picklist(contractTypes),
  descriptionAr: nullableText,
  descriptionEn: nullableText,
  qualificationsAr: nullableText,
  qualificationsEn: nullableText,
  experienceYearsMin: v.nullable(whole),
  salaryRange: v.optional(record({ min: decimal, max: decimal, currency })), // only when it is shown
};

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
  status: v.picklist(myApplicationStatuses),
  submittedAt: instant,
});
export type MyJobApplication = v.InferOutput<typeof MyJobApplication>;

export const MyReferral = record({
  id,
  vacancyId: id,
  jobTitle: BilingualName,
  status: v.picklist(referralStatuses),
  submittedAt: instant,
});
export type MyReferral = v.InferOutput<typeof MyReferral>;

export const ReceivedAck = record({ received: v.literal(true) });
