/*
 * Drives the rates page in a browser, checking both what the user sees and what is posted. The
 * first test enters and voids an exchange rate; the second adds a mission allowance and a formula,
 * and goes back from the reason step in both. Within each test the steps build on one another, so
 * their order matters.
 */
import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";
import { todayIsoDate } from "../../client/prefs/days";

test("a rate is entered with its reason, and one that no locked run uses can be voided", async () => {
  const { page, sent } = await renderPage("/payroll/rates");
  const form = page.getByRole("form", { name: "New rate" });
  // Locators are resolved at each use, so this one serves every dialog that the test opens in
  // turn.
  const dialog = page.getByRole("dialog");
  const rate = form.getByRole("textbox", { name: "Pounds per dollar" });
  // Seven decimals are refused although the number is above zero; the next value has six and
  // passes.
  await rate.fill("1.1234567");
  await form.getByRole("button", { name: "Save the rate" }).click();
  await expect.element(form).toHaveTextContent("Enter a rate above zero.");
  // Arabic digits with the Arabic decimal separator. The row and the posted body below must both
  // show them as 123.123456.
  await rate.fill("١٢٣٫١٢٣٤٥٦");
  await form.getByRole("combobox", { name: "Rate source" }).selectOptions("Central bank");
  await form.getByRole("button", { name: "Save the rate" }).click();
  await dialog.getByRole("combobox", { name: /reason/i }).selectOptions("Market update");
  await dialog.getByRole("button", { name: "Save the rate" }).click();
  const row = page.getByRole("row", { name: /123\.123456/ });
  await expect.element(row).toHaveTextContent("Central bank");
  // After a save the rate is emptied but the source stays chosen, ready for the next entry.
  await expect.element(rate).toHaveValue("");
  await expect.element(form.getByRole("combobox", { name: "Rate source" })).toHaveDisplayValue("Central bank");
  // Compares the whole list of posts, so it also proves that the refused first try sent nothing.
  // The reason travels in the same body as the rate.
  expect(sent("POST /exchange-rates")).toEqual([
    { rate: "123.123456", kind: "central_bank", validFrom: todayIsoDate(), reasonCode: "market_update" },
  ]);

  const rows = page.getByRole("table", { name: "Exchange rate" }).getByRole("row");
  await expect.element(rows.last().getByRole("button")).not.toBeInTheDocument(); // a locked run was paid by it
  await row.getByRole("button", { name: /More/ }).click();
  await page.getByRole("menuitem", { name: "Void" }).click();
  await dialog.getByRole("combobox", { name: /reason/i }).selectOptions("Correction");
  await dialog.getByRole("button", { name: "Void the rate" }).click();
  await expect.element(row).not.toBeInTheDocument();
});

// Covers two ways back from the reason step: by choice for the allowance, and after a refused save
// for the formula.
test("an allowance and a formula keep what was typed until their reason is given", async () => {
  const { page, sent } = await renderPage("/payroll/rates");
  const dialog = page.getByRole("dialog");
  await page.getByRole("button", { name: "Add a policy" }).click();
  await dialog.getByRole("textbox", { name: "Daily allowance" }).fill("1200");
  // Above one, so the form must stop at its first step; 0.25 is then let through.
  await dialog.getByRole("textbox", { name: "Hourly mission rate" }).fill("1.5");
  await dialog.getByRole("button", { name: "Continue" }).click();
  await expect.element(dialog).toHaveTextContent("Enter a rate between zero and one.");
  await dialog.getByRole("textbox", { name: "Hourly mission rate" }).fill("0.25");
  await dialog.getByRole("button", { name: "Continue" }).click();
  // Cancel in the reason step leads back to the fields and does not close the dialog, so the 1200
  // typed earlier must still be there.
  await dialog.getByRole("button", { name: "Cancel" }).click();
  await expect.element(dialog.getByRole("textbox", { name: "Daily allowance" })).toHaveValue("1200");
  await dialog.getByRole("button", { name: "Continue" }).click();
  await dialog.getByRole("combobox", { name: /reason/i }).selectOptions("Policy change");
  await dialog.getByRole("button", { name: "Save the policy" }).click();
  await expect
    .element(page.getByRole("list", { name: "Mission allowance" }))
    .toHaveTextContent(/1,200 SYP.*0\.25 of the daily allowance/);

  const add = page.getByRole("button", { name: "Add a formula" });
  // No employee is picked yet, and a formula cannot be added without one.
  await expect.element(add).toBeDisabled();
  await page.getByRole("combobox", { name: "Employee" }).click();
  await page.getByRole("option").nth(20).click();
  await add.click();
  await dialog.getByRole("combobox", { name: "Component" }).selectOptions("Sales commission");
  const formula = dialog.getByRole("textbox", { name: "Formula" });
  // The missing bracket is intended: the form accepts any text that is not blank, so the error
  // comes only after the reason is given and the formula is sent.
  await formula.fill("basic * (0.1");
  // Runs from the fields through the reason to the final button. It is used twice, as going back
  // to the fields means giving the reason step again.
  const save = async () => {
    await dialog.getByRole("button", { name: "Continue" }).click();
    await dialog.getByRole("combobox", { name: /reason/i }).selectOptions("Raise");
    await dialog.getByRole("button", { name: "Save the formula" }).click();
  };
  await save();
  await expect.element(dialog.getByRole("alert")).toHaveTextContent("The formula has an error.");
  await dialog.getByRole("button", { name: "Cancel" }).click();
  await formula.fill("basic * 0.1");
  await save();
  await expect
    .element(page.getByRole("list", { name: "Components with a formula" }))
    .toHaveTextContent(/Sales commission.*basic \* 0\.1/);
  // Counts the refused formula and the corrected one, which shows that the first did reach the
  // server side.
  expect(sent("POST /employees/*/pay-component-formulas")).toHaveLength(2);
});
