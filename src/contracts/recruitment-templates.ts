import * as v from "valibot";
import { EvaluationCriterion } from "./interviews";
import { plannedTask } from "./onboarding";
import { id, names, nullableId, nullableInstant, nullableText, record, stored, whole } from "./values";

const template = { ...stored, ...names, archivedAt: nullableInstant };

export const EvaluationForm = record({ ...template, criteria: v.array(EvaluationCriterion) });
export type EvaluationForm = v.InferOutput<typeof EvaluationForm>;

/** What the text of an offer may name between double braces. */
export const offerTemplatePlaceholders = [
  "candidateName",
  "jobTitle",
  "department",
  "branch",
  "startOn",
  "contractType",
  "probationMonths",
  "payLines",
  "benefits",
  "expiresOn",
  "companyName",
] as const;

export const OfferTemplate = record({ ...template, bodyAr: nullableText, bodyEn: nullableText });
export type OfferTemplate = v.InferOutput<typeof OfferTemplate>;

/** Its tasks are made for everyone hired into the department or job title; null means any. */
export const OnboardingTemplate = record({
  ...template,
  departmentId: nullableId,
  jobTitleId: nullableId,
  isDefault: v.boolean(),
  tasks: v.array(record({ id, position: whole, ...plannedTask, dueOffsetDays: whole })), // days from the first day of work
});
export type OnboardingTemplate = v.InferOutput<typeof OnboardingTemplate>;
