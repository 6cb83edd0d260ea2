import { expect } from "@playwright/test";
import { test } from "./test";

test.beforeEach(async ({ page }) => {
  await page.request.post("/demo/control", { data: { company: { defaultLocale: "en" } } });
  await page.request.post("/api/v1/auth/login", { data: { login: "employee@acme.example", password: "secret" } });
});

test("a dialog whose code cannot be had says so over its page, and comes when it is tried again", async ({ page }) => {
  await page.route("**/assets/leave-request-dialog*", (file) => file.abort());
  await page.goto("/leave");
  const ask = page.getByRole("button", { name: "Request leave" });
  await ask.click();
  const failure = page.getByRole("alertdialog");
  await expect(failure).toContainText("Check your connection");
  await expect(ask).toBeAttached();
  await page.keyboard.press("Escape");
  await expect(failure).toBeHidden();
  await expect(ask).toBeFocused();

  await ask.click();
  await page.unroute("**/assets/leave-request-dialog*");
  await failure.getByRole("button", { name: "Try again" }).click();
  await expect(page.getByRole("dialog", { name: "Leave request" })).toBeVisible();
});

test("when a new build has taken the place of this one, trying again opens it", async ({ page }) => {
  await page.goto("/leave");
  await expect(page.getByRole("heading", { level: 1 })).toBeVisible();
  await page.route("**/assets/my-requests-page*", (file) => file.fulfill({ status: 404 }));
  await page.getByRole("link", { name: "My requests" }).click();
  const again = page.getByRole("button", { name: "Try again" });
  await expect(again).toBeVisible();
  const newBuild = { contentType: "text/html", body: "<h1>The new build</h1>" };
  await page.route(/\/(me\/requests)?$/, (document) => document.fulfill(newBuild));
  await again.click();
  await expect(page.getByText("The new build")).toBeVisible();
});
