import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";

test("an employee gets an account, a role, and a look at the payroll", async () => {
  const { page, sent } = await renderPage("/admin/users", { as: "admin" });
  await page.getByRole("textbox", { name: "Name, email or mobile" }).fill("manager@");
  await expect.element(page.getByText("Results: 1", { exact: true })).toBeVisible();

  await page.getByRole("button", { name: "New user" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("button", { name: "Add the user" }).click();
  await expect.element(dialog.getByText("Enter an email or a mobile number")).toBeVisible();
  await dialog.getByRole("textbox", { name: "Name in Arabic" }).fill("مدقق الحسابات");
  await dialog.getByRole("textbox", { name: "Name in English" }).fill("Auditor");
  await dialog.getByRole("textbox", { name: "Mobile" }).fill("00963 (944) 555-666");
  await dialog.getByRole("button", { name: "Add the user" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(sent("POST /users")).toEqual([{ nameAr: "مدقق الحسابات", nameEn: "Auditor", phone: "+963944555666" }]);

  await page.getByRole("textbox", { name: "Name, email or mobile" }).fill("auditor");
  await page.getByRole("cell", { name: "Auditor", exact: true }).click();
  await expect.element(page.getByText("No roles yet")).toBeVisible();
  await page.getByRole("button", { name: "Add role" }).click();
  await dialog.getByRole("combobox", { name: "Role" }).selectOptions("Finance");
  await expect.element(dialog.getByRole("combobox", { name: "For whom" })).toHaveValue("all");
  await dialog.getByRole("combobox", { name: "For whom" }).selectOptions("Branch");
  await dialog.getByRole("combobox", { name: "Branch" }).selectOptions("Aleppo");
  await dialog.getByRole("button", { name: "Assign the role" }).click();
  await expect.element(page.getByText("Branch: Aleppo")).toBeVisible();

  await page.getByRole("button", { name: "Payroll: Finance" }).click();
  await dialog.getByRole("combobox", { name: "What they see" }).selectOptions("No names");
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(page.getByText("Payroll: No names")).toBeVisible();
});

test("nobody disables themself; somebody else is signed out at once", async () => {
  const { page, sent } = await renderPage("/admin/users", { as: "admin" });
  const search = page.getByRole("textbox", { name: "Name, email or mobile" });
  await search.fill("admin@");
  await expect.element(page.getByText("Results: 1", { exact: true })).toBeVisible();
  await expect.element(page.getByRole("table").getByRole("button")).not.toBeInTheDocument();

  await search.fill("recruiter@");
  await page.getByRole("table").getByRole("button").click();
  await page.getByRole("menuitem", { name: "Disable" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Disable" }).click();
  await expect.element(page.getByRole("cell", { name: "Disabled" })).toBeVisible();
  expect(sent("POST /users/*/disable")).toHaveLength(1);
});

test("the audit log tells who did what, by day and by kind", async () => {
  const { page, sent } = await renderPage("/admin/audit-log", { as: "admin" });
  await expect.element(page.getByText("Results: 50")).toBeVisible();
  await page.getByRole("combobox", { name: "What changed" }).selectOptions("Leave request");
  await expect.element(page.getByRole("row").nth(1)).toHaveTextContent("Leave request");
  expect(sent("GET /audit-log").length).toBeGreaterThan(1);
});
