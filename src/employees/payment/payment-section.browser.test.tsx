import { expect, test } from "vitest";
import { employeeIdOf, renderFile } from "../../../tests/employee-file";

test("HR opens a bank account and splits the pay", async () => {
  const { page, sent } = await renderFile("worker", { tab: "payment" });
  const dialog = page.getByRole("dialog");
  const write = (name: string, text: string) => dialog.getByRole("textbox", { name, exact: true }).fill(text);
  const save = () => dialog.getByRole("button", { name: "Save" }).click();
  const accounts = page.getByRole("region", { name: "Payment accounts" });
  const plans = page.getByRole("region", { name: "Payment plans" });

  await accounts.getByRole("button", { name: "Add account" }).click();
  await write("Bank name", "Palm Bank");
  await write("IBAN", "sy21 0001 0203");
  await dialog.getByRole("combobox", { name: "Account status" }).selectOptions("Requested");
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Employee request");
  await save();
  await expect.element(accounts.getByRole("listitem")).toHaveTextContent("Bank · Syrian poundRequestedPalm Bank · ");
  await expect.element(accounts.getByRole("listitem")).toHaveTextContent("SY2100010203");
  expect(sent("POST /payment-accounts")).toEqual([
    {
      employeeId: employeeIdOf("worker"),
      kind: "bank",
      currency: "SYP",
      status: "requested",
      institutionName: "Palm Bank",
      iban: "SY2100010203",
      reasonCode: "employee_request",
    },
  ]);

  await plans.getByRole("button", { name: "Change payment plan" }).click();
  const first = dialog.getByRole("group", { name: "Line 1" });
  const second = dialog.getByRole("group", { name: "Line 2" });
  await expect.element(first.getByRole("button", { name: "Remove" })).not.toBeInTheDocument();
  await dialog.getByRole("button", { name: "Add line" }).click();
  await second.getByRole("combobox", { name: "Payment method" }).selectOptions("Bank");
  await second.getByRole("combobox", { name: "Share" }).selectOptions("Percentage");
  await second.getByRole("textbox", { name: "Percentage" }).fill("100.5");
  await save();
  await expect.element(dialog.getByRole("combobox", { name: "Reason" })).toBeInvalid();
  await expect.element(second).toHaveTextContent("up to 100, with at most four decimals");

  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Employee request");
  await second.getByRole("textbox", { name: "Percentage" }).fill("12.3456");
  await second.getByRole("combobox", { name: "Account" }).selectOptions("Palm Bank · Requested");
  await save();
  await expect.element(dialog).not.toBeInTheDocument();
  await expect.element(plans.getByRole("listitem")).toHaveTextContent(/Bank \(Syrian pound\):\W?12\.35%\W+Requested/);
  expect(sent(`POST /employees/${employeeIdOf("worker")}/payment-plans`)).toEqual([
    expect.objectContaining({
      lines: [
        { method: "cash", currency: "SYP", allocation: "remainder" },
        expect.objectContaining({ method: "bank", allocation: "percent", rate: "0.123456" }),
      ],
    }),
  ]);

  await plans.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Void" }).click();
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Data entry error");
  await dialog.getByRole("button", { name: "Yes, void" }).click();
  await expect.element(plans.getByRole("listitem")).toHaveTextContent("Voided");
  await expect.element(plans.getByRole("listitem").getByRole("button")).not.toBeInTheDocument();
});

test("only what was changed of an account is sent", async () => {
  const { page, sent } = await renderFile("manager", { tab: "payment" });
  const dialog = page.getByRole("dialog");
  const edit = async (code?: string) => {
    await page.getByRole("list", { name: "Payment accounts" }).getByRole("button", { name: "More actions" }).click();
    await page.getByRole("menuitem", { name: "Edit account" }).click();
    if (code !== undefined) await dialog.getByRole("textbox", { name: "Bank code" }).fill(code);
    await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Correction");
    await dialog.getByRole("button", { name: "Save" }).click();
    await expect.element(dialog).not.toBeInTheDocument();
  };
  await edit();
  expect(sent("PATCH /payment-accounts/*")).toEqual([]);
  await edit("");
  expect(sent("PATCH /payment-accounts/*")).toEqual([{ institutionCode: null, reasonCode: "correction" }]);
});

test("a plan that pays into a closed account shows it, and is refused at that line", async () => {
  const { page } = await renderFile("manager", { tab: "payment" });
  const dialog = page.getByRole("dialog");
  const save = () => dialog.getByRole("button", { name: "Save" }).click();
  await page.getByRole("button", { name: "Change status" }).click();
  await dialog.getByRole("combobox", { name: "Account status" }).selectOptions("Closed");
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Correction");
  await save();
  await expect.element(dialog).not.toBeInTheDocument();

  await page.getByRole("button", { name: "Change payment plan" }).click();
  const line = (n: number) => dialog.getByRole("group", { name: `Line ${n}` });
  const account = (n: number) => line(n).getByRole("combobox", { name: "Account" });
  await expect.element(account(2)).toHaveDisplayValue(/Closed/);
  await dialog.getByRole("button", { name: "Add line" }).click();
  await line(3).getByRole("combobox", { name: "Payment method" }).selectOptions("Bank");
  await expect.element(account(3)).toHaveTextContent(/^Choose$/);
  await line(3).getByRole("button", { name: "Remove" }).click();

  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Correction");
  await save();
  await expect.element(dialog.getByRole("alert")).toHaveTextContent("The payment plan has an error.");
  await expect.element(account(2)).toBeInvalid();
  await line(1).getByRole("button", { name: "Remove" }).click();
  await expect.element(account(1)).toBeInvalid(); // the mark stays with its line
});

test("who has not taken the second step of signing in is asked for it, and nothing is read", async () => {
  const { page, sent } = await renderFile("manager", { as: "codes", tab: "payment" });
  await expect.element(page.getByRole("form", { name: "Two-step verification" })).toBeVisible();
  expect(sent("GET /payment-accounts")).toEqual([]);
});

test("a file that is only read offers no change", async () => {
  const { page } = await renderFile("former", { tab: "payment" });
  await expect.element(page.getByRole("region", { name: "Payment plans" })).toBeVisible();
  await expect
    .element(page.getByRole("button", { name: /^(Add account|Change|More actions)/ }))
    .not.toBeInTheDocument();
});
