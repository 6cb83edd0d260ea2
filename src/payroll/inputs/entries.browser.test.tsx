/*
 * Adds a bonus and a deduction for one employee in the current month, spreads the deduction over
 * three parts and voids the bonus. The deduction must exist before it can be split, and the bonus
 * is voided last, from the same table. Wrong input is tried before right input in the add and
 * split dialogs, and the bodies recorded by `sent` show what the two kinds of entry have in common
 * and where they differ.
 */
import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";
import { monthOf, todayIsoDate } from "../../client/prefs/days";

test("a bonus and a deduction are added for a month, the deduction is spread, the bonus is voided", async () => {
  const { page, sent } = await renderPage("/payroll/entries");
  await expect.element(page.getByRole("button", { name: "Add an entry" })).toBeDisabled();
  // With no employee chosen, the page must not even ask for entries.
  expect(sent("GET /payroll-entries")).toEqual([]);
  // Picked by hand, because the month shown at first depends on the latest open run.
  await page.getByRole("combobox", { name: "Month" }).selectOptions(monthOf(todayIsoDate()));
  await page.getByRole("combobox", { name: "Employee" }).click();
  await page.getByRole("option").nth(20).click();
  await expect.element(page.getByText("No entries for this employee this month.")).toBeVisible();

  const dialog = page.getByRole("dialog");
  await page.getByRole("button", { name: "Add an entry" }).click();
  // Three decimals are one too many. The reason is blank as well, and both messages must appear
  // after a single attempt.
  await dialog.getByRole("textbox", { name: "Amount" }).fill("12.345");
  await dialog.getByRole("button", { name: "Save the entry" }).click();
  await expect.element(dialog).toHaveTextContent("Enter an amount above zero with at most two decimals.");
  await expect.element(dialog).toHaveTextContent("Choose a reason from the list.");
  // 350.5 in Arabic-Indic digits with the Arabic decimal sign. It is sent as "350.5" and shown as
  // 350.50.
  await dialog.getByRole("textbox", { name: "Amount" }).fill("٣٥٠٫٥");
  await dialog.getByRole("combobox", { name: /reason/i }).selectOptions("Performance");
  await dialog.getByRole("button", { name: "Save the entry" }).click();
  const table = page.getByRole("table", { name: "Month entries" });
  await expect.element(table.getByRole("row", { name: "Bonus" })).toHaveTextContent(/Performance350\.50 SYP/);

  await page.getByRole("button", { name: "Add an entry" }).click();
  await dialog.getByRole("combobox", { name: "Kind" }).selectOptions("Deduction");
  // Changing the kind also moves the item to the first one of that kind, as "bonus" is not a
  // deduction.
  await expect.element(dialog.getByRole("combobox", { name: "Item" })).toHaveDisplayValue("Damage");
  await dialog.getByRole("textbox", { name: "Amount" }).fill("100");
  await dialog.getByRole("combobox", { name: /reason/i }).selectOptions("Damage");
  await dialog.getByRole("button", { name: "Save the entry" }).click();
  const damage = table.getByRole("row", { name: "Damage" });
  await expect.element(damage).toHaveTextContent("100 SYP");
  const [earning, deduction] = sent("POST /payroll-entries");
  expect(earning).toMatchObject({ amount: { amount: "350.5", currency: "SYP" }, taxable: true });
  // Tax fields belong to earnings, so the deduction's body must lack the key altogether.
  expect(deduction).not.toHaveProperty("taxable");

  await damage.getByRole("button", { name: /Split over months/ }).click();
  // The dialog opens with two parts, so one more makes three.
  await dialog.getByRole("button", { name: "Add a month" }).click();
  const amounts = dialog.getByRole("textbox", { name: "Amount" });
  // Three times 33.33 is 99.99, a hundredth short of 100, and must be refused.
  for (const place of [0, 1, 2]) await amounts.nth(place).fill("33.33");
  await dialog.getByRole("combobox", { name: /reason/i }).selectOptions("Agreement with the employee");
  await dialog.getByRole("button", { name: "Split over months" }).click();
  await expect.element(dialog.getByRole("alert")).toHaveTextContent("The parts must add up");
  // 33.33 + 33.33 + 33.34 = 100, so the split goes through.
  await amounts.nth(2).fill("33.34");
  await dialog.getByRole("button", { name: "Split over months" }).click();
  // The name now matches more than one row: the voided original comes first, with a part of 33.33
  // after it.
  await expect.element(damage.first()).toHaveTextContent("Voided");
  await expect.element(damage.nth(1)).toHaveTextContent("33.33 SYP");

  const bonus = table.getByRole("row", { name: "Bonus" });
  await bonus.getByRole("button", { name: /More/ }).click();
  await page.getByRole("menuitem", { name: "Void the entry" }).click();
  await dialog.getByRole("combobox", { name: /reason/i }).selectOptions("Mistake");
  await dialog.getByRole("button", { name: "Void the entry" }).click();
  await expect.element(bonus).toHaveTextContent("Voided");
  // A voided entry offers no further actions.
  await expect.element(bonus.getByRole("button", { name: /More/ })).not.toBeInTheDocument();
});
