import * as v from "valibot";
import { ScreeningQuestion } from "./screening-questions";
import { contractTypes, vacancyStatuses } from "./shared-lists";
import {
  BilingualName,
  code,
  currency,
  decimal,
  id,
  nullableDay,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

export const vacancyClosedReasons = ["filled", "cancelled"] as const;
export const vacancyTypes = ["new", "replacement"] as const;
export const vacancyReasons = ["expansion", "replacement", "new_project", "restructure", "other"] as const;
export const vacancyVisibilities = ["internal_external", "internal", "external", "hidden"] as const;

export const Vacancy = record({
  ...stored,
  code: nullableText,
  requestId: nullableId,
  status: code(vacancyStatuses),
  closedReason: v.nullable(code(vacancyClosedReasons)),
  kind: code(vacancyTypes),
  replacedEmployeeId: nullableId,
  branchId: id,
  departmentId: id,
  jobTitleId: id,
  hiringManagerEmployeeId: id,
  headcount: whole,
  filledCount: whole,
  contractType: code(contractTypes),
  probationMonths: v.nullable(whole),
  targetStartOn: nullableDay,
  qualificationsAr: nullableText,
  qualificationsEn: nullableText,
  experienceYearsMin: v.nullable(whole),
  jobDescriptionId: nullableId,
  descriptionAr: nullableText,
  descriptionEn: nullableText,
  salaryMin: v.nullish(decimal),
  salaryMax: v.nullish(decimal),
  salaryCurrency: v.nullish(currency),
  showSalary: v.boolean(), // to applicants
  requestReasonCode: code(vacancyReasons),
  requestReasonText: nullableText,
  visibility: code(vacancyVisibilities),
  publicLinkEnabled: v.boolean(),
  publicToken: v.optional(nullableText), // ends the public link
  openedAt: nullableInstant,
  closedAt: nullableInstant,
  jobTitle: BilingualName,
  department: BilingualName,
  branch: BilingualName,
  hiringManager: BilingualName,
  hiringManagerLeft: v.boolean(), // the company
  stageCounts: v.record(v.string(), whole), // applications by stage
  questions: v.array(ScreeningQuestion),
});
export type Vacancy = v.InferOutput<typeof Vacancy>;
