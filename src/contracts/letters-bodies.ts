import * as v from "valibot";
import { boolean, employeeFilters, flag, optionalShortNames, pageQuery, trimmed, wholeFrom } from "./body";
import { letterAvailabilities, letterSalaryModes, letterStatuses, letterTypeCodePattern, salaryBases } from "./letters";
import { id, locale, matching, oneOf, record } from "./values";

const text = v.optional(trimmed(20_000));
const letterType = {
  ...optionalShortNames,
  bodyAr: text,
  bodyEn: text,
  salaryMode: v.optional(oneOf(letterSalaryModes)),
  defaultSalaryBasis: v.optional(oneOf(salaryBases)),
  needsLeave: v.optional(boolean),
  employeeCanRequest: v.optional(boolean),
  availability: v.optional(oneOf(letterAvailabilities)),
  signerUserId: v.optional(id),
  active: v.optional(boolean),
};
export const LetterTypeInput = record({ code: matching(letterTypeCodePattern), ...letterType });
export type LetterTypeInput = v.InferInput<typeof LetterTypeInput>;
export const ChangeLetterType = record({ ...letterType, signerUserId: v.nullish(id) });
export type ChangeLetterType = v.InferInput<typeof ChangeLetterType>;

export const LetterTypeQuery = record({ includeArchived: v.optional(flag) });
export type LetterTypeQuery = v.InferInput<typeof LetterTypeQuery>;

/** The `data` of a letter's request. */
export const LetterRequestData = record({
  letterTypeId: id,
  language: v.optional(locale, "ar"),
  addressee: v.optional(trimmed(200)),
  purpose: v.optional(trimmed(500)),
  copies: v.optional(wholeFrom(1, 5), 1),
  stampedCopy: v.optional(boolean, false), // on paper besides
  leaveRequestId: v.optional(id),
});
export type LetterRequestData = v.InferInput<typeof LetterRequestData>;

export const PreviewLetterRequest = record({ type: oneOf(["letter"]), data: LetterRequestData });
export type PreviewLetterRequest = v.InferInput<typeof PreviewLetterRequest>;

export const LetterListQuery = record({ ...pageQuery, ...employeeFilters, status: v.optional(oneOf(letterStatuses)) });
export type LetterListQuery = v.InferInput<typeof LetterListQuery>;
