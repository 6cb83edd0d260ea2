import * as v from "valibot";
import { boolean, commaList, flag, pageQuery, reasonFields } from "./body";
import { importIssueSeverities, importJobStatuses, importRowActions, sypDenominations } from "./employee-import";
import { day, locale, oneOf, record } from "./values";

/** Goes as JSON in the form's part `options`, before the part `file`. */
export const ImportOptions = record({ sypDenomination: v.optional(oneOf(sypDenominations), "new") });
export type ImportOptions = v.InferInput<typeof ImportOptions>;

export const ConfirmImport = record({
  acknowledgeWarnings: v.optional(boolean),
  changesEffectiveFrom: v.optional(day),
  ...reasonFields,
});
export type ConfirmImport = v.InferInput<typeof ConfirmImport>;

export const ImportTemplateQuery = record({
  locale: v.optional(locale),
  prefill: v.optional(flag, "false"),
});
export type ImportTemplateQuery = v.InferInput<typeof ImportTemplateQuery>;

export const ImportListQuery = record({ ...pageQuery, status: v.optional(commaList(importJobStatuses)) });
export type ImportListQuery = v.InferInput<typeof ImportListQuery>;
export const ImportIssuesQuery = record({ ...pageQuery, severity: v.optional(commaList(importIssueSeverities)) });
export type ImportIssuesQuery = v.InferInput<typeof ImportIssuesQuery>;
export const ImportRowsQuery = record({ ...pageQuery, action: v.optional(commaList(importRowActions)) });
export type ImportRowsQuery = v.InferInput<typeof ImportRowsQuery>;
