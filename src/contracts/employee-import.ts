import * as v from "valibot";
import { code, instant, names, nullableInstant, nullableText, record, stored, whole } from "./values";

export const importLimits = {
  fileBytes: 5 * 1024 * 1024,
  unzippedBytes: 50 * 1024 * 1024,
  zipEntries: 200,
  dataRows: 2000,
  columns: 80,
  storedIssues: 5000,
};
/** With old pounds, every amount in SYP is divided by 100. */
export const sypDenominations = ["new", "old"] as const;

// Names of downloads for which the server gives none.
export const employeesTemplateFileName = "zarnel-employees-template.xlsx";
export const employeesExportFileName = (suffix: string) => `zarnel-employees-${suffix}.xlsx`;
export const importErrorsFileName = (suffix: string) => `zarnel-import-errors-${suffix}.xlsx`;

export const importJobStatuses = [
  "validating",
  "invalid",
  "validated",
  "committing",
  "committed",
  "cancelled",
  "expired",
  "failed",
] as const;
export const importIssueSeverities = ["error", "warning", "info"] as const;
export const importRowActions = ["create", "update", "unchanged", "invalid"] as const;
export const importChangedGroups = [
  "name",
  "personal",
  "identity",
  "contact",
  "assignment",
  "pay",
  "insurance",
  "taxStatus",
  "payment",
  "contract",
  "customFields",
] as const;

// A unit that the import will create, and how many rows use it.
const newUnit = { name: v.string(), rows: whole };

export const ImportJob = record({
  ...stored,
  status: code(importJobStatuses),
  options: record({ sypDenomination: code(sypDenominations) }),
  fileSizeBytes: whole,
  fileDeleted: v.boolean(), // then there is no error file either
  rowCount: whole,
  createCount: whole,
  updateCount: whole,
  unchangedCount: whole,
  invalidRowCount: whole,
  errorCount: whole,
  warningCount: whole,
  issuesTruncated: v.boolean(),
  needsEffectiveDate: v.boolean(), // it changes dated rows of employees who are already there
  newStructure: record({
    branches: v.array(record(newUnit)),
    departments: v.array(record({ ...newUnit, branch: nullableText })),
    jobTitles: v.array(record(newUnit)),
  }),
  errorCode: nullableText,
  validatedAt: nullableInstant,
  committedAt: nullableInstant,
  expiresAt: instant, // an import that is not confirmed by then is gone
});
export type ImportJob = v.InferOutput<typeof ImportJob>;

export const ImportIssue = record({
  rowNumber: v.nullable(whole), // null: the whole file
  column: nullableText,
  severity: code(importIssueSeverities),
  code: v.string(),
  message: v.string(),
  params: v.record(v.string(), v.union([v.string(), v.number()])),
});
export type ImportIssue = v.InferOutput<typeof ImportIssue>;

export const ImportRowPreview = record({
  rowNumber: whole,
  employeeCode: nullableText,
  ...names,
  action: code(importRowActions),
  changedGroups: v.array(code(importChangedGroups)),
});
export type ImportRowPreview = v.InferOutput<typeof ImportRowPreview>;
