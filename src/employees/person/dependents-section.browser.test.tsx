import { expect, test } from "vitest";
import { employeeIdOf, renderFile } from "../../../tests/employee-file";

test("a dependent is added, changed and removed", async () => {
  const { page, sent } = await renderFile("employee", { tab: "dependents" });
  await page.getByRole("button", { name: "Add dependent" }).click();
  const dialog = page.getByRole("dialog");
  const save = () => dialog.getByRole("button", { name: "Save" }).click();
  await dialog.getByRole("combobox", { name: "Relation" }).selectOptions("Spouse");
  await save();
  await expect.element(dialog.getByRole("textbox", { name: "Name in Arabic" })).toBeInvalid();
  await dialog.getByRole("textbox", { name: "Name in English" }).fill("Lina");
  await dialog.getByRole("checkbox", { name: "Works" }).click();
  await save();

  const row = page.getByRole("listitem").filter({ hasText: "Lina" });
  await expect.element(row).toHaveTextContent("Spouse · Works");
  expect(sent(`POST /employees/${employeeIdOf("employee")}/dependents`)).toEqual([
    { relation: "spouse", nameAr: null, nameEn: "Lina", birthDate: null, isWorking: true },
  ]);

  await row.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Edit" }).click();
  await dialog.getByRole("combobox", { name: "Relation" }).selectOptions("Child");
  await expect.element(dialog.getByRole("checkbox")).not.toBeInTheDocument();
  await dialog.getByRole("textbox", { name: "Birth date" }).fill("2015-02-03");
  await save();
  await expect.element(row).toHaveTextContent("Child · 3 February 2015");

  await row.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Remove" }).click();
  await expect.element(dialog).toHaveTextContent("Remove “Lina” from the dependents?");
  await dialog.getByRole("button", { name: "Yes, remove" }).click();
  await expect.element(page.getByText("No dependents.")).toBeVisible();
});

test("the file of somebody who has left is only read", async () => {
  const { page } = await renderFile("former", { tab: "dependents" });
  await expect.element(page.getByText("For reference only.")).toBeVisible();
  await expect.element(page.getByRole("status")).not.toBeInTheDocument();
  await expect.element(page.getByRole("button", { name: "Add dependent" })).not.toBeInTheDocument();
  await expect.element(page.getByRole("button", { name: "More actions" })).not.toBeInTheDocument();
});
