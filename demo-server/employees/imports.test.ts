import { readXlsx, writeXlsx } from "hucre/xlsx";
import { beforeEach, expect, test, vi } from "vitest";
import type { ImportIssue, ImportJob } from "../../src/contracts/employee-import";
import { employeeImportColumns } from "../../src/contracts/import-columns";
import { openCompany } from "../visit";

type Call = Awaited<ReturnType<ReturnType<typeof openCompany>["as"]>>;
type Cells = Record<string, string | number | Date | null>;
const spreadsheet = "application/vnd.openxmlformats-officedocument.spreadsheetml.sheet";

let company: ReturnType<typeof openCompany>;
let hr: Call;
beforeEach(async () => {
  company = openCompany();
  hr = await company.as("hr");
});

const headerOf = (key: string) => employeeImportColumns.find((column) => column.key === key)?.en ?? key;
/** A sheet as somebody would fill it in. */
const sheetOf = (...people: Cells[]) => {
  const keys = [...new Set(people.flatMap(Object.keys))];
  const rows = [keys.map(headerOf), ...people.map((person) => keys.map((key) => person[key] ?? null))];
  return writeXlsx({ sheets: [{ name: "Sheet1", rows }] });
};
const person = (number: number, more: Cells = {}): Cells => ({
  firstNameAr: `تجربة${number}`,
  familyNameAr: "الاستيراد",
  gender: "Female",
  hireDate: new Date("2026-02-01"),
  branch: "Damascus",
  department: "Finance",
  jobTitle: "Accountant",
  ...more,
});

async function upload(bytes: Uint8Array | string, options = {}) {
  const body = new FormData();
  body.set("options", JSON.stringify(options));
  body.set("file", new File([bytes as Uint8Array<ArrayBuffer>], "people.xlsx", { type: spreadsheet }));
  return (await hr("POST /employee-imports", { body })).answer as ImportJob & { code: string };
}
/** Asks until the server has done its work, as the page does. */
const settled = (id: string) =>
  vi.waitFor(async () => {
    const job: ImportJob = (await hr(`GET /employee-imports/${id}`)).answer;
    expect(["validating", "committing"]).not.toContain(job.status);
    return job;
  }, 5000);
const checked = async (...people: Cells[]) => settled((await upload(await sheetOf(...people))).id);
const issuesOf = async ({ id }: { id: string }): Promise<ImportIssue[]> =>
  (await hr(`GET /employee-imports/${id}/issues?limit=100`)).answer.data;
const confirm = async ({ id, version }: ImportJob, body = {}) =>
  hr(`POST /employee-imports/${id}/confirm`, {
    body: { reasonCode: "bulk_update", ...body },
    headers: { "If-Match": `"${version}"` },
  });
/** The workbook itself, which the calls of a test read as text. */
async function downloaded(call: string) {
  const { bytes } = await hr(call);
  return { bytes, sheets: (await readXlsx(bytes)).sheets };
}
const find = async (q: string) => (await hr(`GET /employees?q=${encodeURIComponent(q)}`)).answer.data;

test("the template asks for 39 columns, explains them and offers lists", async () => {
  const { sheets } = await downloaded("GET /employee-imports/template?locale=en");
  const headers = sheets[0]?.rows[0] ?? [];
  expect(headers.slice(0, 39)).toEqual(
    employeeImportColumns.map(({ en, required }) => (required === "always" ? `${en} *` : en)),
  );
  expect(headers).toContain("Uniform size");
  expect(sheets[1]?.rows.length).toBe(headers.length + 1);
  expect(sheets[0]?.dataValidations?.length).toBeGreaterThan(10);
});

test("a filled template changes nothing as it is, and a changed cell only what it says", async () => {
  const { bytes, sheets } = await downloaded("GET /employee-imports/template?locale=ar&prefill=true");
  const same = await settled((await upload(bytes)).id);
  expect(await issuesOf(same)).toEqual([]);
  expect(same).toMatchObject({ status: "validated", createCount: 0, updateCount: 0, needsEffectiveDate: false });
  expect(same.unchangedCount).toBeGreaterThan(100);

  const rows = sheets[0]?.rows ?? [];
  const column = rows[0]?.indexOf("الراتب الأساسي بالليرة") ?? -1;
  const samer = rows.find((row) => row.includes("سامر") && row.includes("ديب")) ?? [];
  samer[column] = 99_000;
  const raised = await settled((await upload(await writeXlsx({ sheets: [{ name: "x", rows }] }))).id);
  expect(raised).toMatchObject({ updateCount: 1, needsEffectiveDate: true });
  expect((await hr(`GET /employee-imports/${raised.id}/rows?action=update`)).answer.data).toMatchObject([
    { nameAr: "سامر ديب", changedGroups: ["pay"] },
  ]);
  expect((await confirm(raised)).answer.code).toBe("EMPLOYEE_IMPORT_EFFECTIVE_DATE_REQUIRED");
  await confirm(raised, { changesEffectiveFrom: "2027-01-01" });
  expect(await settled(raised.id)).toMatchObject({ status: "committed", fileDeleted: true });
  const [{ id }] = await find("Samer Deeb");
  const { data } = (await hr(`GET /employees/${id}/pay-history?table=components`)).answer;
  expect(data).toContainEqual(
    expect.objectContaining({ amount: { amount: "99000.0000", currency: "SYP" }, validFrom: "2027-01-01" }),
  );
});

test("wrong cells are named, marked in the file, and the fixed file brings everybody in", async () => {
  const people = Array.from({ length: 40 }, (_, index) => person(index + 1, { employeeCode: String(5001 + index) }));
  const boss = people[39] as Cells;
  Object.assign(people[0] as Cells, { gender: "?", managerCode: "5040" });
  Object.assign(people[1] as Cells, { salaryCurrency: "SYP", basicSalarySyp: 100 });
  Object.assign(people[2] as Cells, { nationalId: "12", jobTitle: "أمين أرشيف", managerCode: "9999" });
  Object.assign(boss, {
    paymentMethod: "Bank",
    bankName: "مصرف النخيل",
    bankAccountNumber: "55",
    salaryCurrency: "USD",
    basicSalaryUsd: 700,
  });
  const job = await checked(...people);
  expect(job).toMatchObject({ status: "invalid", rowCount: 40, createCount: 37, invalidRowCount: 3 });
  expect((await issuesOf(job)).map(({ rowNumber, column, code }) => [rowNumber, column, code])).toEqual([
    [2, "gender", "NOT_IN_LIST"],
    [3, "basicSalarySyp", "SALARY_BELOW_MINIMUM_WAGE"],
    [4, "nationalId", "NOT_A_NATIONAL_ID"],
    [4, "jobTitle", "UNIT_NEW"],
    [4, "managerCode", "MANAGER_UNKNOWN"],
  ]);
  expect((await issuesOf(job))[0]?.message).toBe("Choose from the list: Male, Female.");
  expect((await confirm(job)).answer.code).toBe("EMPLOYEE_IMPORT_NOT_CONFIRMABLE");
  expect(await find("الاستيراد")).toEqual([]);

  const { sheets } = await downloaded(`GET /employee-imports/${job.id}/error-file`);
  const rows = sheets[0]?.rows ?? [];
  expect(rows[0]?.at(-1)).toBe("Issues");
  expect(rows[1]?.at(-1)).toContain("Gender: Choose from the list");
  const fix = (row: number, key: string, value: string | number) => {
    const cells = rows[row - 1];
    if (cells) cells[rows[0]?.indexOf(headerOf(key)) ?? -1] = value;
  };
  fix(2, "gender", "أنثى");
  fix(3, "basicSalarySyp", 30_000);
  fix(4, "nationalId", "01020304051");
  fix(4, "managerCode", "5040");
  const fixed = await settled((await upload(await writeXlsx({ sheets: [{ name: "x", rows }] }))).id);
  expect(await issuesOf(fixed)).toMatchObject([{ rowNumber: 4, column: "jobTitle", severity: "warning" }]);
  expect(fixed).toMatchObject({ createCount: 40, newStructure: { jobTitles: [{ name: "أمين أرشيف", rows: 1 }] } });
  expect((await hr(`GET /employee-imports/${job.id}`)).answer.status).toBe("cancelled");

  const acknowledged = { acknowledgeWarnings: true };
  expect((await confirm(fixed, { ...acknowledged, reasonCode: undefined })).answer.code).toBe("REASON_REQUIRED");
  expect((await confirm(fixed, acknowledged)).answer.status).toBe("committing");
  expect((await settled(fixed.id)).status).toBe("committed");
  const [first] = await find("5001");
  const [last] = await find("5040");
  expect(first).toMatchObject({ nameAr: "تجربة1 الاستيراد", managerEmployeeId: last.id, hireDate: "2026-02-01" });
  const profile = (await hr(`GET /employees/${last.id}/pay-profile`)).answer;
  expect(profile).toMatchObject({ salaryCurrency: "USD", paymentPlan: { lines: [{ method: "bank" }] } });
});

test("what changed meanwhile stops the whole import", async () => {
  const job = await checked(person(1, { nationalId: "01020304055" }), person(2));
  const [{ branchId, departmentId, jobTitleId }] = await find("Samer Deeb");
  const someone = { nameAr: "أول", gender: "male", hireDate: "2026-01-01", nationalId: "01020304055" };
  const assignment = { branchId, departmentId, jobTitleId };
  await hr("POST /employees", { body: { ...someone, customFields: { uniformSize: "M" }, assignment } });
  await confirm(job);
  expect(await settled(job.id)).toMatchObject({ status: "invalid", errorCount: 1 });
  expect(await issuesOf(job)).toMatchObject([{ rowNumber: 2, code: "EMPLOYEE_NATIONAL_ID_TAKEN" }]);
  expect(await find("الاستيراد")).toEqual([]);
});

test("a write that fails can be tried again, and an import that waits too long is gone", async () => {
  company.control({ importFailure: "INTERNAL_ERROR" });
  const job = await checked(person(1));
  await confirm(job);
  const failed = await settled(job.id);
  expect(failed).toMatchObject({ status: "validated", errorCode: "INTERNAL_ERROR" });
  expect(await find("الاستيراد")).toEqual([]);
  company.control({ clock: new Date(Date.now() + 8 * 86_400_000).toISOString() });
  hr = await company.as("hr");
  expect((await hr(`GET /employee-imports/${job.id}`)).answer.status).toBe("expired");
  expect((await hr(`GET /employee-imports/${job.id}/error-file`)).answer.code).toBe("EMPLOYEE_IMPORT_FILE_GONE");
});

test("warnings are to be read, old pounds lose two zeros, and no sheet is too odd to be told so", async () => {
  const misspelt = await checked(person(1, { department: "Finanse" }), person(2, { department: "finanse" }));
  expect(await issuesOf(misspelt)).toMatchObject([{ rowNumber: 2, column: "department", code: "UNIT_NEW" }]);
  expect((await confirm(misspelt)).answer.code).toBe("EMPLOYEE_IMPORT_WARNINGS_NOT_ACKNOWLEDGED");

  const warned = await checked(person(1, { firstNameAr: "سامر", familyNameAr: "ديب", "My notes": "x" }));
  expect((await issuesOf(warned)).map(({ code, severity }) => `${severity} ${code}`)).toEqual([
    "warning COLUMN_UNKNOWN",
    "warning SAME_NAME",
  ]);
  expect((await confirm(warned)).answer.code).toBe("EMPLOYEE_IMPORT_WARNINGS_NOT_ACKNOWLEDGED");

  const paid = await sheetOf(person(1, { salaryCurrency: "SYP", basicSalarySyp: 3_000_000 }));
  const { id } = await settled((await upload(paid, { sypDenomination: "old" })).id);
  await confirm((await hr(`GET /employee-imports/${id}`)).answer);
  await settled(id);
  expect((await find("الاستيراد"))[0].basicSalary).toEqual([{ amount: "30000.0000", currency: "SYP" }]);

  expect((await upload("name;salary")).code).toBe("EMPLOYEE_IMPORT_FILE_TYPE_UNSUPPORTED");
  expect((await upload(new Uint8Array(5 * 1024 * 1024 + 1))).code).toBe("EMPLOYEE_IMPORT_FILE_TOO_LARGE");
  const broken = await settled((await upload("PK\x03\x04 and nothing more")).id);
  expect(broken).toMatchObject({ status: "failed", errorCode: "EMPLOYEE_IMPORT_FILE_UNREADABLE" });
  const many = await checked(...Array.from({ length: 2001 }, (_, index) => person(index)));
  expect(await issuesOf(many)).toMatchObject([{ rowNumber: null, code: "TOO_MANY_ROWS" }]);
});

test("who may import but not export gets no filled template", async () => {
  const manager = await company.as("manager");
  expect((await manager("GET /employee-imports/template")).answer.code).toBe("FORBIDDEN");
});
