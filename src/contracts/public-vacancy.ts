import * as v from "valibot";
import { question } from "./screening-questions";
import { contractTypes } from "./shared-lists";
import { BilingualName, code, currency, decimal, nullableText, record, whole } from "./values";

export const publicCvMaxBytes = 5 * 1024 * 1024;

/** What every applicant may read of a vacancy, from inside the company or not. */
export const posting = {
  jobTitle: BilingualName,
  department: BilingualName,
  contractType: code(contractTypes),
  descriptionAr: nullableText,
  descriptionEn: nullableText,
  qualificationsAr: nullableText,
  qualificationsEn: nullableText,
  experienceYearsMin: v.nullable(whole),
  salaryRange: v.optional(record({ min: decimal, max: decimal, currency })), // only when it is shown
};

/** A vacancy as anybody with its link sees it. */
export const PublicVacancy = record({
  companyName: BilingualName,
  ...posting,
  city: BilingualName,
  questions: v.array(record(question)),
  consent: record({ ar: v.string(), en: v.string(), version: v.union([v.string(), v.number()]) }),
  formToken: v.string(),
});
export type PublicVacancy = v.InferOutput<typeof PublicVacancy>;

export const ReceivedAck = record({ received: v.literal(true) });
