import { expect, test } from "vitest";
import { openCompany } from "../visit";

const company = openCompany();

const found = async (call: Awaited<ReturnType<ReturnType<typeof openCompany>["as"]>>, path: string, nameEn: string) =>
  (await call(`GET ${path}?limit=100`)).answer.data.find((unit: { nameEn: string }) => unit.nameEn === nameEn);

test("what is still needed cannot be archived, and what is archived leaves the lists", async () => {
  const call = await company.as("hr");
  const archive = (path: string, { id, version }: { id: string; version: number }) =>
    call(`POST ${path}/${id}/archive`, { headers: { "If-Match": `"${version}"` } });

  for (const [path, name] of [
    ["/legal-entities", "Jasmine Trading"],
    ["/branches", "Latakia"],
    ["/departments", "Sales and Marketing"],
    ["/job-titles", "Driver"],
    ["/cost-centers", "Production"],
    ["/locations", "Adra Warehouse"],
  ] as const)
    expect((await archive(path, await found(call, path, name))).answer.code, path).toBe("STRUCTURE_IN_USE");

  const { answer: title } = await call("POST /job-titles", { body: { nameEn: "Archivist" } });
  expect(title).toMatchObject({ nameAr: null, code: null, version: 1 });
  expect((await archive("/job-titles", { ...title, version: 7 })).answer.code).toBe("VERSION_MISMATCH");
  expect((await archive("/job-titles", title)).answer.archivedAt).not.toBeNull();
  expect(await found(call, "/job-titles", "Archivist")).toBeUndefined();
});

test("a department cannot lie under itself, nor a branch in use change its company", async () => {
  const call = await company.as("hr");
  const sales = await found(call, "/departments", "Sales and Marketing");
  const below = await found(call, "/departments", "Damascus Sales");
  const change = (path: string, version: number, body: object) =>
    call(`PATCH ${path}`, { body, headers: { "If-Match": `"${version}"` } });
  const parent = await change(`/departments/${sales.id}`, sales.version, { parentId: below.id });
  expect(parent.answer.code).toBe("DEPARTMENT_CYCLE");

  const branch = await found(call, "/branches", "Aleppo");
  const other = await found(call, "/legal-entities", "Jasmine Trading");
  const moved = await change(`/branches/${branch.id}`, branch.version, { legalEntityId: other.id });
  expect(moved.answer.code).toBe("BRANCH_LEGAL_ENTITY_LOCKED");
});

test("a job description is published in versions, by who manages job titles", async () => {
  const [hr, employee] = [await company.as("hr"), await company.as("employee")];
  const { answer: title } = await hr("POST /job-titles", { body: { nameAr: "أمين أرشيف" } });
  const path = `/job-titles/${title.id}/descriptions`;
  for (const contentAr of ["يرتب الملفات.", "يرتب الملفات ويحفظها."]) await hr(`POST ${path}`, { body: { contentAr } });
  const { data } = (await employee(`GET ${path}`)).answer;
  expect(data).toMatchObject([{ versionNo: 1 }, { versionNo: 2, contentAr: "يرتب الملفات ويحفظها.", contentEn: null }]);
  expect((await employee(`POST ${path}`, { body: { contentAr: "…" } })).answer.code).toBe("FORBIDDEN");
});

test("the org chart tells everybody who works where, and nothing more of them", async () => {
  const { people } = (await (await company.as("employee"))("GET /org-chart")).answer;
  expect(people.length).toBeGreaterThan(100);
  for (const secret of ["nationalId", "basicSalary", "mobile"]) expect(people[0]).not.toHaveProperty(secret);
});
