import * as v from "valibot";
import { applicationStages } from "./pipeline";
import { applicationSources } from "./shared-lists";
import {
  BilingualName,
  code,
  id,
  instant,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

/** Who a candidate is: their own record and each of their applications say so. */
export const person = {
  fullNameAr: nullableText,
  fullNameEn: nullableText,
  phone: nullableText,
  email: nullableText,
  city: nullableText,
  experienceYears: v.nullable(whole),
  doNotContact: v.boolean(),
  employeeId: nullableId,
};

const candidate = {
  ...stored,
  ...person,
  tags: v.array(v.string()),
  cvFileId: nullableId,
  sourceFirst: code(applicationSources),
  doNotContactReasonCode: v.optional(nullableText),
  doNotContactNote: v.optional(nullableText),
  consentAt: nullableInstant,
  lastActivityAt: instant,
  erasedAt: nullableInstant,
  mergedIntoId: nullableId,
};

export const Candidate = record({
  ...candidate,
  applications: v.array(
    record({
      id,
      vacancyId: id,
      vacancyCode: nullableText,
      jobTitle: BilingualName,
      stage: code(applicationStages),
      source: code(applicationSources),
      createdAt: instant,
    }),
  ),
});
export type Candidate = v.InferOutput<typeof Candidate>;

export const CandidateSummary = record({ ...candidate, openApplications: whole });
export type CandidateSummary = v.InferOutput<typeof CandidateSummary>;
