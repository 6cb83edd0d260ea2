/*
 * Holds the rules of the form for a new user, apart from its display: the empty values, the check,
 * the request body and the filling in from an employee. The check and the body trim and normalize
 * alike, so what was checked is what gets sent.
 */
import { normalizePhone } from "../../client/kit/normalize-phone";
import type { FormErrors } from "../../client/kit/use-form";
import type { CreateUser } from "../../contracts/accounts-bodies";
import type { Employee } from "../../contracts/employees";

export const emptyUser = {
  isEmployee: false,
  employeeId: null as string | null,
  nameAr: "",
  nameEn: "",
  email: "",
  phone: "",
};
export type NewUser = typeof emptyUser;

export function checkNewUser({ isEmployee, employeeId, nameAr, nameEn, email, phone }: NewUser): FormErrors<NewUser> {
  const mail = email.trim();
  const number = normalizePhone(phone);
  // With neither mail nor phone, the message stands at the mail alone. `laila@acme` fails for want
  // of a dot in the domain, and a phone needs a plus and 7 to 15 digits, the first not zero.
  return {
    employeeId: isEmployee && !employeeId && "admin.form.required",
    nameAr: !nameAr.trim() && "admin.form.required",
    nameEn: !nameEn.trim() && "admin.form.required",
    email:
      (!mail && !number && "admin.users.contactRequired") ||
      (mail !== "" && !/^[^\s@]+@[^\s@]+\.[^\s@]{2,}$/.test(mail) && "admin.users.emailInvalid"),
    phone: number !== "" && !/^\+[1-9]\d{6,14}$/.test(number) && "admin.users.phoneInvalid",
  };
}

/**
 * Blank contacts become `undefined`, which JSON leaves out. An employee picked before the box was
 * cleared is dropped.
 */
export const bodyOfNewUser = ({ isEmployee, employeeId, nameAr, nameEn, email, phone }: NewUser): CreateUser => ({
  nameAr: nameAr.trim(),
  nameEn: nameEn.trim(),
  email: email.trim() || undefined,
  phone: normalizePhone(phone) || undefined,
  employeeId: (isEmployee && employeeId) || undefined,
});

/** What an employee's file knows of the account. */
export const detailsOf = ({ nameAr, nameEn, email, mobile }: Employee) => ({
  nameAr: nameAr ?? "",
  nameEn: nameEn ?? "",
  email: email ?? "",
  phone: mobile ?? "",
});
export type Details = ReturnType<typeof detailsOf>;

/** Fills in what nobody has typed: another choice takes back what the last one brought, or one would get the other's mail. */
export function fillIn(typed: Details, last: Details | null, details: Details) {
  const names = Object.keys(details) as (keyof Details)[];
  // With `last` null, only blank fields are free. A new detail may itself be empty, and then
  // clears the field.
  const free = names.filter((name) => !typed[name].trim() || typed[name] === last?.[name]);
  return Object.fromEntries(free.map((name) => [name, details[name]])) as Partial<Details>;
}
