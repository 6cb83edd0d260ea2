import type { Employee } from "../../src/contracts/employees";
import type { Ground } from "../company";
import { printedDay, printedMoney } from "../core/printed";
import type { Language } from "../core/server";

/** What the placeholders of a text stand for, for one employee: `employee.nameAr`, `jobTitle.nameEn`. */
export function particularsOf(company: Ground, language: Language, employee: Employee, more: Record<string, object>) {
  const { branches, departments, jobTitles, legalEntities, tenant } = company;
  const records: Record<string, object | undefined> = {
    employee,
    branch: branches.peek(employee.branchId),
    department: departments.peek(employee.departmentId),
    jobTitle: jobTitles.peek(employee.jobTitleId),
    legalEntity: legalEntities.peek(employee.legalEntityId),
    company: tenant,
    pay: { basicSalary: employee.basicSalary?.map((money) => printedMoney(language, money)).join(" + ") },
    ...more,
  };
  return (key: string) => {
    const [name = "", field = ""] = key.split(".");
    const value = (records[name] as Record<string, string | null> | undefined)?.[field];
    if (!value) return null;
    if (field === "nationality") return new Intl.DisplayNames(language, { type: "region" }).of(value) ?? value;
    return field.endsWith("Date") ? printedDay(language, value) : value;
  };
}

/** Puts them into a text; what is not known stays a gap to fill by hand. */
export const fillIn = (text: string, particular: (key: string) => string | null) =>
  text.replace(/\{\{([^{}]*)\}\}/g, (_, key: string) => particular(key.trim()) ?? gap);
const gap = "…………";
