import { expect, test } from "vitest";
import type { Employee } from "../../src/contracts/employees";
import { openCompany } from "../visit";

const company = openCompany();
const hr = await company.as("hr");
const list = async (query: object): Promise<Employee[]> =>
  (await hr(`GET /employees?${new URLSearchParams({ limit: "100", ...query })}`)).answer.data;

test.each([
  ["رنا الحلبي", "Rana Halabi"],
  ["الحلبى رنا", "Rana Halabi"],
  ["halabi ra", "Rana Halabi"],
  ["اية البيطار", "Aya Bitar"],
  ["١٠٣٢", "Asef Raslan"],
  ["1032", "Asef Raslan"],
])("%s finds %s alone", async (q, nameEn) => {
  expect((await list({ q })).map((employee) => employee.nameEn)).toEqual([nameEn]);
});

test("nobody is called null", async () => {
  expect(await list({ q: "null" })).toEqual([]);
});

test("a list is narrowed, and stands in the order asked for", async () => {
  const [{ branchId, departmentId } = {} as Employee] = await list({ q: "رنا الحلبي" });
  const team = await list({ branchId, departmentId, status: "active", sort: "-hireDate" });
  expect(team.length).toBeGreaterThan(3);
  expect(new Set(team.map((each) => `${each.branchId} ${each.departmentId} ${each.status}`)).size).toBe(1);
  const days = team.map(({ hireDate }) => hireDate);
  expect(days).toEqual([...days].sort().reverse());

  const archived = await list({ status: "archived" });
  expect(new Set(archived.map(({ employmentState }) => employmentState))).toEqual(new Set(["archived"]));
});
