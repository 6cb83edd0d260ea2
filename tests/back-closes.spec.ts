import { expect } from "@playwright/test";
import { test } from "./test";

test.beforeEach(async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await page.request.post("/demo/control", { data: { company: { defaultLocale: "en" } } });
  await page.request.post("/api/v1/auth/login", { data: { login: "employee@acme.example", password: "secret" } });
});

test("Back closes what is open, asks about what was typed, and then leads back", async ({ page }) => {
  const back = () => page.evaluate(() => history.back()); // a visit that begins here has no page of ours behind it
  await page.goto("/leave");
  const form = page.getByRole("dialog", { name: "Leave request" });
  const question = page.getByRole("dialog", { name: "Close without saving?" });
  const ask = () => page.getByRole("button", { name: "Request leave" }).click();
  await ask();
  await expect(form.getByLabel("From")).toBeVisible();
  await expect.poll(() => page.evaluate(() => history.state.__TSR_index)).toBe(1);
  await back();
  await expect(form).toBeHidden();

  await ask();
  const note = form.getByLabel("Note to the approver");
  await note.fill("My sister's wedding");
  await back();
  await question.getByRole("button", { name: "Keep writing" }).click();
  await expect(note).toHaveValue("My sister's wedding");
  await back();
  await question.getByRole("button", { name: "Close without saving" }).click();
  await expect(form).toBeHidden();
  await expect(page).toHaveURL(/leave$/);

  await page
    .getByRole("button", { name: "Main menu" })
    .or(page.getByRole("button", { name: "Menu" }))
    .first()
    .click();
  await page.getByRole("dialog").getByRole("link", { name: "My file" }).click();
  await expect(page).toHaveURL(/me$/);
  await back();
  await expect(page).toHaveURL(/leave$/);
  await expect(page.getByRole("button", { name: "Request leave" })).toBeVisible();
});
