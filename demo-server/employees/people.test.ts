import { expect, test } from "vitest";
import { makePeople, signInPeople } from "./people";

const today = "2026-03-01";
const standard = makePeople(today, "standard");
const { departments, employees } = standard;
const placeOf = (name: string) => signInPeople.find((one) => one.name === name)?.place ?? 0;
const named = (name: string) => employees[placeOf(name) - 1];
const hasNoRepeats = (values: unknown[]) => new Set(values).size === values.length;

test("The company is the same at every start", () => {
  expect(makePeople(today, "standard")).toEqual(standard);
  expect(makePeople("2027-07-15", "standard").employees.map(({ nameAr }) => nameAr)).toEqual(
    employees.map(({ nameAr }) => nameAr),
  );
});

test("Departments lie six levels deep, below those that come before them", () => {
  const depths: number[] = [];
  for (const { parentPlace } of departments) depths.push(parentPlace ? (depths[parentPlace - 1] ?? Number.NaN) + 1 : 1);
  expect(Math.max(...depths)).toBe(6);
});

test("Everybody but the head has a manager who comes before them, with 3 to 12 people", () => {
  const spans = new Map<number, number>();
  for (const [index, { managerPlace }] of employees.entries()) {
    if (index === 0) expect(managerPlace).toBeNull();
    else expect(managerPlace).toBeLessThan(index + 1);
    if (managerPlace) spans.set(managerPlace, (spans.get(managerPlace) ?? 0) + 1);
  }
  expect(Math.min(...spans.values())).toBeGreaterThanOrEqual(3);
  expect(Math.max(...spans.values())).toBeLessThanOrEqual(12);
});

test("Those who sign in sit where their role says", () => {
  const department = (name: string) => departments[(named(name)?.departmentPlace ?? 0) - 1]?.nameEn;
  expect(named("employee")?.managerPlace).toBe(placeOf("manager"));
  expect(employees.filter(({ managerPlace }) => managerPlace === placeOf("manager"))).toHaveLength(9);
  expect(["hr", "recruiter"].map(department)).toEqual(["Human Resources", "Human Resources"]);
  expect(["finance", "authenticator", "codes"].map(department)).toEqual(["Finance", "Finance", "Finance"]);
  expect(department("it")).toBe("Information Technology");
  expect(named("former")?.status).toBe("archived");
  for (const { name } of signInPeople) expect(named(name)?.email).toBe(`${name}@acme.example`);
});

test("Nobody shares a name, a number or an address, or left before they came", () => {
  for (const field of ["nameAr", "nameEn", "employeeCode", "nationalId", "mobile", "email"] as const)
    expect(hasNoRepeats(employees.flatMap((employee) => employee[field] ?? [])), field).toBe(true);
  expect(employees.filter(({ endDate, hireDate }) => endDate && endDate <= hireDate)).toEqual([]);
});

test("The empty company has one of each, the large one 10,000 people at once", () => {
  for (const rows of Object.values(makePeople(today, "empty"))) expect(rows).toHaveLength(1);

  const start = performance.now();
  const large = makePeople(today, "large").employees;
  expect(performance.now() - start).toBeLessThan(10_000); // seconds would already be felt at every start
  expect(large).toHaveLength(10_000);
  expect(hasNoRepeats(large.map(({ nationalId }) => nationalId ?? "foreign"))).toBe(true);
  expect(hasNoRepeats(large.map(({ employeeCode }) => employeeCode))).toBe(true);
  expect(large[placeOf("employee") - 1]?.nameAr).toBe(named("employee")?.nameAr);
});
