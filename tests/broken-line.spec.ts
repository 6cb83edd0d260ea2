import { expect } from "@playwright/test";
import { test } from "./test";

test("whoever was cut off sees what changed meanwhile, without a reload", async ({ page }) => {
  const tell = (data: object) => page.request.post("/demo/control", { data });
  await tell({ company: { defaultLocale: "en" } });
  await page.request.post("/api/v1/auth/login", { data: { login: "employee@acme.example", password: "secret" } });
  await page.route("**/events/stream", (stream) => stream.abort());
  await page.goto("/inbox");
  await page.getByRole("tab", { name: "To do" }).click();
  const tasks = page.getByRole("listitem").filter({ hasText: "Your request came back for changes" });
  await expect(tasks).toHaveCount(1);
  await tell({ workItem: { to: "employee@acme.example", sourceType: "letter", titleKey: "inbox.letter.stamped" } });
  await page.unroute("**/events/stream");
  await expect(page.getByRole("listitem").filter({ hasText: "letter" })).toBeVisible();
});
