/*
 * Drives the settings page in a real browser through its roles and labels, and checks both what is
 * shown and which requests were sent. The three tests cover a plain save, a refused value followed
 * by a clash with a colleague's save, and the phone layout.
 */
import { expect, test } from "vitest";
import { page as screen } from "vitest/browser";
import { renderPage } from "../../../tests/render";

test("a section's settings are saved, and hold on every screen that depends on them", async () => {
  const { page, sent } = await renderPage("/settings", { as: "admin", hash: "identity" });
  const company = page.getByRole("form", { name: "Company" });
  await company.getByRole("textbox", { name: "Company name in English" }).fill("Jasmine Group");
  await company.getByRole("button", { name: "Save" }).click();
  await expect.element(page.getByText("Settings saved.")).toBeVisible();
  // Exactly one request, and only the changed field in it: a form that sent all of its fields
  // would fail here.
  expect(sent("PATCH /tenant/settings")).toEqual([{ nameEn: "Jasmine Group" }]);
  await expect.element(page.getByRole("banner").getByText("Jasmine Group")).toBeVisible();
});

test("what is wrong is said and not sent; somebody else's save takes nothing that was typed", async () => {
  const { page, sent, colleague } = await renderPage("/settings", { as: "admin", hash: "alerts" });
  const form = page.getByRole("form", { name: "Reminder lead times" });
  const documents = form.getByRole("textbox", { name: "Document expiry" });
  await documents.fill("400");
  await form.getByRole("button", { name: "Save" }).click();
  await expect.element(form.getByText("Enter a number of days from 1 to 365.")).toBeVisible();
  expect(sent("PATCH /tenant/settings")).toEqual([]);

  // This is 40 in Arabic-Indic digits, within 1 to 365, so this time the form has no error that
  // holds the save back.
  await documents.fill("٤٠");
  const admin = await colleague("admin");
  const { version } = await admin("GET /tenant/settings");
  // The colleague saves after this page has read its settings, so the page's next save carries a
  // version that is behind. Loading the latest then brings the colleague's 20, and the typed 40
  // gives way to the stored 30.
  await admin("PATCH /tenant/settings", { version, contractSignatureDays: 20 });
  await form.getByRole("button", { name: "Save" }).click();
  await form.getByRole("button", { name: "Load the latest version" }).click();
  await expect.element(form.getByRole("textbox", { name: "Contract signature" })).toHaveValue("20");
  await expect.element(documents).toHaveValue("30");
});

test("a phone shows the sections first, then the open one with the way back", async () => {
  // Set before the page is rendered, so that the first view is already the phone's.
  await screen.viewport(390, 844);
  const { page } = await renderPage("/settings", { as: "admin" });
  await page.getByRole("link", { name: /^Payroll/ }).click();
  await expect.element(page.getByRole("combobox", { name: "Step 1" })).toBeVisible();
  await page.getByRole("link", { name: "All sections" }).click();
  await expect.element(page.getByRole("navigation", { name: "Company settings sections" })).toBeVisible();
  await screen.viewport(1280, 800);
});
