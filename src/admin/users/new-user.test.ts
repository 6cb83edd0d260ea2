/*
 * Tests the functions behind the form for a new user: its check, its request body and the filling
 * in from an employee.
 */
import { expect, test } from "vitest";
import { bodyOfNewUser, checkNewUser, emptyUser, fillIn } from "./new-user";

const user = { ...emptyUser, nameAr: " ليلى ", nameEn: "Laila", phone: "00963 (944) 123-456" };

test.each([
  [{}, []],
  [{ phone: "" }, ["email"]],
  [{ phone: "٠٩٤٤١٢٣" }, ["phone"]],
  [{ email: "laila@acme" }, ["email"]],
  [{ nameAr: " ", isEmployee: true }, ["employeeId", "nameAr"]],
])("with %o these fields are wrong: %o", (change, wrong) => {
  const errors = checkNewUser({ ...user, ...change });
  // The check returns an entry for each field, `false` where it is in order, so only the truthy
  // ones count. Their order is that of the returned object.
  expect(Object.keys(errors).filter((name) => errors[name as "email"])).toEqual(wrong);
});

test("only what was filled in is sent, and no employee once the box is off again", () => {
  expect(bodyOfNewUser({ ...user, employeeId: "one" })).toEqual({
    nameAr: "ليلى",
    nameEn: "Laila",
    phone: "+963944123456",
  });
});

test("another employee replaces what the last one brought, never what was typed", () => {
  const samer = { nameAr: "سامر", nameEn: "Samer", email: "samer@acme.example", phone: "" };
  const laila = { nameAr: "ليلى", nameEn: "Laila", email: "", phone: "+963944123456" };
  const blank = { nameAr: "", nameEn: "", email: "", phone: "" };
  // Samer fills the blanks, then "Sam" is typed over his English name, so Laila replaces
  // everything else and empties the mail.
  const first = { ...blank, ...fillIn(blank, null, samer), nameEn: "Sam" };
  expect({ ...first, ...fillIn(first, samer, laila) }).toEqual({ ...laila, nameEn: "Sam" });
});
