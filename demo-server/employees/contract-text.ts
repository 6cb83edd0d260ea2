import { html } from "hono/html";
import { templatePlaceholders } from "../../src/contracts/contract-templates";
import type { EmploymentContract } from "../../src/contracts/employment-contracts";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { printedPage } from "../core/printed";
import { protectedGroups } from "../core/protected-groups";
import { Refusal } from "../core/refusal";
import type { Language } from "../core/server";
import { fillIn, particularsOf } from "./particulars";

/** The template's text with the employee's particulars; what the reader may not see stays a gap to fill by hand. */
export function printContract(company: Ground, asker: Asker, contract: EmploymentContract, wanted: Language) {
  const { contractTexts, employees } = company;
  const template = contractTexts.get(contract.id);
  if (!template) throw new Refusal("NOT_FOUND");
  const texts = { ar: template.bodyAr, en: template.bodyEn };
  const other = wanted === "ar" ? "en" : "ar";
  const language = texts[wanted] ? wanted : other; // a text in one language alone is set whole in that one
  const employee = employees.get(contract.employeeId);
  const particular = particularsOf(company, language, employee, { contract });
  let isRedacted = false;

  const filled = fillIn(texts[language] ?? "", (key) => {
    if (!Object.hasOwn(templatePlaceholders, key)) return null;
    const value = particular(key);
    const group = templatePlaceholders[key as keyof typeof templatePlaceholders];
    if (!value || !group || asker.may(protectedGroups[group].permission, employee.id)) return value;
    isRedacted = true;
    return null;
  });
  const title = (language === "ar" ? template.nameAr : template.nameEn) ?? template.nameAr ?? template.nameEn ?? "";
  return printedPage(
    company,
    language,
    title,
    html`<h1>${title}</h1><p>${filled}</p>`,
    isRedacted ? { "X-Zarnel-Redacted": "true" } : {},
  );
}
