import * as v from "valibot";
import { expect, test } from "vitest";
import { CandidateListQuery, ChangeCandidate, CreateCandidate } from "./candidates-bodies";
import { failures } from "./failures";
import { CreateInterviewRound, SubmitInterviewScore } from "./interviews-bodies";
import { BulkMoveApplications } from "./job-applications-bodies";
import { ApplyToInternalVacancy, CreateReferral } from "./job-board-bodies";
import { CreateJobOffer } from "./job-offers-bodies";
import { publicOfferToken } from "./public-offer-bodies";
import { publicCvMaxBytes } from "./public-vacancy";
import { PublicApplication } from "./public-vacancy-bodies";
import { EvaluationFormBody, OnboardingTemplateBody } from "./recruitment-templates-bodies";
import { SaveVacancyQuestions } from "./screening-questions-bodies";
import { ChangeVacancy } from "./vacancies-bodies";

const id = "00000000-0000-0000-0000-000000000000";
const list = (count: number, item: unknown) => Array(count).fill(item);

const choice = { key: "c1", ar: "نعم", en: "Yes" };
const question = { kind: "choice", textAr: "أي لغة؟", textEn: "Which language?" };
const questions = (...choices: object[]) => ({ questions: [{ ...question, choices }] });

const round = { kind: "phone", evaluationFormId: id, locationKind: "phone", panelistUserIds: [id] };
const sheet = { recommendation: "yes" };
const payLine = { payComponentId: id, amount: { amount: "500", currency: "USD" } };
const offer = {
  offerTemplateId: id,
  language: "ar",
  startOn: "2026-03-01",
  contractType: "fixed",
  payLines: [payLine],
};
const criterion = { key: "a1", ar: "خبرة", en: "Experience", weight: 5 };
const task = { titleAr: "لابتوب", titleEn: "Laptop", kind: "general", assignee: { kind: "subject" } };

const cv = (size: number, type = "application/pdf") => new File([new Uint8Array(size)], "cv.pdf", { type });
const form = {
  fullName: "Rana",
  phone: "+963944000000",
  consent: "true",
  formToken: "0123456789",
  website: "",
  cv: cv(publicCvMaxBytes),
};

test.each([
  [ChangeVacancy, {}, ["REQUIRED"]],
  [ChangeVacancy, { salaryMin: null, headcount: 50, probationMonths: 7 }, ["probationMonths TOO_BIG"]],
  [SaveVacancyQuestions, questions(choice, choice), []],
  [SaveVacancyQuestions, questions(choice), ["questions.0.choices TOO_SMALL"]],
  [SaveVacancyQuestions, questions(...list(11, choice)), ["questions.0.choices TOO_BIG"]],
  [SaveVacancyQuestions, questions(choice, { ...choice, key: "C1" }), ["questions.0.choices.1.key INVALID_FORMAT"]],
  [CreateCandidate, { fullNameEn: "Rana" }, []],
  [
    CreateCandidate,
    { fullNameAr: null, fullNameEn: null, phone: "0944000000" },
    ["phone INVALID_FORMAT", "fullNameAr REQUIRED"],
  ],
  [ChangeCandidate, {}, ["REQUIRED"]],
  [BulkMoveApplications, { applicationIds: [], stage: "screening" }, ["applicationIds REQUIRED"]],
  [CreateReferral, { vacancyId: id, fullName: "Rana", phone: "+963944000000" }, ["cvFileId REQUIRED"]],
  [
    CreateInterviewRound,
    { ...round, durationMinutes: 9, panelistUserIds: list(7, id) },
    ["durationMinutes TOO_SMALL", "panelistUserIds TOO_BIG"],
  ],
  [SubmitInterviewScore, { ...sheet, scores: { a: 1, b: 5 } }, []],
  [SubmitInterviewScore, { ...sheet, scores: { a: 0, b: 6 } }, ["scores.a TOO_SMALL", "scores.b TOO_BIG"]],
  [CreateJobOffer, { ...offer, payLines: list(20, payLine), probationMonths: 6 }, []],
  [CreateJobOffer, { ...offer, payLines: [], probationMonths: 7 }, ["probationMonths TOO_BIG", "payLines TOO_SMALL"]],
  [CreateJobOffer, { ...offer, payLines: list(21, payLine) }, ["payLines TOO_BIG"]],
  [EvaluationFormBody, { criteria: list(13, criterion) }, ["criteria TOO_BIG"]],
  [EvaluationFormBody, { criteria: [criterion, { ...criterion, key: "A1" }] }, ["criteria.1.key INVALID_FORMAT"]],
  [OnboardingTemplateBody, { tasks: [{ ...task, dueOffsetDays: 180 }] }, []],
  [OnboardingTemplateBody, { tasks: [{ ...task, dueOffsetDays: -61 }] }, ["tasks.0.dueOffsetDays TOO_SMALL"]],
  [PublicApplication, form, []],
  [PublicApplication, { ...form, cv: cv(publicCvMaxBytes + 1) }, ["cv TOO_BIG"]],
  [
    PublicApplication,
    { ...form, cv: cv(1, "text/html"), consent: "false" },
    ["consent INVALID_VALUE", "cv INVALID_VALUE"],
  ],
  [PublicApplication, { ...form, answers: "[{" }, ["answers INVALID_VALUE"]],
  [PublicApplication, { ...form, answers: '[{"answer":true}]' }, ["answers.0.questionId REQUIRED"]],
  [publicOfferToken, "a".repeat(43), []],
  [publicOfferToken, "a".repeat(42), ["INVALID_FORMAT"]],
])("%#: a body is refused at the right field", (schema: v.GenericSchema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});

test("what is left out takes its default, afresh each time", () => {
  expect(v.parse(CreateInterviewRound, round).durationMinutes).toBe(60);
  expect(v.parse(ApplyToInternalVacancy, {}).answers).toEqual([]);
  expect(v.parse(ApplyToInternalVacancy, {}).answers).not.toBe(v.parse(ApplyToInternalVacancy, {}).answers);
  expect(v.parse(CandidateListQuery, { minExperience: "05" })).toEqual({ limit: 25, minExperience: 5 });
});
