import * as v from "valibot";
import { boolean, changeOf, flag, listFrom, shortNames, trimmed, wholeFrom } from "./body";
import { onboardingTaskKinds } from "./onboarding";
import { StepResolverInput } from "./step-resolver-bodies";
import { id, matching, oneOf, record } from "./values";

// A template may be begun with any of its fields.
export const EvaluationFormBody = changeOf({
  ...shortNames,
  criteria: listFrom(
    1,
    12,
    record({
      key: matching(/^[a-z][a-zA-Z0-9_]{0,39}$/),
      ar: trimmed(100),
      en: trimmed(100),
      weight: wholeFrom(1, 5),
    }),
  ),
});
export type EvaluationFormBody = v.InferInput<typeof EvaluationFormBody>;

export const OfferTemplateBody = changeOf({ ...shortNames, bodyAr: trimmed(8000), bodyEn: trimmed(8000) });
export type OfferTemplateBody = v.InferInput<typeof OfferTemplateBody>;

export const OnboardingTemplateBody = changeOf({
  ...shortNames,
  departmentId: v.nullish(id),
  jobTitleId: v.nullish(id),
  isDefault: boolean,
  tasks: listFrom(
    1,
    40,
    record({
      titleAr: trimmed(200),
      titleEn: trimmed(200),
      kind: oneOf(onboardingTaskKinds),
      custodyCategoryId: v.nullish(id),
      assignee: StepResolverInput,
      dueOffsetDays: wholeFrom(-60, 180),
    }),
  ),
});
export type OnboardingTemplateBody = v.InferInput<typeof OnboardingTemplateBody>;

export const TemplateListQuery = record({ includeArchived: v.optional(flag) });
export type TemplateListQuery = v.InferInput<typeof TemplateListQuery>;
