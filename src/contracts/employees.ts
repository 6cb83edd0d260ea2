import * as v from "valibot";
import { genders } from "./shared-lists";
import {
  code,
  day,
  id,
  instant,
  Money,
  names,
  nullableDay,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

export const maritalStatuses = ["single", "married", "divorced", "widowed"] as const;
export const employeeStatuses = ["active", "archived"] as const;
export const employmentStates = ["upcoming", "active", "archived", "leaving", "ended"] as const;

export const CustomFieldValue = v.union([v.string(), v.boolean(), v.array(v.string())], "INVALID_VALUE");
export type CustomFieldValue = v.InferOutput<typeof CustomFieldValue>;

// What may be absent belongs to a protected group (identity, health, pay) and is left out for readers without the right.
const protectedText = v.optional(nullableText);

export const Employee = record({
  ...stored,
  employeeCode: v.string(),
  ...names,
  firstNameAr: nullableText,
  fatherNameAr: nullableText,
  familyNameAr: nullableText,
  motherNameAr: protectedText,
  gender: code(genders),
  birthDate: v.optional(nullableDay),
  birthPlace: protectedText,
  nationality: nullableText,
  maritalStatus: v.nullable(code(maritalStatuses)),
  nationalId: protectedText,
  passportNumber: protectedText,
  socialInsuranceNumber: protectedText,
  mobile: nullableText,
  email: nullableText,
  address: nullableText,
  emergencyContactName: nullableText,
  emergencyContactPhone: nullableText,
  emergencyContactRelation: nullableText,
  healthNotes: protectedText,
  disability: protectedText,
  photoFileId: nullableId,
  hireDate: day,
  endDate: nullableDay, // the last day, set when archived
  status: code(employeeStatuses),
  employmentState: code(employmentStates),
  archivedAt: nullableInstant,
  rehireOfEmployeeId: nullableId,
  userId: nullableId,
  // The assignment of today.
  legalEntityId: nullableId,
  branchId: nullableId,
  departmentId: nullableId,
  jobTitleId: nullableId,
  managerEmployeeId: nullableId,
  customFields: v.record(v.string(), v.nullable(CustomFieldValue)),
  basicSalary: v.optional(v.array(Money)),
});
export type Employee = v.InferOutput<typeof Employee>;

/** What the user's own job asks of them, and whether they have confirmed reading it. */
export const MyJobDescriptionState = record({
  jobTitleId: nullableId,
  description: v.nullable(
    record({ id, versionNo: whole, contentAr: nullableText, contentEn: nullableText, createdAt: instant }),
  ),
  acknowledgedAt: nullableInstant,
});
export type MyJobDescriptionState = v.InferOutput<typeof MyJobDescriptionState>;
