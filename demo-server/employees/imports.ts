import * as v from "valibot";
import {
  employeesExportFileName,
  employeesTemplateFileName,
  ImportIssue,
  ImportJob,
  ImportRowPreview,
  importErrorsFileName,
  importLimits,
} from "../../src/contracts/employee-import";
import {
  ConfirmImport,
  ImportIssuesQuery,
  ImportListQuery,
  ImportOptions,
  ImportRowsQuery,
  ImportTemplateQuery,
} from "../../src/contracts/employee-import-bodies";
import type { ErrorCode } from "../../src/contracts/error-catalogue";
import { pageOf, record } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { firstOfNextMonth } from "../core/clock";
import { takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { AddWord, Route } from "../core/server";
import { checkSheet, type Issue, type Row } from "./import-check";
import { type Column, cellOf, columnNamed, columnsFor, type Group, templateColumns, valuesOf } from "./import-columns";
import { actionOf, inOrder, messageOf, newUnits } from "./import-report";
import { type Cell, isWithinLimits, markSheet, readSheet, writeTemplate } from "./import-workbook";
import { writeRows } from "./import-write";

/** What lies behind an import, for as long as its file is kept. */
type Behind = { bytes: Uint8Array; columns: Column[]; cells: Cell[][]; rows: Row[]; issues: Issue[] };

const unconfirmed: ImportJob["status"][] = ["validating", "invalid", "validated"];
const dated: Group[] = ["assignment", "pay", "insurance", "taxStatus", "payment"];
const spreadsheet = "application/vnd.openxmlformats-officedocument.spreadsheetml.sheet";
const UploadImport = record({ options: v.pipe(v.string(), v.parseJson(), ImportOptions), file: v.file() });

export function importRoutes(route: Route, company: Ground, word: AddWord) {
  const { clock, employees, employeeImports: jobs, audit, setting } = company;
  const behind = new Map<string, Behind>();
  let failure: ErrorCode | null = null;
  /** The next import to be written fails with this code. */
  word("importFailure", (code: ErrorCode) => {
    failure = code;
  });

  /** Ends an import without a trace of its file. */
  function end(id: string, status: ImportJob["status"], errorCode: string | null = null) {
    behind.delete(id);
    return jobs.set(id, { status, errorCode, fileDeleted: true });
  }

  /** The import as it stands: one that nobody has confirmed in time is gone. */
  function current(id: string) {
    const job = jobs.get(id);
    const isLate = job.expiresAt <= clock.now() && (job.status === "invalid" || job.status === "validated");
    return isLate ? end(id, "expired") : job;
  }

  function report(id: string, { rows, issues }: Pick<Behind, "rows" | "issues">) {
    const has = (severity: Issue["severity"]) => issues.filter((issue) => issue.severity === severity);
    const errors = has("error");
    const wrong = new Set(errors.map(({ rowNumber }) => rowNumber));
    const counted = { create: 0, update: 0, unchanged: 0, invalid: 0 };
    for (const row of rows) counted[actionOf(row, wrong)]++;
    return jobs.set(id, {
      status: errors.length ? "invalid" : "validated",
      rowCount: rows.length,
      createCount: counted.create,
      updateCount: counted.update,
      unchangedCount: counted.unchanged,
      invalidRowCount: counted.invalid,
      errorCount: errors.length,
      warningCount: has("warning").length,
      issuesTruncated: issues.length > importLimits.storedIssues,
      needsEffectiveDate: rows.some(
        ({ employee, groups }) => employee && groups.some((group) => dated.includes(group)),
      ),
      newStructure: newUnits(company, rows),
      validatedAt: clock.now(),
    });
  }

  async function check(id: string, asker: Asker, bytes: Uint8Array) {
    const columns = columnsFor(company, asker);
    const isHeader = (text: string) => columnNamed(columns, text) !== undefined;
    const cells = isWithinLimits(bytes) ? await readSheet(bytes, isHeader).catch(() => null) : null;
    if (jobs.get(id).status !== "validating") return; // a newer import has taken its place
    if (!cells) return void end(id, "failed", "EMPLOYEE_IMPORT_FILE_UNREADABLE");
    const { sypDenomination } = jobs.get(id).options;
    const { rows, issues } = checkSheet(company, columns, cells, sypDenomination === "old");
    // Whether the records take it is found out by writing it, and taking it all back.
    const wrong = new Set(issues.filter(({ severity }) => severity === "error").map(({ rowNumber }) => rowNumber));
    const ready = rows.filter(({ rowNumber }) => !wrong.has(rowNumber));
    const trial = writeRows(company, asker, ready, firstOfNextMonth(clock.today()), true);
    const found = { bytes, columns, cells, rows, issues: inOrder([...issues, ...trial]) };
    behind.set(id, found);
    report(id, found);
  }

  function commit(id: string, asker: Asker, changesFrom: string) {
    const found = behind.get(id);
    if (!found) return;
    const { sypDenomination } = jobs.get(id).options;
    const code = failure;
    failure = null;
    try {
      if (code) throw new Refusal(code);
      const { rows, issues } = checkSheet(company, found.columns, found.cells, sypDenomination === "old");
      const isWrong = issues.some(({ severity }) => severity === "error");
      const refused = isWrong ? [] : writeRows(company, asker, rows, changesFrom, false);
      if (!isWrong && !refused.length) {
        end(id, "committed");
        jobs.set(id, { committedAt: clock.now() });
        return;
      }
      Object.assign(found, { rows, issues: inOrder([...issues, ...refused]) });
      report(id, found);
    } catch (error) {
      if (!(error instanceof Refusal)) console.error(error);
      jobs.set(id, { status: "validated", errorCode: error instanceof Refusal ? error.code : "INTERNAL_ERROR" });
    }
  }

  const download = (bytes: Uint8Array, name: string) =>
    new Response(new Blob([bytes as Uint8Array<ArrayBuffer>]), {
      headers: { "Content-Type": spreadsheet, "Content-Disposition": `attachment; filename="${name}"` },
    });

  route("GET /employee-imports/template", {
    needs: "employee.import",
    query: ImportTemplateQuery,
    handle: async ({ asker, language, query: { locale = language, prefill } }) => {
      if (prefill) asker.demand("employee.export");
      const columns = columnsFor(company, asker);
      const people = prefill
        ? employees.where(({ id, status }) => status === "active" && asker.may("employee.export", id))
        : [];
      const rows = people.slice(0, importLimits.dataRows).map((employee) => {
        const values = valuesOf(company, employee);
        return columns.map((column) => cellOf(company, column, values[column.key], locale));
      });
      const bytes = await writeTemplate(locale, templateColumns(company, columns, locale), rows);
      return download(bytes, prefill ? employeesExportFileName(clock.today()) : employeesTemplateFileName);
    },
  });

  route("POST /employee-imports", {
    needs: "employee.import",
    body: UploadImport,
    answer: ImportJob,
    handle: async ({ asker, body: { options, file } }) => {
      if (file.size > importLimits.fileBytes) throw new Refusal("EMPLOYEE_IMPORT_FILE_TOO_LARGE");
      const bytes = new Uint8Array(await file.arrayBuffer());
      if (String(bytes.slice(0, 4)) !== "80,75,3,4") throw new Refusal("EMPLOYEE_IMPORT_FILE_TYPE_UNSUPPORTED");
      for (const { id, status } of jobs.all()) if (unconfirmed.includes(status)) end(id, "cancelled");
      const job = audit("import.employeeImport.uploaded", {
        by: asker,
        change: () =>
          jobs.add({
            ...blank,
            options,
            fileSizeBytes: file.size,
            expiresAt: clock.after(setting("employeeImportFileDays") * 86_400_000),
          }),
      });
      check(job.id, asker, bytes).catch((error) => {
        console.error(error);
        end(job.id, "failed", "INTERNAL_ERROR");
      });
      return job;
    },
  });

  route("GET /employee-imports", {
    needs: "employee.import",
    query: ImportListQuery,
    answer: pageOf(ImportJob),
    handle: ({ query: { status, ...page } }) => {
      const found = jobs.all().map(({ id }) => current(id));
      return takePage(found.filter((job) => !status || status.includes(job.status)).reverse(), page);
    },
  });

  route("GET /employee-imports/:id", {
    needs: "employee.import",
    answer: ImportJob,
    handle: ({ params }) => current(params.id),
  });

  /** Things without an id of their own, in pages. */
  function numbered<Item>(items: Item[], page: { limit: number; cursor?: string }) {
    const { data, nextCursor } = takePage(
      items.map((item, index) => ({ id: String(index), item })),
      page,
    );
    return { data: data.map(({ item }) => item), nextCursor };
  }

  route("GET /employee-imports/:id/issues", {
    needs: "employee.import",
    query: ImportIssuesQuery,
    answer: pageOf(ImportIssue),
    handle: ({ params, language, query: { severity, ...page } }) => {
      const { issues = [], columns = [] } = behind.get(current(params.id).id) ?? {};
      const kept = issues.slice(0, importLimits.storedIssues);
      const found = kept.filter((issue) => !severity || severity.includes(issue.severity));
      return numbered(
        found.map((issue) => ({ ...issue, message: messageOf(columns, issue, language) })),
        page,
      );
    },
  });

  route("GET /employee-imports/:id/rows", {
    needs: "employee.import",
    query: ImportRowsQuery,
    answer: pageOf(ImportRowPreview),
    handle: ({ params, query: { action, ...page } }) => {
      const { rows = [], issues = [] } = behind.get(current(params.id).id) ?? {};
      const wrong = new Set(issues.filter(({ severity }) => severity === "error").map(({ rowNumber }) => rowNumber));
      const previews = rows.map((row): ImportRowPreview => {
        const { merged, employee, rowNumber, groups } = row;
        const nameAr = [merged.firstNameAr, merged.familyNameAr].filter(Boolean).join(" ");
        return {
          rowNumber,
          employeeCode: String(merged.employeeCode ?? "") || null,
          nameAr: nameAr || employee?.nameAr || null,
          nameEn: String(merged.nameEn ?? "") || null,
          action: actionOf(row, wrong),
          changedGroups: groups,
        };
      });
      return numbered(
        previews.filter((row) => !action || action.includes(row.action)),
        page,
      );
    },
  });

  route("GET /employee-imports/:id/error-file", {
    needs: "employee.import",
    handle: async ({ params, language }) => {
      const found = behind.get(current(params.id).id);
      if (!found) throw new Refusal("EMPLOYEE_IMPORT_FILE_GONE");
      const { bytes, columns, cells, issues } = found;
      const places = new Map(
        (cells[0] ?? []).map((header, index) => [columnNamed(columns, String(header))?.key, index]),
      );
      const marks = issues.map((issue) => {
        const header = columns.find(({ key }) => key === issue.column)?.[language];
        const message = messageOf(columns, issue, language);
        return {
          row: issue.rowNumber ?? 2, // what concerns the whole file stands in the first row
          column: issue.rowNumber === null ? null : (places.get(issue.column ?? "") ?? null),
          text: header ? `${header}: ${message}` : message,
        };
      });
      const isHeader = (text: string) => columnNamed(columns, text) !== undefined;
      return download(await markSheet(bytes, language, isHeader, marks), importErrorsFileName(clock.today()));
    },
  });

  route("POST /employee-imports/:id/confirm", {
    needs: "employee.import",
    body: ConfirmImport,
    answer: ImportJob,
    handle: ({ asker, params, body, ifMatch }) => {
      current(params.id);
      const before = jobs.expect(params.id, ifMatch);
      const { acknowledgeWarnings, changesEffectiveFrom } = body;
      if (before.status !== "validated") throw new Refusal("EMPLOYEE_IMPORT_NOT_CONFIRMABLE");
      if (jobs.find(({ status }) => status === "committing")) throw new Refusal("EMPLOYEE_IMPORT_IN_PROGRESS");
      if (before.warningCount && !acknowledgeWarnings) throw new Refusal("EMPLOYEE_IMPORT_WARNINGS_NOT_ACKNOWLEDGED");
      if (before.needsEffectiveDate !== (changesEffectiveFrom !== undefined))
        throw new Refusal("EMPLOYEE_IMPORT_EFFECTIVE_DATE_REQUIRED");
      const change = () => jobs.set(params.id, { status: "committing", errorCode: null });
      const job = audit("import.employeeImport.confirmed", { by: asker, body, before, change });
      setTimeout(() => commit(params.id, asker, changesEffectiveFrom ?? clock.today()));
      return job;
    },
  });

  route("POST /employee-imports/:id/cancel", {
    needs: "employee.import",
    answer: ImportJob,
    handle: ({ asker, params, ifMatch }) => {
      current(params.id);
      const before = jobs.expect(params.id, ifMatch);
      if (!unconfirmed.includes(before.status)) throw new Refusal("CONFLICT");
      const change = () => end(params.id, "cancelled");
      return audit("import.employeeImport.cancelled", { by: asker, before, change });
    },
  });
}

const blank = {
  status: "validating" as const,
  fileDeleted: false,
  rowCount: 0,
  createCount: 0,
  updateCount: 0,
  unchangedCount: 0,
  invalidRowCount: 0,
  errorCount: 0,
  warningCount: 0,
  issuesTruncated: false,
  needsEffectiveDate: false,
  newStructure: { branches: [], departments: [], jobTitles: [] },
  errorCode: null,
  validatedAt: null,
  committedAt: null,
};
