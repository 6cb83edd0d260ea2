import * as v from "valibot";
import { reportKinds, reportModes } from "./report-result";
import { payrollVisibilities } from "./shared-lists";
import { code, id, instant, listOf, locale, nullableId, nullableInstant, pageOf, record, whole } from "./values";

export const reportGroupBys = [
  "legalEntity",
  "branch",
  "department",
  "costCenter",
  "jobTitle",
  "gender",
  "nationality",
  "tenureBand",
  "month",
  "employee",
  "employerNumber",
] as const;
export type ReportGroupBy = (typeof reportGroupBys)[number];

/** `period` and `months` set two parameters each, every other filter the one of its name. */
export const reportFilters = [
  "period",
  "months",
  "asOf",
  "legalEntityId",
  "branchIds",
  "departmentIds",
  "costCenterIds",
  "includeArchived",
] as const;
export type ReportFilter = (typeof reportFilters)[number];

const labels = { labelAr: v.string(), labelEn: v.string() };
const visibility = v.nullable(code(payrollVisibilities));

/** The reports that the user may open. */
export const ReportCatalogue = listOf(
  record({
    kind: code(reportKinds),
    ...labels,
    descriptionAr: v.string(),
    descriptionEn: v.string(),
    financial: v.boolean(),
    visibility,
    canExport: v.boolean(),
    views: v.array(
      record({
        view: v.string(),
        ...labels,
        list: v.boolean(), // a row for each employee
        mode: code(reportModes),
        filters: v.array(code(reportFilters)),
        groupBy: v.array(code(reportGroupBys)),
        defaultGroupBy: v.nullable(code(reportGroupBys)),
      }),
    ),
  }),
);
export type ReportCatalogue = v.InferOutput<typeof ReportCatalogue>;

export const ReportExportJob = record({ jobId: v.string(), reportExportId: id });
export type ReportExportJob = v.InferOutput<typeof ReportExportJob>;

export const reportExportFormats = ["xlsx", "pdf"] as const;
export const reportExportStatuses = ["queued", "generating", "ready", "failed", "expired"] as const;
export const reportExportErrorCodes = [
  "REPORT_TOO_LARGE",
  "REPORT_TIMED_OUT",
  "PDF_SERVICE_UNAVAILABLE",
  "FORBIDDEN",
  "INTERNAL_ERROR",
] as const;

export const ReportExport = record({
  id,
  kind: code(reportKinds),
  view: v.string(),
  params: v.record(v.string(), v.unknown()),
  format: code(reportExportFormats),
  locale,
  mode: code(reportModes),
  visibility,
  status: code(reportExportStatuses),
  errorCode: v.nullable(code(reportExportErrorCodes)),
  rowCount: v.nullable(whole),
  requestedBy: nullableId,
  requestedByInternal: nullableId, // one of the service maker's staff
  generatedAt: nullableInstant,
  expiresAt: nullableInstant,
  createdAt: instant,
});
export type ReportExport = v.InferOutput<typeof ReportExport>;
export const ReportExportList = pageOf(ReportExport);

export const ReportDownloadLog = listOf(
  record({ id, userId: nullableId, internalUserId: nullableId, createdAt: instant }),
);
export type ReportDownloadLog = v.InferOutput<typeof ReportDownloadLog>;
