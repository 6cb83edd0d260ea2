import * as v from "valibot";
import { contractTypes } from "./shared-lists";
import { code, names, nullableInstant, nullableText, record, stored, whole } from "./values";

export const ContractTemplate = record({
  ...stored,
  code: v.string(),
  ...names,
  contractType: code(contractTypes),
  bodyAr: nullableText,
  bodyEn: nullableText,
  templateVersion: whole, // of the text
  archivedAt: nullableInstant,
});
export type ContractTemplate = v.InferOutput<typeof ContractTemplate>;

/** What a template's text may name between double braces, and the protected group whose readers see the value. */
export const templatePlaceholders = {
  "employee.nameAr": null,
  "employee.nameEn": null,
  "employee.employeeCode": null,
  "employee.nationality": null,
  "employee.address": null,
  "employee.mobile": null,
  "employee.hireDate": null,
  "employee.endDate": null,
  "employee.nationalId": "identity",
  "employee.passportNumber": "identity",
  "employee.birthDate": "identity",
  "employee.birthPlace": "identity",
  "employee.motherNameAr": "identity",
  "jobTitle.nameAr": null,
  "jobTitle.nameEn": null,
  "department.nameAr": null,
  "department.nameEn": null,
  "branch.nameAr": null,
  "branch.nameEn": null,
  "legalEntity.nameAr": null,
  "legalEntity.nameEn": null,
  "company.nameAr": null,
  "company.nameEn": null,
  "contract.startDate": null,
  "contract.endDate": null,
  "contract.probationEndDate": null,
  "pay.basicSalary": "payroll",
} as const;
export const templatePlaceholderKeys = Object.keys(templatePlaceholders);

export function unknownTemplatePlaceholders(text: string) {
  const names = Array.from(text.matchAll(/\{\{([^{}]*)\}\}/g), ([, name = ""]) => name.trim());
  return [...new Set(names)].filter((name) => !Object.hasOwn(templatePlaceholders, name));
}
