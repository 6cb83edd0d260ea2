import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";

test("a kind of document is added, changed and taken out of the choice", async () => {
  const { page, sent } = await renderPage("/settings", { as: "hr", hash: "employees" });
  const card = page.getByRole("region", { name: "Document types" });
  const dialog = page.getByRole("dialog");
  await card.getByRole("button", { name: "Add a type" }).click();
  await dialog.getByRole("textbox", { name: "Code" }).fill("Work");
  await dialog.getByRole("textbox", { name: "Name in Arabic" }).fill(" شهادة سواقة رافعة ");
  await dialog.getByRole("checkbox", { name: "Has an expiry date" }).click();
  await dialog.getByRole("textbox", { name: "Warn before expiry (days)" }).fill("400");
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(dialog.getByText(/^The code must start/)).toBeVisible();
  await dialog.getByRole("textbox", { name: "Code" }).fill("forklift_licence");
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(sent("POST /document-types")).toEqual([
    {
      code: "forklift_licence",
      nameAr: "شهادة سواقة رافعة",
      nameEn: null,
      fieldGroup: null,
      hasExpiry: true,
      expiryWarningDays: 365,
      required: false,
    },
  ]);

  const row = card.getByRole("listitem").filter({ hasText: "رافعة" });
  await row.getByRole("button").last().click();
  await page.getByRole("menuitem", { name: "Archive" }).click();
  await dialog.getByRole("button", { name: "Archive" }).click();
  await expect.element(row).not.toBeInTheDocument();
});

test("a template that names what nobody can fill in is not saved", async () => {
  const { page, sent } = await renderPage("/settings", { as: "hr", hash: "employees" });
  const card = page.getByRole("region", { name: "Contract templates" });
  await card.getByRole("button", { name: /^Edit/ }).first().click();
  const dialog = page.getByRole("dialog");
  const body = dialog.getByRole("textbox", { name: "Arabic text" });
  await body.fill("راتبك {{employee.salary}}");
  await expect.element(dialog.getByText("Unknown variables: employee.salary")).toBeVisible();
  await dialog.getByRole("button", { name: "Save" }).click();
  expect(sent("PATCH /contract-templates/*")).toEqual([]);
  await body.fill("راتبك {{ pay.basicSalary }}\n\n");
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(sent("PATCH /contract-templates/*")).toMatchObject([{ bodyAr: "راتبك {{ pay.basicSalary }}\n\n" }]);
});
