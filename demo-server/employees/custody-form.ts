import { html } from "hono/html";
import type { Ground } from "../company";
import { printedDay, printedPage } from "../core/printed";
import { Refusal } from "../core/refusal";
import type { Language } from "../core/server";
import type { StoredLine } from "./papers";

const texts = {
  ar: {
    issue: "محضر تسليم عهدة",
    return: "محضر استلام عهدة مرتجعة",
    reference: "رقم المحضر",
    employee: "الموظف",
    job: "المسمى الوظيفي",
    item: "البند",
    serial: "الرقم التسلسلي",
    quantity: "الكمية",
    condition: "الحالة",
    day: "التاريخ",
    note: "ملاحظة",
    conditions: { new: "جديد", used: "مستعمل", needs_repair: "بحاجة إلى إصلاح" },
    pledges: {
      issue: "استلمت البند المذكور أعلاه، وهو ملك للشركة، وأتعهد بالمحافظة عليه وإعادته عند الطلب أو عند انتهاء عملي.",
      return: "أعيد البند المذكور أعلاه إلى الشركة بالحالة المبينة.",
    },
    signatures: ["توقيع الموظف", "توقيع مسؤول العهدة"],
  },
  en: {
    issue: "Custody issue form",
    return: "Custody return form",
    reference: "Reference",
    employee: "Employee",
    job: "Job title",
    item: "Item",
    serial: "Serial number",
    quantity: "Quantity",
    condition: "Condition",
    day: "Date",
    note: "Note",
    conditions: { new: "New", used: "Used", needs_repair: "Needs repair" },
    pledges: {
      issue:
        "I have received the item above. It belongs to the company: I will look after it, and give it back on request or when my employment ends.",
      return: "The item above has been given back to the company in the condition stated.",
    },
    signatures: ["Employee's signature", "Custodian's signature"],
  },
};

/** The paper that both sign when a thing changes hands. */
export function printCustodyForm(company: Ground, line: StoredLine, kind: "issue" | "return", language: Language) {
  const { custodyItems, employees, jobTitles, tenant, clock } = company;
  if (kind === "return" && !["pending_ack", "held", "lost", "returned"].includes(line.status))
    throw new Refusal("CUSTODY_INVALID_TRANSITION");
  const text = texts[language];
  const nameOf = (named?: { nameAr: string | null; nameEn: string | null }) =>
    (language === "ar" ? named?.nameAr || named?.nameEn : named?.nameEn || named?.nameAr) ?? "";
  const item = custodyItems.get(line.itemId);
  const employee = employees.get(line.employeeId);
  const condition = kind === "issue" ? line.conditionAtIssue : line.conditionAtReturn;
  const day = kind === "issue" ? line.issuedAt : (line.returnedAt ?? clock.now());

  const facts: [label: string, value: string | null][] = [
    [text.reference, `${kind === "issue" ? "CI" : "CR"}-${line.id.slice(-6).toUpperCase()}`],
    [text.employee, `${nameOf(employee)} (${employee.employeeCode})`],
    [text.job, nameOf(jobTitles.peek(employee.jobTitleId))],
    [text.item, nameOf(item)],
    [text.serial, item.serialNumber],
    [text.quantity, item.tracking === "quantity" ? String(line.quantity) : null],
    [text.condition, condition ? text.conditions[condition] : "…………"],
    [text.day, printedDay(language, day)],
    [text.note, kind === "issue" ? line.note : null],
  ];
  return printedPage(
    company,
    language,
    text[kind],
    html`<p>${nameOf(tenant)}</p>
<h1>${text[kind]}</h1>
<table>${facts.map(([label, value]) => value && html`<tr><th>${label}</th><td>${value}</td></tr>`)}</table>
<p>${text.pledges[kind]}</p>
<div class="signatures">${text.signatures.map((label) => html`<div>${label}</div>`)}</div>`,
  );
}
