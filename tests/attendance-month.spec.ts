import { randomUUID } from "node:crypto";
import { type Browser, type BrowserContextOptions, expect, type Page } from "@playwright/test";
import { test } from "./test";

test("a forgotten punch is asked for on a phone and approved; HR clears last month, closes it and opens it again", async ({
  browser,
}) => {
  test.slow(); // three people take their time
  const employee = await openAs(browser, "employee", "ar", "/my-attendance", {
    viewport: { width: 390, height: 844 },
    hasTouch: true,
  });
  const forgotten = employee.getByRole("listitem").filter({ hasText: "ناقص بصمة" }).first();
  await expect(
    employee.getByRole("button", { name: "ليش؟" }).or(employee.getByText("لسا ما انحسب")).first(),
  ).toBeVisible();
  if (!(await forgotten.count())) await employee.getByRole("button", { name: "الشهر يلي قبلو" }).tap(); // a month has just begun
  const day = await forgotten.getAttribute("aria-label");
  await forgotten.getByRole("button", { name: "خيارات أكتر" }).tap();
  await employee.getByRole("menuitem", { name: "اطلب تصحيح" }).tap();
  const form = employee.getByRole("dialog");
  await form.getByRole("spinbutton").first().fill("16");
  await form.getByRole("spinbutton").nth(1).fill("05");
  await form.getByRole("combobox", { name: "السبب" }).selectOption({ index: 1 });
  await form.getByRole("button", { name: "ابعت الطلب" }).tap();
  await expect(form).toBeHidden();

  const manager = await openAs(browser, "manager", "en", "/attendance/requests");
  const asked = manager.getByRole("row").filter({ hasText: "Samer Deeb" });
  await asked.getByRole("button", { name: "Approve" }).click();
  await expect(asked).toBeHidden();
  // Nobody loads the employee's page again.
  const corrected = employee.getByRole("list", { name: "أيامي" }).getByRole("listitem", { name: day ?? "" });
  await expect(corrected).toContainText("حاضر");

  const hr = await openAs(browser, "hr", "en", "/attendance/exceptions");
  const lastMonth = new Date();
  lastMonth.setUTCDate(0);
  const month = lastMonth.toISOString().slice(0, 7);
  await hr.getByRole("textbox", { name: "From" }).fill(`${month}-01`);
  await hr.getByRole("textbox", { name: "To" }).fill(lastMonth.toISOString().slice(0, 10));
  await hr.getByRole("combobox", { name: "Kind" }).selectOption("Missing punch");
  for (const name of ["Bassel Ballan", "Aya Bitar"]) await addPunch(hr, name);

  await hr.getByRole("link", { name: "Attendance month" }).click();
  const company = hr.getByRole("region", { name: "Jasmine Trading" });
  await expect(company).toContainText(/All ready|Still missing/);
  const isReady = await company.getByText("All ready").isVisible();
  await company.getByRole("button", { name: "Close the month" }).click();
  const dialog = hr.getByRole("dialog");
  // In its first days a month still waits for the decisions about the last one.
  if (new Date().getUTCDate() > 15) expect(isReady).toBe(true);
  if (!isReady) await dialog.getByRole("combobox", { name: "Reason" }).selectOption("Deadline passed");
  await dialog.getByRole("button", { name: isReady ? "Yes, close" : "Close as is" }).click();
  await expect(company).toContainText(/[Cc]losed \d/);
  await company.getByRole("button", { name: "Reopen the month" }).click();
  await dialog.getByRole("combobox", { name: "Reason" }).selectOption("Late correction");
  await dialog.getByRole("button", { name: "Yes, reopen" }).click();
  await expect(company.getByRole("button", { name: "Close the month" })).toBeVisible();
});

async function openAs(
  browser: Browser,
  person: string,
  language: "ar" | "en",
  path: string,
  options?: BrowserContextOptions,
) {
  const context = await browser.newContext(options);
  const signIn = { login: `${person}@acme.example`, password: "secret" };
  const { csrfToken } = await (await context.request.post("/api/v1/auth/login", { data: signIn })).json();
  const headers = { "X-CSRF-Token": csrfToken, "If-Match": '"1"', "Idempotency-Key": randomUUID() };
  await context.request.patch("/api/v1/me/preferences", { headers, data: { locale: language } });
  const page = await context.newPage();
  await page.goto(path);
  return page;
}

async function addPunch(page: Page, name: string) {
  const row = page.getByRole("row").filter({ hasText: name });
  await row.getByRole("button", { name: "Fix" }).click();
  const form = page.getByRole("dialog");
  await form.getByRole("spinbutton").first().fill("16");
  await form.getByRole("spinbutton").nth(1).fill("00");
  await form.getByRole("combobox", { name: "Reason" }).selectOption("Forgot");
  await form.getByRole("button", { name: "Correct and approve" }).click();
  await expect(form).toBeHidden();
}
