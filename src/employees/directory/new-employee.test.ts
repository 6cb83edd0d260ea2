import { expect, test } from "vitest";
import type { CustomField } from "../../contracts/custom-fields";
import { bodyOfNewEmployee, checkNewEmployee, newEmployee, requiredCustomFields } from "./new-employee";

const field = (key: string, more: Partial<CustomField> = {}) =>
  ({ key, required: true, archivedAt: null, ...more }) as CustomField;

test("only what the company requires is asked for, in its order", () => {
  const fields = [
    field("b", { sortOrder: 2 }),
    field("old", { archivedAt: "2025-01-01T00:00:00Z" }),
    field("free", { required: false }),
    field("a", { sortOrder: 1 }),
  ];
  expect(requiredCustomFields(fields).map(({ key }) => key)).toEqual(["b", "a"]);
});

test.each([
  ["a box that nobody touched", undefined, "employees.form.required"],
  ["a box that was cleared again", false, false],
  ["no choice of several", [], "employees.form.required"],
])("%s", (_, value, mark) => {
  const form = { ...newEmployee(), nameAr: "نور", "customFields.key": value };
  expect(checkNewEmployee(form, [field("key")])["customFields.key"]).toBe(mark);
  expect(bodyOfNewEmployee(form, [field("key")]).customFields).toEqual(mark ? undefined : { key: value });
});

test("what was left empty is not sent", () => {
  const place = { branchId: "b", departmentId: "d", jobTitleId: "j" };
  const form = { ...newEmployee(), ...place, nameAr: " نور ", employeeCode: "  ", gender: "female" as const };
  expect(bodyOfNewEmployee(form, [])).toEqual({
    gender: "female",
    hireDate: form.hireDate,
    assignment: place,
    nameAr: "نور",
  });
});
