import type { ImportJob, ImportRowPreview } from "../../src/contracts/employee-import";
import { errorCatalogue } from "../../src/contracts/error-catalogue";
import type { Ground } from "../company";
import { fieldTexts } from "../core/field-texts";
import type { Language } from "../core/server";
import type { Issue, Row } from "./import-check";
import type { Column } from "./import-columns";
import { issueTexts } from "./import-texts";

export function actionOf({ rowNumber, employee, groups }: Row, wrong: Set<number | null>): ImportRowPreview["action"] {
  if (wrong.has(rowNumber)) return "invalid";
  return !employee ? "create" : groups.length ? "update" : "unchanged";
}

export const inOrder = (issues: Issue[]) => issues.sort((one, other) => (one.rowNumber ?? 0) - (other.rowNumber ?? 0));

export function newUnits({ branches, departments, jobTitles }: Ground, rows: Row[]): ImportJob["newStructure"] {
  const tables = { branch: branches, department: departments, jobTitle: jobTitles };
  const count = (key: keyof typeof tables) => {
    const found = new Map<string, { name: string; branch: string | null; rows: number }>();
    for (const { merged, changes } of rows) {
      const name = String(changes[key] ?? "");
      if (!name || tables[key].peek(name)) continue;
      const branch = branches.peek(String(merged.branch));
      const place = branch?.nameAr ?? branch?.nameEn ?? String(merged.branch ?? "");
      const id = key === "department" ? `${name} ${place}` : name;
      const unit = found.get(id) ?? { name, branch: place || null, rows: 0 };
      found.set(id, { ...unit, rows: unit.rows + 1 });
    }
    return [...found.values()];
  };
  return { branches: count("branch"), departments: count("department"), jobTitles: count("jobTitle") };
}

/** What people read, with the names of columns and choices in their language. */
export function messageOf(columns: Column[], { code, column, params }: Issue, language: Language) {
  const texts: Record<string, { ar: string; en: string } | undefined> = {
    ...errorCatalogue,
    ...fieldTexts,
    ...issueTexts,
  };
  const choices = columns.flatMap((each) => each.choices);
  const own = columns.find(({ key }) => key === column)?.choices.map((choice) => choice[language]);
  const said: Record<string, string | number | undefined> = {
    ...params,
    column: columns.find(({ key }) => key === params.column)?.[language],
    value: choices.find(({ value }) => value === params.value)?.[language],
    choices: own?.join(language === "ar" ? "، " : ", "),
  };
  return (texts[code]?.[language] ?? code).replace(/\{(\w+)\}/g, (_, name) => String(said[name] ?? ""));
}
