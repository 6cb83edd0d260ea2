import * as v from "valibot";
import {
  code,
  day,
  id,
  locale,
  names,
  nullableDay,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

export const letterSalaryModes = ["none", "optional", "required"] as const;
export const salaryBases = ["actual", "insured", "none"] as const;
export const letterAvailabilities = ["any", "in_service", "after_exit"] as const;
export const letterStatuses = ["rendering", "valid", "revoked"] as const;
export const letterStampedStatuses = ["none", "requested", "ready", "handed_over"] as const;

/** Written in double braces in a letter's text. The server knows some of the employee's file besides. */
export const letterPlaceholders = [
  "letter.number",
  "letter.date",
  "letter.addressee",
  "letter.salary",
  "letter.leaveFrom",
  "letter.leaveTo",
] as const;

/** What the built-in letters begin with: their number and date, and most of them with whom they are for. */
export const letterHeadings = {
  ar: {
    numberAndDate: "الرقم: {{letter.number}}\nالتاريخ: {{letter.date}}\n\n",
    addressee: "إلى: {{letter.addressee}}\n\n",
  },
  en: { numberAndDate: "No.: {{letter.number}}\nDate: {{letter.date}}\n\n", addressee: "To: {{letter.addressee}}\n\n" },
};

export const letterTypeCodePattern = /^[a-z][a-z0-9_]{1,39}$/;

export const LetterType = record({
  ...stored,
  code: v.string(),
  ...names,
  bodyAr: nullableText,
  bodyEn: nullableText,
  templateVersion: whole,
  salaryMode: code(letterSalaryModes),
  defaultSalaryBasis: code(salaryBases),
  needsLeave: v.boolean(), // its request names an approved leave
  employeeCanRequest: v.boolean(), // else only HR issues it
  availability: code(letterAvailabilities),
  signerUserId: nullableId,
  isSystem: v.boolean(),
  active: v.boolean(),
  archivedAt: nullableInstant,
});
export type LetterType = v.InferOutput<typeof LetterType>;

/** Without a number or a salary. */
export const LetterPreview = record({
  html: v.string(),
  language: locale,
  salaryMode: code(letterSalaryModes),
});
export type LetterPreview = v.InferOutput<typeof LetterPreview>;

export const Letter = record({
  ...stored,
  requestId: id,
  employeeId: id,
  letterTypeId: id,
  templateVersion: whole,
  legalEntityId: id,
  issuedDocumentId: id,
  referenceNo: v.string(),
  issuedOn: day,
  language: locale,
  addressee: nullableText,
  salaryBasis: code(salaryBases),
  salaryAsOf: nullableDay,
  fileId: nullableId,
  status: code(letterStatuses),
  stampedStatus: code(letterStampedStatuses), // the copy on paper
  revokedAt: nullableInstant,
  revokeReasonCode: nullableText,
  handedOverAt: nullableInstant,
});
export type Letter = v.InferOutput<typeof Letter>;
