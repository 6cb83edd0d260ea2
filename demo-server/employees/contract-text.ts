import { html } from "hono/html";
import { templatePlaceholders } from "../../src/contracts/contract-templates";
import type { EmploymentContract } from "../../src/contracts/employment-contracts";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { printedDay, printedMoney, printedPage } from "../core/printed";
import { protectedGroups } from "../core/protected-groups";
import { Refusal } from "../core/refusal";
import type { Language } from "../core/server";

/** The template's text with the employee's particulars; what the reader may not see stays a gap to fill by hand. */
export function printContract(company: Ground, asker: Asker, contract: EmploymentContract, wanted: Language) {
  const { contractTexts, employees, branches, departments, jobTitles, legalEntities, tenant } = company;
  const template = contractTexts.get(contract.id);
  if (!template) throw new Refusal("NOT_FOUND");
  const texts = { ar: template.bodyAr, en: template.bodyEn };
  const other = wanted === "ar" ? "en" : "ar";
  const language = texts[wanted] ? wanted : other; // a text in one language alone is set whole in that one
  const employee = employees.get(contract.employeeId);
  const records: Record<string, object | undefined> = {
    employee,
    contract,
    branch: branches.peek(employee.branchId),
    department: departments.peek(employee.departmentId),
    jobTitle: jobTitles.peek(employee.jobTitleId),
    legalEntity: legalEntities.peek(employee.legalEntityId),
    company: tenant,
    pay: { basicSalary: employee.basicSalary?.map((money) => printedMoney(language, money)).join(" + ") },
  };
  let isRedacted = false;

  const filling = (key: string) => {
    const group = templatePlaceholders[key as keyof typeof templatePlaceholders];
    const [name = "", field = ""] = key.split(".");
    const value = (records[name] as Record<string, string | null> | undefined)?.[field];
    if (!value || !Object.hasOwn(templatePlaceholders, key)) return gap;
    if (group && !asker.may(protectedGroups[group].permission, employee.id)) {
      isRedacted = true;
      return gap;
    }
    if (field === "nationality") return new Intl.DisplayNames(language, { type: "region" }).of(value) ?? value;
    return field.endsWith("Date") ? printedDay(language, value) : value;
  };
  const filled = (texts[language] ?? "").replace(/\{\{([^{}]*)\}\}/g, (_, key: string) => filling(key.trim()));
  const title = (language === "ar" ? template.nameAr : template.nameEn) ?? template.nameAr ?? template.nameEn ?? "";
  return printedPage(
    company,
    language,
    title,
    html`<h1>${title}</h1><p>${filled}</p>`,
    isRedacted ? { "X-Zarnel-Redacted": "true" } : {},
  );
}
const gap = "…………";
