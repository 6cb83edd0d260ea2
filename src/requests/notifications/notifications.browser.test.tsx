import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";

test("what is read leaves the unread ones, page by page", async () => {
  const { page, sent } = await renderPage("/me/notifications", { as: "employee" });
  await expect.element(page.getByRole("button", { name: "Show more" })).toBeVisible();
  await page.getByText("Unread", { exact: true }).click();
  await expect.element(page.getByRole("button", { name: /Public holiday/ })).toBeVisible();
  await page.getByRole("button", { name: "Mark all read" }).click();
  await expect.element(page.getByText("No notifications")).toBeVisible();
  expect(sent("POST /me/notifications/read-all")).toHaveLength(1);
});

test("saving keeps what another device has changed meanwhile", async () => {
  const { page, colleague } = await renderPage("/me/notifications/preferences", { as: "employee" });
  const box = (name: string) => page.getByRole("checkbox", { name });
  await box("FYI · Email").click();
  const phone = await colleague("employee");
  const { settings, version } = await phone("GET /me/notification-preferences");
  await phone("PATCH /me/notification-preferences", { version, settings: { ...settings, checkIns: false } });

  await page.getByRole("button", { name: "Save" }).click();
  await page.getByRole("button", { name: /latest|Reload/i }).click();
  await expect.element(page.getByRole("switch", { name: /Thinking of you/ })).not.toBeChecked();
  await page.getByRole("button", { name: "Save" }).click();
  await expect.element(page.getByText("Settings saved.")).toBeVisible();
  const saved = (await phone("GET /me/notification-preferences")).settings;
  expect(saved).toMatchObject({ checkIns: false, channels: { info: { email: true } } });
});
