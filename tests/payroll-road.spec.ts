import { randomUUID } from "node:crypto";
import { type BrowserContextOptions, expect, type Page } from "@playwright/test";
import { test } from "./test";

const lastMonth = new Date();
lastMonth.setUTCDate(0);
const monthIn = (locale: string) =>
  new Intl.DateTimeFormat(locale, { month: "long", year: "numeric", timeZone: "UTC" }).format(lastMonth);

test("a month's pay goes from its open attendance to a payslip on a phone", async ({ browser }) => {
  test.slow(); // four people take their time
  const openAs = async (person: string, path: string, language: "ar" | "en", options?: BrowserContextOptions) => {
    const context = await browser.newContext(options);
    const signIn = { login: `${person}@acme.example`, password: "secret" };
    const { csrfToken } = await (await context.request.post("/api/v1/auth/login", { data: signIn })).json();
    const headers = { "X-CSRF-Token": csrfToken, "If-Match": '"1"', "Idempotency-Key": randomUUID() };
    await context.request.patch("/api/v1/me/preferences", { headers, data: { locale: language } });
    const page = await context.newPage();
    await page.goto(path);
    return page;
  };
  const month = monthIn("en-GB");
  const openRun = async (person: string) => {
    const page = await openAs(person, "/payroll", "en");
    await page.getByRole("row", { name: new RegExp(month) }).click();
    return page;
  };
  const press = (page: Page, name: string) => page.getByRole("button", { name, exact: true }).click();

  const hr = await openAs("hr", "/payroll", "en");
  await hr.getByRole("link", { name: "Fix it: The attendance month is still open" }).click();
  await hr.getByRole("region", { name: "Jasmine Trading" }).getByRole("button", { name: "Close the month" }).click();
  const closing = hr.getByRole("dialog");
  await closing.getByRole("combobox").selectOption({ index: 1 });
  await closing.getByRole("button", { name: "Close as is" }).click();
  await expect(closing).toBeHidden();

  await hr.getByRole("link", { name: "Payroll" }).first().click();
  await press(hr, "Create the run");
  await press(hr, "Calculate");
  await press(hr, "Submit for review");
  await press(hr, "Approve as HR");
  await expect(hr.getByText("Waiting for the Finance approval.")).toBeVisible();

  const finance = await openRun("finance");
  await press(finance, "Approve as Finance");
  const executive = await openRun("executive");
  await press(executive, "Approve as Executive");
  await expect(executive.getByText("Approved; waiting to be locked.")).toBeVisible();

  await finance.reload();
  await press(finance, "Lock the run");
  await finance.getByRole("dialog").getByRole("button", { name: "Lock the run" }).click();
  await finance.getByRole("tab", { name: "Files and sheets" }).click();
  const file = finance.getByRole("listitem").filter({ hasText: "Bank file · XLSX · SYP" });
  const [download] = await Promise.all([
    finance.waitForEvent("download"),
    file.getByRole("button", { name: /Download/ }).click(),
  ]);
  expect(download.suggestedFilename()).toMatch(/^bank_file-.*-SYP\.xlsx$/);
  await press(finance, "Paid");
  await finance.getByRole("dialog").getByRole("button", { name: "Paid" }).click();
  await expect(finance.getByText("Salaries were paid on")).toBeVisible();

  const employee = await openAs("employee", "/payslips", "ar", {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
  });
  await employee
    .getByRole("link", { name: monthIn("ar-SY-u-nu-latn") })
    .first()
    .tap();
  await expect(employee.getByRole("region", { name: "الصافي" })).toContainText("ل.س");
  await employee.getByRole("region", { name: "الاستقطاعات" }).getByRole("button", { name: /ليش/ }).tap();
  await expect(employee.getByRole("dialog")).toContainText("ضريبة الدخل");
});
