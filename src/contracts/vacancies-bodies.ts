import * as v from "valibot";
import { boolean, changeOf, decimalInput, optionalText, pageQuery, reasonFields, wholeFrom } from "./body";
import { contractTypes, vacancyStatuses } from "./shared-lists";
import { vacancyReasons, vacancyTypes, vacancyVisibilities } from "./vacancies";
import { currency, day, id, oneOf, record } from "./values";

const vacancy = {
  kind: oneOf(vacancyTypes),
  replacedEmployeeId: v.nullish(id),
  branchId: id,
  departmentId: id,
  jobTitleId: id,
  hiringManagerEmployeeId: v.optional(id),
  headcount: wholeFrom(1, 50),
  contractType: oneOf(contractTypes),
  probationMonths: v.nullish(wholeFrom(0, 6)),
  targetStartOn: v.nullish(day),
  qualificationsAr: optionalText(2000),
  qualificationsEn: optionalText(2000),
  experienceYearsMin: v.nullish(wholeFrom(0, 60)),
  jobDescriptionId: v.nullish(id),
  descriptionAr: optionalText(8000),
  descriptionEn: optionalText(8000),
  salaryMin: v.nullish(decimalInput),
  salaryMax: v.nullish(decimalInput),
  salaryCurrency: v.nullish(currency),
  showSalary: v.optional(boolean),
  requestReasonCode: oneOf(vacancyReasons),
  requestReasonText: optionalText(500),
};

export const CreateVacancy = record(vacancy);
export type CreateVacancy = v.InferInput<typeof CreateVacancy>;
export const ChangeVacancy = changeOf(vacancy);
export type ChangeVacancy = v.InferInput<typeof ChangeVacancy>;

export const SubmitVacancy = record({ approveNow: v.optional(boolean) });
export type SubmitVacancy = v.InferInput<typeof SubmitVacancy>;

export const SetVacancyVisibility = record({
  visibility: oneOf(vacancyVisibilities),
  showSalary: boolean,
  ...reasonFields,
});
export type SetVacancyVisibility = v.InferInput<typeof SetVacancyVisibility>;

export const SetVacancyPublicLink = record({ action: oneOf(["enable", "disable", "regenerate"]) });
export type SetVacancyPublicLink = v.InferInput<typeof SetVacancyPublicLink>;

/** `sendRegret` tells the applicants whose applications are still open. */
export const CloseVacancy = record({ sendRegret: v.optional(boolean), ...reasonFields });
export type CloseVacancy = v.InferInput<typeof CloseVacancy>;

export const ChangeHiringManager = record({ hiringManagerEmployeeId: id, ...reasonFields });
export type ChangeHiringManager = v.InferInput<typeof ChangeHiringManager>;

export const VacancyListQuery = record({
  ...pageQuery,
  status: v.optional(oneOf(vacancyStatuses)),
  departmentId: v.optional(id),
  visibility: v.optional(oneOf(vacancyVisibilities)),
});
export type VacancyListQuery = v.InferInput<typeof VacancyListQuery>;
