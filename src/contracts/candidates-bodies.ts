import * as v from "valibot";
import {
  boolean,
  changeOf,
  email,
  flag,
  listFrom,
  optionalText,
  pageQuery,
  phone,
  rawText,
  reasonFields,
  rule,
  trimmed,
  wholeFrom,
} from "./body";
import { applicationSources } from "./shared-lists";
import { id, matching, oneOf, record } from "./values";

const candidate = {
  fullNameAr: optionalText(120),
  fullNameEn: optionalText(120),
  phone: v.nullish(phone),
  email: v.nullish(email),
  city: optionalText(100),
  experienceYears: v.nullish(wholeFrom(0, 60)),
  tags: v.optional(listFrom(0, 20, trimmed(40))),
  cvFileId: v.nullish(id),
  consent: v.optional(boolean),
};

export const CreateCandidate = v.pipe(
  record(candidate),
  rule("fullNameAr", "REQUIRED", ({ fullNameAr, fullNameEn }) => fullNameAr != null || fullNameEn != null),
);
export type CreateCandidate = v.InferInput<typeof CreateCandidate>;
export const ChangeCandidate = changeOf(candidate);
export type ChangeCandidate = v.InferInput<typeof ChangeCandidate>;

export const FlagCandidate = record({ note: v.optional(trimmed(500)), ...reasonFields });
export type FlagCandidate = v.InferInput<typeof FlagCandidate>;

export const MergeCandidate = record({ intoCandidateId: id, ...reasonFields });
export type MergeCandidate = v.InferInput<typeof MergeCandidate>;

export const CandidateListQuery = record({
  ...pageQuery,
  q: v.optional(trimmed(100)),
  tags: v.optional(rawText(500, 0)),
  city: v.optional(trimmed(100)),
  minExperience: v.optional(v.pipe(matching(/^\d{1,2}$/), v.transform(Number))),
  source: v.optional(oneOf(applicationSources)),
  hasOpenApplication: v.optional(flag),
});
export type CandidateListQuery = v.InferInput<typeof CandidateListQuery>;
