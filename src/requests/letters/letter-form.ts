import type { FormErrors } from "../../client/kit/use-form";
import { toLatinDigits } from "../../client/prefs/digits";
import type { LetterType } from "../../contracts/letters";
import type { LetterRequestData } from "../../contracts/letters-bodies";

export const emptyLetter = {
  employeeId: "",
  letterTypeId: "",
  salaryBasis: "" as LetterType["defaultSalaryBasis"] | "",
  language: "ar" as "ar" | "en",
  addressee: "",
  purpose: "",
  leaveRequestId: "",
  copies: "1",
  stampedCopy: false,
};
export type LetterForm = typeof emptyLetter;

type Context = {
  /** HR issues it for somebody else. */
  forHr: boolean;
  type: LetterType | undefined;
  /** The leave that the letter can be about. */
  offered: { id: string }[];
};

/** One that was chosen for another type or employee counts no more. */
const leaveOf = ({ leaveRequestId }: LetterForm, { type, offered }: Context) =>
  type?.needsLeave && offered.some(({ id }) => id === leaveRequestId) ? leaveRequestId : "";

/** As many as may be asked for, whatever was typed. */
export const copiesOf = ({ copies }: LetterForm) =>
  Math.min(Math.max(Number.parseInt(toLatinDigits(copies), 10) || 1, 1), 5);

export const showsSalary = (type: LetterType | undefined) => type !== undefined && type.salaryMode !== "none";

export function checkLetter(form: LetterForm, context: Context): FormErrors<LetterForm> {
  const { forHr, type } = context;
  return {
    employeeId: forHr && !form.employeeId && "letters.request.required",
    letterTypeId: !type && "letters.request.required",
    salaryBasis: forHr && showsSalary(type) && !form.salaryBasis && "letters.request.required",
    leaveRequestId: type?.needsLeave && !leaveOf(form, context) && "letters.request.leaveRequired",
  };
}

export function dataOfLetter(form: LetterForm, context: Context): LetterRequestData {
  const { letterTypeId, language, stampedCopy } = form;
  const given = {
    addressee: form.addressee.trim(),
    purpose: form.purpose.trim(),
    leaveRequestId: leaveOf(form, context),
  };
  const known = Object.fromEntries(Object.entries(given).filter(([, value]) => value));
  return { letterTypeId, language, copies: copiesOf(form), stampedCopy, ...known };
}
