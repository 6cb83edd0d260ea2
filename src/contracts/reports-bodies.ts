import * as v from "valibot";
import { flag, pageQuery, rawText } from "./body";
import { reportExportFormats, reportExportStatuses, reportGroupBys } from "./reports";
import { day, id, locale, month, oneOf, record } from "./values";

const ids = v.optional(
  v.pipe(
    rawText(2000),
    v.transform((list) => list.split(",")),
    v.array(id),
    v.maxLength(50, "TOO_BIG"),
  ),
);

export const ReportQuery = record({
  view: v.optional(rawText(40)),
  dateFrom: v.optional(day),
  dateTo: v.optional(day),
  asOf: v.optional(day),
  monthFrom: v.optional(month),
  monthTo: v.optional(month),
  legalEntityId: v.optional(id),
  branchIds: ids,
  departmentIds: ids,
  costCenterIds: ids,
  groupBy: v.optional(oneOf(reportGroupBys)),
  includeArchived: v.optional(flag),
  sort: v.optional(rawText(60)),
  cursor: pageQuery.cursor,
  limit: v.optional(pageQuery.limit.wrapped), // without one the report chooses
});
export type ReportQuery = v.InferInput<typeof ReportQuery>;

export const ReportExportInput = record({
  view: rawText(40),
  params: v.optional(v.record(v.string(), v.unknown()), {}),
  format: oneOf(reportExportFormats),
  locale,
});
export type ReportExportInput = v.InferInput<typeof ReportExportInput>;

export const ReportExportQuery = record({
  ...pageQuery,
  status: v.optional(oneOf(reportExportStatuses)),
  all: v.optional(flag),
});
export type ReportExportQuery = v.InferInput<typeof ReportExportQuery>;
