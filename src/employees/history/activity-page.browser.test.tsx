import * as v from "valibot";
import { expect, test } from "vitest";
import { employeeIdOf, renderFile } from "../../../tests/employee-file";
import { renderPage } from "../../../tests/render";
import { uploadFile } from "../../client/api/files";
import { fetchAllPages } from "../../client/api/pages";
import { type ApiPath, path } from "../../client/api/path";
import { api } from "../../client/api/request";
import { addMonths, localIsoDate } from "../../client/prefs/days";
import type { UploadPurpose } from "../../contracts/files";
import { id as anId, record, whole } from "../../contracts/values";
import { issueCustodyItem, listCustodyItems } from "../custody/custody-data";
import { createEmployee, getEmployee } from "../employees-data";

const Made = record({ id: anId, version: v.optional(whole) });
const post = (to: ApiPath, body: object, ifMatch?: number) => api.post(to, Made, { body, ifMatch });
const upload = async (purpose: UploadPurpose) => (await uploadFile(new File(["%PDF-1.7"], "a"), "a.pdf", purpose)).id;
const codes = record({ id: anId, code: v.string() });
const idOf = async (list: ApiPath, code: string) =>
  (await fetchAllPages(list, codes)).find((each) => each.code === code)?.id ?? "";

/** What someone from HR does with a new employee in their first days. */
async function keepFile() {
  const today = localIsoDate();
  const effectiveFrom = `${addMonths(today, 1)}-01`;
  const { branchId, departmentId, jobTitleId } = await getEmployee(employeeIdOf("employee"));
  const place = { branchId: branchId ?? "", departmentId: departmentId ?? "", jobTitleId: jobTitleId ?? "" };
  const { id } = await createEmployee({
    nameEn: "Nour Test",
    gender: "female",
    hireDate: today,
    customFields: { uniformSize: "M" },
    assignment: place,
  });
  const { jobTitleId: higher } = await getEmployee(employeeIdOf("manager"));
  await post(path`/employees/${id}/assignments`, {
    ...place,
    jobTitleId: higher,
    effectiveFrom,
    reasonCode: "promotion",
  });
  const payComponentId = await idOf(path`/pay-components`, "basic");
  const pay = { payComponentId, currency: "SYP", amount: "60000", effectiveFrom, reasonCode: "annual_raise" };
  const raise = await post(path`/employees/${id}/pay-components`, pay);
  await api.post(path`/pay-component-values/${raise.id}/void`, v.unknown(), {
    body: { reasonCode: "data_entry_error" },
  });
  const laptop = (await listCustodyItems()).find((item) => item.nameEn === "Laptop" && item.quantityAvailable > 0);
  if (laptop) await issueCustodyItem(laptop, { employeeId: id, condition: "new" });
  await post(path`/employees/${id}/documents`, {
    documentTypeId: await idOf(path`/document-types`, "national_id"),
    fileId: await upload("employee_document"),
    title: "2025-99-99",
    expiresOn: "2099-01-31",
  });
  const contract = await post(path`/employees/${id}/employment-contracts`, {
    contractType: "fixed",
    startDate: today,
    endDate: "2099-01-31",
  });
  const signed = { signedOn: today, signedFileId: await upload("employment_contract") };
  await post(path`/employment-contracts/${contract.id}/sign`, signed, contract.version);
}

test("someone from HR finds every step they took, in words", async () => {
  const { page, router } = await renderFile("employee", { tab: "custom" });
  await expect.element(page.getByRole("region", { name: "More fields" })).toBeVisible();
  await keepFile();
  await router.navigate({ to: "/activity" });
  const entries = page.getByRole("list", { name: "What changed?" }).getByRole("listitem");
  await expect.element(entries.filter({ hasText: "Nour Test" }).first()).toHaveTextContent("Today");
  const texts = entries.elements().map(({ textContent }) => textContent);
  const steps = [
    [/^TodayEmployment contract signed/, /Signed on: /],
    [/^Employment contract added/, /Contract type: Fixed term.*End date: 31 January 2099$/],
    [/^Document added: National ID/, /Title: 2025-99-99Expires on: 31 January 2099$/],
    [/^Item issued: Laptop/, /Status: Awaiting confirmationCondition at issue: New$/],
    [/^Pay change voided: Basic salaryReason: Data entry error/, /Voided on: /],
    [/^Pay changed: Basic salaryReason: Annual raiseEffective /, /Amount: 60,000\sSYP/],
    [/^Assignment changedReason: Promotion/, /Job title: Sales Manager/],
    [/^Employee added/, /Code: 1131Name in English: Nour Test/],
  ];
  for (const [index, parts] of steps.entries()) for (const part of parts) expect(texts[index]).toMatch(part);

  await entries.getByRole("link", { name: "Nour Test" }).first().click();
  await expect.element(page.getByRole("heading", { level: 1, name: "Nour Test" })).toBeVisible();
});

test("the feed grows, and what has been read stays when more cannot be had", async () => {
  const { page, server } = await renderPage("/activity");
  const entries = page.getByRole("listitem").filter({ hasText: / at \d/ });
  const more = page.getByRole("button", { name: "Load more" });
  await expect.poll(() => entries.elements().length).toBe(25);
  server.control({ next: { method: "GET", path: "/activity", status: 503, code: "INTERNAL" } });
  await more.click();
  await expect.element(page.getByRole("alert")).toBeVisible();
  expect(entries.elements()).toHaveLength(25);
  await more.click();
  await expect.poll(() => entries.elements().length).toBe(50);
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
});

test("managers learn that pay has changed, and not how", async () => {
  const { page, colleague, router } = await renderPage("/leave", { as: "manager" });
  const hr = await colleague("hr");
  const { data } = await hr("GET /pay-components");
  await hr(`POST /employees/${employeeIdOf("employee")}/pay-components`, {
    payComponentId: data.find(({ code }: { code: string }) => code === "basic").id,
    currency: "SYP",
    amount: "60000",
    effectiveFrom: `${addMonths(localIsoDate(), 1)}-01`,
    reasonCode: "performance",
  });
  await router.navigate({ to: "/activity" });
  const raise = page.getByRole("listitem").filter({ hasText: "Pay changed" }).first();
  await expect.element(raise).toHaveTextContent(/Reason: Performance.*A change you may not see in detail\.$/);
});

test("employees follow nobody", async () => {
  const { page } = await renderPage("/activity", { as: "employee" });
  await expect.element(page.getByText("You don't have access to recent changes.")).toBeVisible();
});
