import { bodyOf } from "../../client/kit/body";
import { normalizePhone } from "../../client/kit/normalize-phone";
import type { FormErrors } from "../../client/kit/use-form";
import { localIsoDate } from "../../client/prefs/days";
import type { CustomField } from "../../contracts/custom-fields";
import type { CustomFieldValue, Employee } from "../../contracts/employees";
import type { EmployeeCreateInput } from "../../contracts/employees-bodies";
import { isEmptyCustomValue } from "../person/custom-fields";

export type NewEmployee = {
  nameAr: string;
  nameEn: string;
  gender: Employee["gender"] | "";
  hireDate: string;
  employeeCode: string;
  mobile: string;
  email: string;
  branchId: string;
  departmentId: string;
  jobTitleId: string;
  managerEmployeeId: string | null;
  /** The company's own fields, under the names that the server's messages give them. */
  [custom: `customFields.${string}`]: CustomFieldValue | undefined;
};

export const newEmployee = (): NewEmployee => ({
  nameAr: "",
  nameEn: "",
  gender: "",
  hireDate: localIsoDate(),
  employeeCode: "",
  mobile: "",
  email: "",
  branchId: "",
  departmentId: "",
  jobTitleId: "",
  managerEmployeeId: null,
});

/** Whoever is added answers these; the others wait in the file. */
export const requiredCustomFields = (fields: CustomField[]) =>
  fields.filter(({ required, archivedAt }) => required && !archivedAt);

export function checkNewEmployee(form: NewEmployee, customFields: CustomField[]): FormErrors<NewEmployee> {
  const isNameless = !form.nameAr.trim() && !form.nameEn.trim() && ("org.fields.nameRequired" as const);
  const required = (["gender", "hireDate", "branchId", "departmentId", "jobTitleId"] as const).map((name) => [
    name,
    !form[name] && "employees.form.required",
  ]);
  const custom = customFields.map(({ key }) => [
    `customFields.${key}`,
    isEmptyCustomValue(form[`customFields.${key}`]) && "employees.form.required",
  ]);
  return { nameAr: isNameless, nameEn: isNameless, ...Object.fromEntries([...required, ...custom]) };
}

export function bodyOfNewEmployee(form: NewEmployee, customFields: CustomField[]) {
  const { branchId, departmentId, jobTitleId, managerEmployeeId, ...rest } = {
    ...form,
    mobile: normalizePhone(form.mobile),
  };
  const own = Object.entries(rest).filter(([name]) => !name.startsWith("customFields."));
  const custom = customFields
    .map(({ key }) => [key, form[`customFields.${key}`]] as const)
    .filter(([, value]) => !isEmptyCustomValue(value));
  return {
    ...bodyOf(Object.fromEntries(own)),
    assignment: { branchId, departmentId, jobTitleId, ...(managerEmployeeId && { managerEmployeeId }) },
    ...(custom.length > 0 && { customFields: Object.fromEntries(custom) }),
  } as EmployeeCreateInput; // checked: the gender is chosen
}
