import * as v from "valibot";
import { code, day, month, nullableText, record } from "./values";

export const issuedDocumentKinds = [
  "payslip",
  "payroll_sheet",
  "letter",
  "custody_form",
  "disciplinary_notice",
  "clearance_certificate",
  "job_offer",
] as const;
export const issuedDocumentStatuses = ["valid", "superseded", "voided"] as const;

/** What anybody who holds a document's code may know of it. */
export const IssuedDocumentVerification = record({
  companyNameAr: nullableText,
  companyNameEn: nullableText,
  legalEntityNameAr: nullableText,
  legalEntityNameEn: nullableText,
  kind: code(issuedDocumentKinds),
  titleAr: nullableText,
  titleEn: nullableText,
  referenceNo: v.string(),
  issuedOn: day,
  period: v.nullable(month),
  status: code(issuedDocumentStatuses),
  // Only where the company has allowed it.
  employeeNameAr: nullableText,
  employeeNameEn: nullableText,
});
export type IssuedDocumentVerification = v.InferOutput<typeof IssuedDocumentVerification>;
