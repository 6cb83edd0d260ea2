import { expect, test } from "vitest";
import type { Assignment } from "../../src/contracts/assignments";
import type { Employee } from "../../src/contracts/employees";
import type { PayComponentValue } from "../../src/contracts/pay-profile";
import { addDays, dayOf, firstOfNextMonth } from "../core/clock";
import { openCompany } from "../visit";

type Call = Awaited<ReturnType<ReturnType<typeof openCompany>["as"]>>;

const today = dayOf(new Date().toISOString());
const ifMatch = (version: number) => ({ headers: { "If-Match": `"${version}"` } });
const find = async (call: Call, name: string): Promise<Employee> =>
  (await call(`GET /employees?q=${encodeURIComponent(name)}`)).answer.data[0];
const latest = async (call: Call) => (await call("GET /activity?limit=1")).answer.data[0];

async function hire(hr: Call, more: object = {}) {
  const { branchId, departmentId, jobTitleId, managerEmployeeId } = await find(hr, "Rasha Diab");
  const assignment = { branchId, departmentId, jobTitleId, managerEmployeeId };
  const body = { nameEn: "Nour Test", gender: "female", hireDate: "2026-01-01", assignment, ...more };
  return hr("POST /employees", { body: { customFields: { uniformSize: "M" }, ...body } });
}

test("a new employee gets the next number, a place, and stands in the history", async () => {
  const hr = await openCompany().as("hr");
  const { answer } = await hire(hr, { hireDate: addDays(today, 30) });
  expect(answer).toMatchObject({ employeeCode: "1131", employmentState: "upcoming", basicSalary: [] });
  expect((await hr(`GET /employees/${answer.id}/assignments`)).answer.data).toHaveLength(1);
  expect(await latest(hr)).toMatchObject({ action: "employees.employee.created", subjectEmployeeId: answer.id });

  const refused = async (more: object) => {
    const { answer } = await hire(hr, more);
    return answer.details?.map(({ field, code }: { field: string; code: string }) => `${field} ${code}`) ?? answer.code;
  };
  expect(await refused({ employeeCode: "1001" })).toBe("EMPLOYEE_CODE_TAKEN");
  expect(await refused({ customFields: {} })).toEqual(["customFields.uniformSize REQUIRED"]);
  expect(
    await refused({ customFields: { uniformSize: "M", locker: "x", shoe: "42", languages: ["en", "xx"] } }),
  ).toEqual([
    "customFields.locker INVALID_VALUE",
    "customFields.shoe UNKNOWN_FIELD",
    "customFields.languages INVALID_VALUE",
  ]);
  const { managerEmployeeId, ...place } = (await hr(`GET /employees/${answer.id}/assignments`)).answer.data[0];
  expect(await refused({ assignment: { ...place, branchId: managerEmployeeId } })).toEqual([
    "assignment.branchId INVALID_VALUE",
  ]);
});

test("the first assignment is corrected on the hiring day, within departments of its branch", async () => {
  const company = openCompany();
  const hr = await company.as("hr");
  const { branches, departments, jobTitles } = (await hr("GET /org-chart")).answer;
  const named = (rows: { id: string; nameEn: string }[], name: string) =>
    rows.find(({ nameEn }) => nameEn === name)?.id;
  const place = (department: string) => ({
    branchId: named(branches, "Damascus"),
    departmentId: named(departments, department),
    jobTitleId: jobTitles[0].id,
  });
  const hire = (department: string) =>
    hr("POST /employees", {
      body: {
        nameEn: "New Hire",
        gender: "female",
        hireDate: "2026-02-10",
        customFields: { uniformSize: "M" },
        assignment: place(department),
      },
    });
  expect((await hire("Aleppo Sales")).answer.details).toMatchObject([{ field: "assignment.departmentId" }]);
  const { id } = (await hire("Damascus Sales")).answer;
  const move = (department: string, effectiveFrom: string) =>
    hr(`POST /employees/${id}/assignments`, {
      body: { ...place(department), effectiveFrom, reasonCode: "correction" },
    });
  expect((await move("Aleppo Sales", "2026-02-10")).answer.details).toMatchObject([{ field: "departmentId" }]);
  expect((await move("Finance", "2026-02-10")).status).toBe(200);
  const live = async () =>
    (await hr(`GET /employees/${id}/assignments`)).answer.data.filter(({ voidedAt }: Assignment) => !voidedAt);
  expect(await live()).toMatchObject([{ departmentId: named(departments, "Finance"), validFrom: "2026-02-10" }]);

  await move("Damascus Sales", "2026-02-11");
  const [, first] = await live();
  await hr(`POST /assignments/${first.id}/void`, { body: { reasonCode: "data_entry_error" } });
  expect((await live()).at(-1)).toMatchObject({ validFrom: "2026-02-10" });
});

test("a promotion begins on its day, keeps the desk, and a void takes it back", async () => {
  const company = openCompany();
  let hr = await company.as("hr");
  const employee = await find(hr, "Mais Maleh");
  const rows = async (): Promise<Assignment[]> => (await hr(`GET /employees/${employee.id}/assignments`)).answer.data;
  const [first] = await rows();
  const { jobTitleId } = await find(hr, "Hala Attar");
  const effectiveFrom = firstOfNextMonth(today);
  const { branchId, departmentId, managerEmployeeId } = first ?? {};
  const body = { branchId, departmentId, jobTitleId, managerEmployeeId, effectiveFrom, reasonCode: "promotion" };
  const promote = (more: object = {}) =>
    hr(`POST /employees/${employee.id}/assignments`, { body: { ...body, ...more } });

  expect((await promote({ reasonCode: undefined })).answer.code).toBe("REASON_REQUIRED");
  expect((await promote({ managerEmployeeId: employee.id })).answer.code).toBe("ASSIGNMENT_MANAGER_CYCLE");
  const { locationId, costCenterId } = first ?? {};
  expect((await promote()).answer).toMatchObject({ locationId, costCenterId });
  expect((await promote({ effectiveFrom: today })).answer.code).toBe("EFFECTIVE_DATE_CONFLICT");

  const titleNow = async () => (await hr(`GET /employees/${employee.id}`)).answer.jobTitleId;
  expect(await titleNow()).toBe(employee.jobTitleId);
  company.control({ clock: `${effectiveFrom}T08:00:00Z` });
  hr = await company.as("hr"); // the session has ended meanwhile
  expect(await titleNow()).toBe(jobTitleId);

  const [second, before] = await rows();
  expect(before?.validTo).toBe(effectiveFrom);
  await hr(`POST /assignments/${second?.id}/void`, { body: { reasonCode: "data_entry_error" } });
  expect(await titleNow()).toBe(employee.jobTitleId);
  expect((await rows())[1]?.validTo).toBeNull();
  expect((await hr(`POST /assignments/${first?.id}/void`, { body: { reasonCode: "data_entry_error" } })).status).toBe(
    422,
  );
});

test("who moves to another branch leaves the desk behind, not the cost centre", async () => {
  const hr = await openCompany().as("hr");
  const [employee, { branchId }] = [await find(hr, "Mais Maleh"), await find(hr, "Emre Kaya")];
  const rows = async () => (await hr(`GET /employees/${employee.id}/assignments`)).answer.data;
  const [{ departmentId, jobTitleId, costCenterId, locationId }] = await rows();
  expect([employee.branchId === branchId, Boolean(costCenterId), Boolean(locationId)]).toEqual([false, true, true]);
  const body = { branchId, departmentId, jobTitleId, effectiveFrom: firstOfNextMonth(today), reasonCode: "transfer" };
  await hr(`POST /employees/${employee.id}/assignments`, { body });
  expect((await rows())[0]).toMatchObject({ branchId, costCenterId, locationId: null });
});

test("pay changes from a day on, never below the minimum wage, and an ended component stays ended", async () => {
  const hr = await openCompany().as("hr");
  const { id } = await find(hr, "Nizar Sabbagh");
  const components = (await hr("GET /pay-components")).answer.data as { id: string; code: string }[];
  const set = (code: string, body: object) => {
    const payComponentId = components.find((each) => each.code === code)?.id;
    return hr(`POST /employees/${id}/pay-components`, { body: { payComponentId, effectiveFrom: today, ...body } });
  };
  const profile = async () => (await hr(`GET /employees/${id}/pay-profile`)).answer;
  const amounts = async () =>
    (await profile()).components.map(({ code, amount }: PayComponentValue & { code: string }) => [code, amount.amount]);
  const [, dollars] = (await hr(`GET /employees/${id}`)).answer.basicSalary;
  expect((await profile()).salaryCurrency).toBe("mixed");

  const raise = { currency: "SYP", amount: "170000.5", reasonCode: "annual_raise" };
  expect((await set("basic", raise)).answer.amount).toEqual({ amount: "170000.5000", currency: "SYP" });
  expect((await hr(`GET /employees/${id}`)).answer.basicSalary).toEqual([
    { amount: "170000.5000", currency: "SYP" },
    dollars,
  ]);
  await set("phone", { currency: "SYP", amount: null, reasonCode: "allowance_removed" });
  expect((await amounts()).map(([code]: [string]) => code)).not.toContain("phone");
  expect((await set("fuel", { ...raise, amount: "5" })).answer.code).toBe("VALIDATION_FAILED");

  const worker = await find(hr, "Abir Kaddour");
  const payWorker = (currency: string, amount: string, effectiveFrom: string) =>
    hr(`POST /employees/${worker.id}/pay-components`, {
      body: { ...raise, currency, amount, payComponentId: components[0]?.id, effectiveFrom },
    });
  const low = await payWorker("SYP", "7499", today);
  expect(low.answer).toMatchObject({ code: "SALARY_BELOW_MINIMUM_WAGE", details: [{ field: "minimumWage.7500" }] });
  expect((await hr(`GET /employees/${worker.id}`)).answer.basicSalary).toEqual(worker.basicSalary);
  await payWorker("USD", "39.73", today);
  expect((await payWorker("SYP", "3129.7", today)).status).toBe(200); // with 110 pounds to the dollar just enough
});

test("who leaves has a file that is only read, until they are back as before", async () => {
  const company = openCompany();
  const hr = await company.as("hr");
  const employee = await find(hr, "Samer Deeb");
  const act = (what: string, version: number, body: object) =>
    hr(`POST /employees/${employee.id}/${what}`, { body, ...ifMatch(version) });
  const own = await company.as("employee");

  const left = await act("archive", employee.version, { endDate: today, reasonCode: "duplicate" });
  expect(left.answer).toMatchObject({ status: "archived", employmentState: "archived", endDate: today });
  expect((await own("GET /me/profile")).answer.code).toBe("UNAUTHENTICATED");
  const change = { body: { mobile: "+963970000000" }, ...ifMatch(left.answer.version) };
  expect((await hr(`PATCH /employees/${employee.id}`, change)).answer.code).toBe("EMPLOYEE_ARCHIVED");
  const pay = async () => (await hr(`GET /employees/${employee.id}/pay-history?table=components`)).answer.data;
  expect((await pay())[0].validTo).toBe(addDays(today, 1));

  const back = await act("restore", left.answer.version, { reasonCode: "archived_by_mistake" });
  expect(back.answer).toMatchObject({ status: "active", endDate: null, basicSalary: employee.basicSalary });
  expect((await pay())[0].validTo).toBeNull();
});

test("a corrected hire date moves what began on it, and stops at what began later", async () => {
  const hr = await openCompany().as("hr");
  const { answer } = await hire(hr);
  const correct = (version: number, hireDate: string) =>
    hr(`POST /employees/${answer.id}/hire-date`, {
      body: { hireDate, reasonCode: "data_entry_error" },
      ...ifMatch(version),
    });
  const corrected = await correct(answer.version, "2026-02-01");
  expect(corrected.answer.hireDate).toBe("2026-02-01");
  const [row] = (await hr(`GET /employees/${answer.id}/assignments`)).answer.data;
  expect(row.validFrom).toBe("2026-02-01");
  expect((await latest(hr)).after.moved.assignment).toEqual([row.id]);

  const tax = { spouseAllowance: false, childrenCount: 1, taxBearer: "employee", effectiveFrom: "2026-03-01" };
  await hr(`POST /employees/${answer.id}/tax-status`, { body: { ...tax, reasonCode: "birth" } });
  expect((await correct(corrected.answer.version, "2026-04-01")).answer.code).toBe("EFFECTIVE_DATE_CONFLICT");
});

test("people see only whom and what they may", async () => {
  const company = openCompany();
  const hr = await company.as("hr");
  const manager = await company.as("manager");
  const stranger = await find(hr, "Rasha Diab");
  for (const path of ["", "/assignments", "/timeline", "/story", "/tidy"])
    expect((await manager(`GET /employees/${stranger.id}${path}`)).answer.code).toBe("EMPLOYEE_NOT_FOUND");

  const member = await find(manager, "Samer Deeb");
  expect(member).not.toHaveProperty("nationalId");
  expect(member).not.toHaveProperty("basicSalary");
  const { nationalId } = await find(hr, "Samer Deeb");
  expect((await manager(`GET /employees?nationalId=${nationalId}`)).answer.data).toEqual([]);
  expect((await manager(`GET /employees/${member.id}/pay-profile`)).answer.code).toBe("EMPLOYEE_NOT_FOUND");
  expect((await manager(`GET /employees/${member.id}/dependents`)).answer.code).toBe("EMPLOYEE_NOT_FOUND");

  const { answer } = await manager("GET /activity?limit=100");
  const raise = answer.data.find(({ action }: { action: string }) => action === "employees.payComponentValue.changed");
  expect(raise).toMatchObject({ restricted: true, after: null, reasonCode: expect.any(String) });
  const team = (await manager("GET /employees?limit=100")).answer.data.map(({ id }: Employee) => id);
  for (const { subjectEmployeeId } of answer.data) expect(team).toContain(subjectEmployeeId);

  // What the company keeps for itself is not on one's own file.
  const own = (await manager("GET /me/profile")).answer;
  expect(own.customFields).toHaveProperty("carPlate");
  expect(own.customFields).not.toHaveProperty("successor");
  expect((await hr(`GET /employees/${own.id}`)).answer.customFields).toHaveProperty("successor");
});

test("a finding can be set aside until something about it changes", async () => {
  const hr = await openCompany().as("hr");
  const { id } = await find(hr, "Mazen Khabbaz");
  const items = async () =>
    (await hr(`GET /employees/${id}/tidy`)).answer.data.filter(({ ruleKey }: { ruleKey: string }) =>
      ["employee.insuranceUndecided", "employee.requiredCustomFieldMissing"].includes(ruleKey),
    );
  const keys = async () =>
    (await items()).map((item: { ruleKey: string; dismissed: boolean }) => [item.ruleKey, item.dismissed]);
  expect(await keys()).toEqual([
    ["employee.insuranceUndecided", false],
    ["employee.requiredCustomFieldMissing", false],
  ]);
  const [{ ruleKey, fingerprint }] = await items();
  const dismissed = await hr("POST /tidy-dismissals", {
    body: { ruleKey, employeeId: id, fingerprint, reasonCode: "will_fix_later" },
  });
  expect((await keys())[0]).toEqual([ruleKey, true]);
  await hr(`POST /tidy-dismissals/${dismissed.answer.id}/restore`, ifMatch(1));
  expect((await keys())[0]).toEqual([ruleKey, false]);
  const insurance = { insured: false, effectiveFrom: today, reasonCode: "other", reason: "Insured elsewhere" };
  await hr(`POST /employees/${id}/insurance`, { body: insurance });
  expect(await keys()).toEqual([["employee.requiredCustomFieldMissing", false]]);
});

test("a story counts what was not taken back", async () => {
  const hr = await openCompany().as("hr");
  const story = async (name: string) => {
    const { id } = await find(hr, name);
    const { lines } = (await hr(`GET /employees/${id}/story`)).answer;
    return Object.fromEntries(lines.map(({ code, params }: { code: string; params: object }) => [code, params]));
  };
  expect(await story("Abir Kaddour")).toMatchObject({
    "story.promotions": { count: 1 },
    "story.salaryChanges": { count: 1 },
  });
  expect((await story("Rasha Diab"))["story.salaryChanges"]).toEqual({ count: 0, lastOn: null }); // a zero too many
});

test("a photo belongs to its employee, and the org chart's readers see it", async () => {
  const company = openCompany();
  const hr = await company.as("hr");
  const employee = await find(hr, "Samer Deeb");
  const form = new FormData();
  form.set("purpose", "employee_photo");
  form.set("file", new File([Uint8Array.from([0xff, 0xd8, 0xff, 0])], "photo.jpg"));
  const { id } = (await hr("POST /files", { body: form })).answer;
  const colleague = await company.as("manager");
  expect((await colleague(`GET /files/${id}/content`)).status).toBe(404);
  const body = { photoFileId: id };
  expect((await hr(`PATCH /employees/${employee.id}`, { body, ...ifMatch(employee.version) })).status).toBe(200);
  expect((await colleague(`GET /files/${id}/content`)).status).toBe(200);
});

test("the newest job description is confirmed once", async () => {
  const company = openCompany();
  const hr = await company.as("hr");
  const me = await company.as("employee");
  const { jobTitleId } = (await me("GET /me/profile")).answer;
  const publish = (contentEn: string) => hr(`POST /job-titles/${jobTitleId}/descriptions`, { body: { contentEn } });
  const state = async () => (await me("GET /me/job-description")).answer;
  await publish("Sells");
  await me("POST /me/job-description/acknowledge");
  const { acknowledgedAt } = await state();
  await me("POST /me/job-description/acknowledge");
  expect(await state()).toMatchObject({ acknowledgedAt, description: { contentEn: "Sells" } });
  expect((await me("GET /me/timeline")).answer.data[0]).toMatchObject({ kind: "document", after: {} });

  await publish("Sells more");
  expect(await state()).toMatchObject({ acknowledgedAt: null, description: { contentEn: "Sells more" } });
});
