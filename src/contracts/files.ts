import * as v from "valibot";
import { code, id, record, whole } from "./values";

export const filePurposes = [
  "employee_photo",
  "employee_document",
  "employment_contract",
  "change_attachment",
  "custody_photo",
  "custody_form",
  "punch_selfie",
  "punch_import",
  "leave_attachment",
  "attendance_correction",
  "company_logo",
  "letterhead_image",
  "payroll_output",
  "payroll_cash_receipt",
  "issued_letter",
  "request_attachment",
  "announcement_attachment",
  "issued_disciplinary_notice",
  "issued_clearance_certificate",
  "discipline_evidence",
  "insurance_deregistration",
  "report_export",
  "candidate_cv",
  "offer_signed",
  "issued_job_offer",
] as const;
/** Written by the server alone: no upload may claim one. */
export const serverOnlyFilePurposes = [
  "payroll_output",
  "issued_letter",
  "issued_disciplinary_notice",
  "issued_clearance_certificate",
  "report_export",
  "issued_job_offer",
] as const;
export type UploadPurpose = Exclude<(typeof filePurposes)[number], (typeof serverOnlyFilePurposes)[number]>;

export const fileContentTypes = [
  "application/pdf",
  "image/jpeg",
  "image/png",
  "image/webp",
  "text/plain",
  "application/vnd.openxmlformats-officedocument.spreadsheetml.sheet",
  "text/csv",
] as const;
export const fileMaxBytes = 10 * 1024 * 1024;

export const UploadedFile = record({
  id,
  purpose: code(filePurposes),
  contentType: code(fileContentTypes),
  sizeBytes: whole,
  originalName: v.string(),
});
export type UploadedFile = v.InferOutput<typeof UploadedFile>;
