/*
 * Takes one advance through its whole life in the page: recorded, one month's installment set to
 * zero, partly paid back, then written off. The steps must stay in this order, because each starts
 * from the balance the one before it left. They share a row found by the employee's name and a
 * single dialog locator, which is looked up afresh at each use and so serves every dialog. `sent`
 * shows which requests went out, and the row's text shows what the user sees afterwards.
 */
import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";
import { addMonths, monthOf, todayIsoDate } from "../../client/prefs/days";

test("an advance is recorded, a month of it put off, a part paid back and the rest written off", async () => {
  const { page, sent } = await renderPage("/payroll/advances");
  const dialog = page.getByRole("dialog");
  await page.getByRole("button", { name: "New advance" }).click();
  await dialog.getByRole("combobox", { name: "Employee" }).click();
  const person = page.getByRole("option").nth(30);
  const name = person.element().textContent ?? "";
  await person.click();
  await dialog.getByRole("textbox", { name: "Advance amount" }).fill("1000");
  // One hundredth above the advance of 1000 is enough to be refused, and pressing the button then
  // sends nothing.
  await dialog.getByRole("textbox", { name: "Monthly installment" }).fill("1000.01");
  await expect.element(dialog).toHaveTextContent("The installment cannot exceed the advance.");
  await dialog.getByRole("button", { name: "Record the advance" }).click();
  expect(sent("POST /advances")).toEqual([]);
  await dialog.getByRole("textbox", { name: "Monthly installment" }).fill("400");
  await dialog.getByRole("button", { name: "Record the advance" }).click();
  // Worked out from today, so the expected first month holds whenever the test runs.
  const next = addMonths(monthOf(todayIsoDate()), 1);
  const row = page.getByRole("row", { name });
  await expect.element(row).toHaveTextContent(/1,000 SYP.*400 SYP/);
  expect(sent("POST /advances")).toMatchObject([{ installmentAmount: "400", firstMonth: next }]);

  await row.getByRole("button", { name: /Change a month's installment/ }).click();
  await dialog.getByRole("combobox", { name: /reason/i }).selectOptions("Financial hardship");
  await dialog.getByRole("button", { name: "Change a month's installment" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  // Only the reason was filled in, so the month and the "0" are what the dialog starts with.
  expect(sent("POST /advances/*/installments")).toMatchObject([{ month: next, installmentDue: "0" }]);

  const choose = async (item: string) => {
    await row.getByRole("button", { name: /More/ }).click();
    await page.getByRole("menuitem", { name: item }).click();
  };
  await choose("Direct repayment");
  // Putting a month off leaves the balance at 1000, so 1200 is too much.
  await dialog.getByRole("textbox", { name: "Amount" }).fill("1200");
  await dialog.getByRole("button", { name: "Direct repayment" }).click();
  await expect.element(dialog).toHaveTextContent("The amount is more than the advance balance.");
  // 250 in Arabic-Indic digits: 1000 − 250 leaves the 750 expected below.
  await dialog.getByRole("textbox", { name: "Amount" }).fill("٢٥٠");
  await dialog.getByRole("button", { name: "Direct repayment" }).click();
  await expect.element(row).toHaveTextContent("750 SYP");

  await choose("Write off the balance");
  await dialog.getByRole("combobox", { name: /reason/i }).selectOptions("Management decision");
  await dialog.getByRole("button", { name: "Write off the balance" }).click();
  // The row leaves the list as first filtered and is found again under its new status.
  await expect.element(row).not.toBeInTheDocument();
  await page.getByRole("combobox", { name: "Status" }).selectOptions("Written off");
  await expect.element(row).toHaveTextContent(/Written off0 SYP/);
  await expect.element(row.getByRole("button", { name: /More/ })).not.toBeInTheDocument();
});
