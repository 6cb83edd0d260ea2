import { queryOptions } from "@tanstack/react-query";
import { path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { EvaluationForm, OfferTemplate, OnboardingTemplate } from "../../contracts/recruitment-templates";
import type {
  EvaluationFormBody,
  OfferTemplateBody,
  OnboardingTemplateBody,
} from "../../contracts/recruitment-templates-bodies";
import { listOf } from "../../contracts/values";
import { recruitmentKeys } from "../recruitment-data";

type Given = { id: string; version: number };

export const listEvaluationForms = () => api.get(path`/evaluation-forms`, listOf(EvaluationForm));
export const createEvaluationForm = (body: EvaluationFormBody) =>
  api.post(path`/evaluation-forms`, EvaluationForm, { body });
export const archiveEvaluationForm = ({ id, version }: Given) =>
  api.post(path`/evaluation-forms/${id}/archive`, EvaluationForm, { body: {}, ifMatch: version });

export const listOfferTemplates = () => api.get(path`/offer-templates`, listOf(OfferTemplate));
export const createOfferTemplate = (body: OfferTemplateBody) =>
  api.post(path`/offer-templates`, OfferTemplate, { body });
export const archiveOfferTemplate = ({ id, version }: Given) =>
  api.post(path`/offer-templates/${id}/archive`, OfferTemplate, { body: {}, ifMatch: version });

export const listOnboardingTemplates = () => api.get(path`/onboarding-templates`, listOf(OnboardingTemplate));
export const createOnboardingTemplate = (body: OnboardingTemplateBody) =>
  api.post(path`/onboarding-templates`, OnboardingTemplate, { body });
export const archiveOnboardingTemplate = ({ id, version }: Given) =>
  api.post(path`/onboarding-templates/${id}/archive`, OnboardingTemplate, { body: {}, ifMatch: version });

export const evaluationFormsQuery = queryOptions({
  queryKey: [...recruitmentKeys, "forms"],
  queryFn: listEvaluationForms,
});
export const offerTemplatesQuery = queryOptions({
  queryKey: [...recruitmentKeys, "offerTemplates"],
  queryFn: listOfferTemplates,
});
export const onboardingTemplatesQuery = queryOptions({
  queryKey: [...recruitmentKeys, "onboardingTemplates"],
  queryFn: listOnboardingTemplates,
});
