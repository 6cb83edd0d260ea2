import * as v from "valibot";
import type { Permission } from "./permissions";
import {
  code,
  currency,
  id,
  instant,
  listOf,
  locale,
  Money,
  names,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

export const payrollOutputKinds = [
  "bank_file",
  "sham_cash_file",
  "cash_sheet",
  "insurance_sheet",
  "tax_sheet",
  "management_summary",
  "payslip_bundle",
] as const;
export type PayrollOutputKind = (typeof payrollOutputKinds)[number];
export const outputFormats = ["xlsx", "csv", "pdf"] as const;
export type OutputFormat = (typeof outputFormats)[number];

/** The first one is the kind's default. */
export const payrollOutputFormats: Record<PayrollOutputKind, readonly [OutputFormat, ...OutputFormat[]]> = {
  bank_file: ["xlsx", "csv"],
  sham_cash_file: ["xlsx", "csv"],
  cash_sheet: ["pdf", "xlsx"],
  insurance_sheet: ["xlsx", "pdf"],
  tax_sheet: ["xlsx", "pdf"],
  management_summary: ["pdf", "xlsx"],
  payslip_bundle: ["pdf"],
};

/** Who may ask for a file: every permission is needed. */
export const payrollOutputPermissions: Record<PayrollOutputKind, { permission: Permission; extra: Permission[] }> = {
  bank_file: { permission: "payrollRun.export", extra: ["employee.read.bank"] },
  sham_cash_file: { permission: "payrollRun.export", extra: ["employee.read.bank"] },
  cash_sheet: { permission: "payrollRun.export", extra: [] },
  insurance_sheet: { permission: "report.read.payroll", extra: ["employee.read.identity"] },
  tax_sheet: { permission: "report.read.payroll", extra: ["employee.read.identity"] },
  management_summary: { permission: "payrollRun.read", extra: [] },
  payslip_bundle: { permission: "payslip.read", extra: [] },
};

/** A file made from a locked run. */
export const PayrollOutput = record({
  ...stored,
  payrollRunId: id,
  legalEntityId: id,
  kind: code(payrollOutputKinds),
  format: code(outputFormats),
  locale: v.nullable(locale),
  currency: v.nullable(currency),
  paymentFileTemplateId: nullableId,
  templateNameAr: names.nameAr, // as they were then
  templateNameEn: names.nameEn,
  presetKey: nullableText,
  institutionCode: nullableText,
  insuranceEmployerNumber: nullableText,
  branchId: nullableId, // of one branch alone
  employeeCount: whole,
  isPartial: v.boolean(), // of the listed employees alone
  employeeIds: v.nullable(v.array(id)),
  status: code(["queued", "generating", "ready", "failed"]),
  errorCode: nullableText,
  errorEmployeeIds: v.array(id), // who caused the error
  rowCount: v.nullable(whole),
  totals: v.nullable(v.array(Money)), // by currency
  issuedDocumentId: nullableId, // makes the file verifiable
  referenceNo: nullableText,
  supersedesId: nullableId,
  supersededAt: nullableInstant,
  signedCopyFileIds: v.array(id),
  generatedAt: nullableInstant,
});
export type PayrollOutput = v.InferOutput<typeof PayrollOutput>;
export const PayrollOutputList = listOf(PayrollOutput);

export const PayrollOutputJob = record({ jobId: v.string(), payrollOutputId: id });
export type PayrollOutputJob = v.InferOutput<typeof PayrollOutputJob>;

export const PayrollOutputDownload = record({
  id,
  userId: nullableId,
  internalUserId: nullableId, // the maker's staff
  via: code(["screen", "me"]),
  createdAt: instant,
});
export type PayrollOutputDownload = v.InferOutput<typeof PayrollOutputDownload>;
export const PayrollOutputDownloads = listOf(PayrollOutputDownload);
