import { writeXlsx } from "hucre/xlsx";
import { expect, test } from "vitest";
import { type Locator, userEvent } from "vitest/browser";
import { renderPage } from "../../../tests/render";
import { path } from "../../client/api/path";
import { api, apiRequest } from "../../client/api/request";
import { ImportJob } from "../../contracts/employee-import";
import { Employee } from "../../contracts/employees";
import { importColumnByKey } from "../../contracts/import-columns";
import { pageOf } from "../../contracts/values";
import { cancelImport } from "./import-data";

type Cells = Record<string, string | number | null>;

const person = (number: number, more: Cells = {}): Cells => ({
  firstNameAr: `تجربة${number}`,
  familyNameAr: "الاستيراد",
  gender: "Female",
  hireDate: "2026-02-01",
  branch: "Damascus",
  department: "Finance",
  jobTitle: "Accountant",
  ...more,
});
const forty = (wrong: Record<number, Cells> = {}) =>
  Array.from({ length: 40 }, (_, index) => person(index + 1, wrong[index]));

async function workbook(people: Cells[]) {
  const keys = [...new Set(people.flatMap(Object.keys))];
  const rows = [
    keys.map((key) => importColumnByKey(key)?.en ?? key),
    ...people.map((each) => keys.map((key) => each[key] ?? null)),
  ];
  return (await writeXlsx({ sheets: [{ name: "Employees", rows }] })) as Uint8Array<ArrayBuffer>;
}

const people = async (q: string) =>
  (await api.get(path`/employees`, pageOf(Employee), { query: { q, limit: 100 } })).data;
const imports = async () => (await api.get(path`/employee-imports`, pageOf(ImportJob), { query: { limit: 9 } })).data;

const choose = (bytes: Uint8Array<ArrayBuffer>, name = "people.xlsx") =>
  userEvent.upload(document.querySelector("input[type=file]") as HTMLElement, new File([bytes], name));

async function openImport(options: Parameters<typeof renderPage>[1] = {}) {
  const opened = await renderPage("/employees/import", options);
  const { page } = opened;
  const press = (name: string, within: Pick<Locator, "getByRole"> = page) =>
    within.getByRole("button", { name, exact: true }).click();
  const upload = async (people: Cells[]) => {
    await expect.element(page.getByRole("button", { name: "Upload and check" })).toBeVisible();
    await choose(await workbook(people));
    await press("Upload and check");
  };
  const confirm = async () => {
    await page.getByRole("combobox", { name: "Reason" }).selectOptions("Initial migration");
    await press("Confirm the import");
  };
  const found = (name: string | RegExp) => page.getByRole("listitem").filter({ hasText: name });
  return { ...opened, press, upload, confirm, found };
}

test("a file of forty people is checked, fixed and brought in", async () => {
  const { page, upload, confirm, found } = await openImport();
  await upload(forty({ 0: { gender: "?" }, 6: { nationalId: "12", mobile: "1" }, 39: { "My notes": "x" } }));
  await expect.element(page.getByText("We found 3 errors. No employee is added until all of them")).toBeVisible();
  await expect
    .element(found(/Row 2\W+تجربة1 الاستيراد/))
    .toHaveTextContent("Gender: Choose from the list: Male, Female.");
  await expect.element(found(/Row 8\W/)).toHaveTextContent("National ID: A national ID has 11 digits.");
  await expect.element(found(/Row 8\W/)).toHaveTextContent("Mobile: This is not a mobile number.");
  await expect.element(page.getByText("My notes")).not.toBeInTheDocument();
  await page.getByText("Warnings", { exact: true }).click();
  await expect.element(found("The whole file")).toHaveTextContent("We do not know the column “My notes”");
  await expect.element(page.getByRole("button", { name: "Confirm the import" })).not.toBeInTheDocument();

  await upload(forty());
  await expect.element(page.getByText("No errors and no warnings. You can confirm.")).toBeVisible();
  await expect.element(page.getByText("40 new employees will be added, and 0 updated.")).toBeVisible();
  await confirm();
  await expect.element(page.getByText("40 employees added, 0 updated.")).toBeVisible();
  expect(await people("الاستيراد")).toHaveLength(40);
});

test("changes of people who are here ask for a day, warnings to be read, and every change for a reason", async () => {
  const { page, upload, press, sent } = await openImport();
  const [samer] = await people("Samer Deeb");
  await upload([
    { employeeCode: samer?.employeeCode ?? null, jobTitle: "Accountant", "My notes": "x" },
    person(1, { department: "Archive" }),
  ]);
  await expect.element(page.getByRole("list", { name: "Employees to be updated" })).toHaveTextContent("Assignment");
  await expect.element(page.getByText("Departments (1): Archive (")).toBeVisible();

  const id = (await imports())[0]?.id;
  await press("Confirm the import");
  const acknowledge = page.getByRole("checkbox", { name: "I read the warnings (2) and want to continue" });
  const day = page.getByRole("textbox", { name: "Takes effect on" });
  const reason = page.getByRole("combobox", { name: "Reason" });
  await expect.element(acknowledge).toHaveFocus();
  await expect.element(page.getByText("Confirm that you read the warnings.")).toBeVisible();
  await expect.element(day).toBeInvalid();
  await expect.element(reason).toBeInvalid();
  expect(sent(`POST /employee-imports/${id}/confirm`)).toEqual([]);

  await acknowledge.click();
  await reason.selectOptions("Correction");
  await day.fill("2027-01-01");
  await userEvent.keyboard("{Escape}");
  await press("Confirm the import");
  await expect.element(page.getByText("1 employees added, 1 updated.")).toBeVisible();
  const confirmed = { acknowledgeWarnings: true, changesEffectiveFrom: "2027-01-01", reasonCode: "correction" };
  expect(sent(`POST /employee-imports/${id}/confirm`)).toEqual([confirmed]);
});

test("a question that went astray is asked again", async () => {
  const { page, upload, server } = await openImport();
  server.control({
    next: { method: "GET", path: "/employee-imports/*", status: 503, code: "SERVICE_UNAVAILABLE", times: 2 },
  });
  await upload([person(1)]);
  await expect.element(page.getByRole("alert")).toHaveTextContent("The service is unavailable right now.");
  await expect.element(page.getByText("Checking the file. Nothing is written yet.")).toBeVisible();
  await expect.element(page.getByText("The file is ready")).toBeVisible();
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
});

test("an upload whose answer was lost is one import when sent again, and a new one takes its place", async () => {
  const { page, upload, press, server } = await openImport();
  server.control({ next: { method: "POST", path: "/employee-imports", drop: true } });
  await upload([person(1)]);
  await expect.element(page.getByRole("alert")).toHaveTextContent("We could not reach the server.");
  await press("Upload and check");
  await expect.element(page.getByText("The file is ready")).toBeVisible();
  expect(await imports()).toHaveLength(1);

  await upload([person(1), person(2)]);
  await expect.element(page.getByText("2 new employees will be added")).toBeVisible();
  expect((await imports()).map(({ status }) => status)).toEqual(["validated", "cancelled"]);
});

test("a write that fails, or finds new errors, has written nothing and says so", async () => {
  const { page, upload, server, confirm, found } = await openImport();
  await upload([person(1, { nationalId: "01020304055" })]);
  await expect.element(page.getByText("The file is ready")).toBeVisible();
  server.control({ importFailure: "SERVICE_UNAVAILABLE" });
  await confirm();
  await expect
    .element(
      page.getByText("The last write did not go through (The service is unavailable right now. Try again shortly)"),
    )
    .toBeVisible();

  const [samer] = await people("Samer Deeb");
  const { branchId, departmentId, jobTitleId } = samer as Employee;
  const someone = { nameAr: "أول", gender: "male", hireDate: "2026-01-01", nationalId: "01020304055" };
  const assignment = { branchId, departmentId, jobTitleId };
  await apiRequest("POST", path`/employees`, {
    body: { ...someone, customFields: { uniformSize: "M" }, assignment },
  });
  await confirm();
  await expect.element(page.getByText("While writing we found new errors")).toBeVisible();
  await expect.element(found(/Row 2\W/)).toHaveTextContent("National ID");
});

test("a long list of errors grows, and stays when more cannot be read", async () => {
  const { page, upload, press, server, found } = await openImport();
  await upload(Array.from({ length: 110 }, (_, index) => person(index, { gender: "?" })));
  await expect.element(found(/Row 101\W/)).toBeVisible();
  server.control({ next: { method: "GET", path: "/employee-imports/*/issues", code: "SERVICE_UNAVAILABLE" } });
  await press("Load more");
  await expect.element(page.getByText("The service is unavailable right now.")).toBeVisible();
  await expect.element(found(/Row 101\W/)).toBeVisible();
  await press("Load more");
  await expect.element(found("Row 111")).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Load more" })).not.toBeInTheDocument();
});

test("a confirmation that comes too late shows how the import stands", async () => {
  const { page, upload, confirm } = await openImport();
  await upload([person(1)]);
  await expect.element(page.getByText("The file is ready")).toBeVisible();
  const [job] = await imports();
  await cancelImport(job as ImportJob);
  await confirm();
  await expect.element(page.getByText("Import cancelled")).toBeVisible();
});

test("an open import is there again on the next visit, and once it is cancelled a new one can begin", async () => {
  const { page, upload, press, router } = await openImport();
  await upload([person(1, { gender: "?" })]);
  await expect.element(page.getByText("We found 1 error.")).toBeVisible();
  await router.navigate({ to: "/" });
  await expect.element(page.getByText("We found 1 error.")).not.toBeInTheDocument();
  await router.navigate({ to: "/employees/import" });
  await expect.element(page.getByText("We found 1 error.")).toBeVisible();

  await press("Cancel the import");
  await press("Cancel the import", page.getByRole("dialog"));
  await expect.element(page.getByText("Import cancelled")).toBeVisible();
  await press("Start a new import");
  await expect
    .element(page.getByRole("listitem").filter({ hasText: "Template" }))
    .toHaveAttribute("aria-current", "step");
});

test("what is no workbook is refused before it is sent, or as soon as the server has opened it", async () => {
  const { page, press, sent } = await openImport();
  await press("Upload and check");
  await expect.element(page.getByText("Choose an Excel file first.")).toBeVisible();
  const dropped = new DataTransfer();
  dropped.items.add(new File(["name;salary"], "people.xlsx"));
  const drop = new DragEvent("drop", { dataTransfer: dropped, bubbles: true, cancelable: true });
  page.getByText("Excel file", { exact: true }).element().dispatchEvent(drop);
  await expect.element(page.getByText("Choose an Excel file first.")).not.toBeInTheDocument();
  await press("Upload and check");
  await expect.element(page.getByText("This is not an Excel .xlsx file.")).toBeVisible();
  expect(sent("POST /employee-imports")).toEqual([]);

  await choose(new TextEncoder().encode("PK\x03\x04 and nothing more"));
  await press("Upload and check");
  await expect.element(page.getByRole("alert")).toHaveTextContent("The file is damaged or not a real Excel file.");
});

test("someone who may not import is told so", async () => {
  const { page } = await openImport({ as: "employee" });
  await expect.element(page.getByText("You don't have access to employee import.")).toBeVisible();
});
