import { expect, test } from "vitest";
import { employeeIdOf, renderFile } from "../../../tests/employee-file";
import { addMonths, localIsoDate, monthOf } from "../../client/prefs/days";

const nextMonth = `${addMonths(monthOf(localIsoDate()), 1)}-01`;
const path = `/employees/${employeeIdOf("employee")}`;

async function openPay(options?: Parameters<typeof renderFile>[1]) {
  const opened = await renderFile("employee", { tab: "pay", ...options });
  const dialog = opened.page.getByRole("dialog");
  return {
    ...opened,
    dialog,
    choose: (name: string, option: string) => dialog.getByRole("combobox", { name }).selectOptions(option),
    type: (name: string, text: string) => dialog.getByRole("textbox", { name }).fill(text),
    save: () => dialog.getByRole("button", { name: "Save" }).click(),
    edit: (part: string) =>
      opened.page.getByRole("region", { name: part }).getByRole("button", { name: "Edit" }).click(),
    history: opened.page.getByRole("list", { name: "History" }).getByRole("listitem"),
  };
}

test("a raise from next month stands in the history, and is taken back", async () => {
  const { page, dialog, choose, type, save, history, sent } = await openPay({ tab: "overview" });
  await page.getByRole("button", { name: "Action" }).click();
  await page.getByRole("menuitem", { name: "Change pay" }).click();
  await choose("Reason", "Annual raise");
  await save();
  const amount = dialog.getByRole("textbox", { name: "Monthly amount" });
  await expect.element(amount).toBeInvalid();
  await type("From", nextMonth);
  await type("Monthly amount", "٤٠٠٠٠٫٥");
  await expect.element(amount).not.toBeInvalid();
  await choose("Component", "Basic salary");
  await save();

  const raise = history.filter({ hasText: "40,000.50" });
  await expect.element(raise).toHaveTextContent("Basic salary");
  const components = page.getByRole("list", { name: "Pay components" });
  await expect.element(components).toHaveTextContent("36,500"); // until the month begins
  expect(sent(`POST ${path}/pay-components`)).toEqual([
    expect.objectContaining({
      amount: "40000.5",
      currency: "SYP",
      effectiveFrom: nextMonth,
      reasonCode: "annual_raise",
    }),
  ]);

  await raise.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Void" }).click();
  await choose("Reason", "Data entry error");
  await dialog.getByRole("button", { name: "Yes, void" }).click();
  await expect.element(raise).toHaveTextContent("Voided");
  const struck = document.querySelector("s");
  expect(struck && getComputedStyle(struck).textDecorationLine).toBe("line-through");
  await expect.element(raise.getByRole("button")).not.toBeInTheDocument();
});

test("a salary below the minimum wage names it in the reader's digits", async () => {
  const { page, dialog, choose, type, save } = await openPay({ numerals: "arab" });
  await page.getByRole("button", { name: "Change a component" }).click();
  await choose("Component", "Basic salary");
  await choose("Reason", "Correction");
  await type("Monthly amount", "100");
  await save();
  const amount = dialog.getByRole("textbox", { name: "Monthly amount" });
  await expect.element(amount).toHaveAccessibleDescription(/must reach SYP .?٧٬٥٠٠/);
  await expect.element(amount).toHaveFocus();
});

test("a component ends without an amount, for reasons of its own", async () => {
  const { page, dialog, choose, save, sent } = await openPay();
  await page.getByRole("button", { name: "Change a component" }).click();
  await dialog.getByText("End the component").click();
  await expect.element(dialog.getByRole("textbox", { name: "Monthly amount" })).not.toBeInTheDocument();
  await choose("Component", "Phone allowance");
  await choose("Reason", "Allowance removed");
  await save();
  await expect.element(dialog).not.toBeInTheDocument();
  await expect.element(page.getByRole("list", { name: "Pay components" })).not.toHaveTextContent("Phone allowance");
  expect(sent(`POST ${path}/pay-components`)).toEqual([expect.objectContaining({ amount: null, currency: "SYP" })]);
});

test("insurance and tax change from a day on", async () => {
  const { page, dialog, choose, type, save, edit, history } = await openPay();
  await edit("Social insurance");
  await type("Insured wage", "12000.25");
  await choose("Reason", "Wage update");
  await save();
  await expect.element(page.getByRole("region", { name: "Social insurance" })).toHaveTextContent("12,000.25");

  await edit("Tax status");
  await type("Children for the allowance", "٣");
  await dialog.getByRole("checkbox", { name: "Spouse allowance" }).click();
  await choose("Tax paid by", "The company (not deducted)");
  await choose("Reason", "Marriage");
  await save();
  await expect.element(dialog).not.toBeInTheDocument();
  await page.getByText("Tax", { exact: true }).click();
  await expect
    .element(history.first())
    .toHaveTextContent("Spouse: Yes · Children: 3 · Tax paid by: The company (not deducted)");
});

test("people read their own pay and change nothing", async () => {
  const { page, history } = await openPay({ as: "employee" });
  await expect.element(history.first()).toHaveTextContent("Phone allowance");
  await expect.element(page.getByRole("button", { name: "Change a component" })).not.toBeInTheDocument();
  await expect.element(page.getByRole("button", { name: "Edit" })).not.toBeInTheDocument();
  await expect.element(page.getByRole("button", { name: "More actions" })).not.toBeInTheDocument();
});

test("pay outside the reader's scope is no error", async () => {
  const { page, server, router } = await renderFile("employee");
  server.control({ next: { method: "GET", path: "/employees/*/pay-profile", code: "EMPLOYEE_NOT_FOUND" } });
  await router.navigate({ to: ".", search: { tab: "pay" } } as never);
  await expect.element(page.getByText("The pay profile is not visible to you for this employee.")).toBeVisible();
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
});
