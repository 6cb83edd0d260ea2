import * as v from "valibot";
import { placement } from "./assignments-bodies";
import {
  changeOf,
  commaList,
  email,
  nameChange,
  named,
  optionalText,
  pageQuery,
  phone,
  reasonFields,
  sortParam,
  trimmed,
} from "./body";
import { CustomFieldValue, employeeStatuses, employmentStates, maritalStatuses } from "./employees";
import { genders } from "./shared-lists";
import { day, id, matching, oneOf, record } from "./values";

export const countryCode = matching(/^[A-Z]{2}$/);

const details = {
  firstNameAr: optionalText(200),
  fatherNameAr: optionalText(200),
  familyNameAr: optionalText(200),
  motherNameAr: optionalText(200),
  birthDate: v.nullish(day),
  birthPlace: optionalText(200),
  nationality: v.nullish(countryCode),
  maritalStatus: v.nullish(oneOf(maritalStatuses)),
  nationalId: optionalText(50),
  passportNumber: optionalText(50),
  socialInsuranceNumber: optionalText(50),
  mobile: v.nullish(phone),
  email: v.nullish(email),
  address: optionalText(500),
  emergencyContactName: optionalText(200),
  emergencyContactPhone: v.nullish(phone),
  emergencyContactRelation: optionalText(200),
  healthNotes: optionalText(2000),
  disability: optionalText(500),
  customFields: v.optional(v.record(matching(/^[a-z][a-zA-Z0-9]{0,39}$/), v.nullable(CustomFieldValue))),
};

export const EmployeeCreateInput = named({
  employeeCode: v.optional(trimmed(50)),
  gender: oneOf(genders),
  hireDate: day,
  rehireOfEmployeeId: v.optional(id),
  ...details,
  assignment: record(placement),
});
export type EmployeeCreateInput = v.InferInput<typeof EmployeeCreateInput>;

export const EmployeeUpdateInput = changeOf({
  employeeCode: trimmed(50),
  ...nameChange,
  gender: oneOf(genders),
  ...details,
  photoFileId: v.nullish(id),
});
export type EmployeeUpdateInput = v.InferInput<typeof EmployeeUpdateInput>;

export const ArchiveEmployee = record({ endDate: day, ...reasonFields });
export type ArchiveEmployee = v.InferInput<typeof ArchiveEmployee>;

export const CorrectHireDate = record({ hireDate: day, ...reasonFields });
export type CorrectHireDate = v.InferInput<typeof CorrectHireDate>;

export const EmployeeListQuery = record({
  ...pageQuery,
  status: v.optional(commaList(employeeStatuses)),
  employmentState: v.optional(commaList(employmentStates)),
  legalEntityId: v.optional(id),
  branchId: v.optional(id),
  departmentId: v.optional(id),
  jobTitleId: v.optional(id),
  managerEmployeeId: v.optional(id),
  q: v.optional(trimmed(100)),
  nationalId: v.optional(trimmed(50)),
  sort: sortParam(["nameAr", "nameEn", "employeeCode", "hireDate", "basicSalary"], "nameAr"),
});
export type EmployeeListQuery = v.InferInput<typeof EmployeeListQuery>;
