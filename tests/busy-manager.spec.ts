import { expect } from "@playwright/test";
import { expectQuickTaps } from "./longest-tasks";
import { test } from "./test";

test.beforeEach(async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await page.request.post("/demo/control", { data: { company: { defaultLocale: "en" } } });
  await page.request.post("/demo/control", { data: { busy: true } });
  await page.request.post("/api/v1/auth/login", { data: { login: "manager@acme.example", password: "secret" } });
});

test("an inbox of 120 items answers every tap at once, on a slow phone too", async ({ page }) => {
  test.slow(); // three rounds at a quarter of the speed
  await page.goto("/inbox");
  const items = page.getByRole("list", { name: "Inbox" }).getByRole("listitem");
  await expect(items.nth(90)).toBeAttached();
  await expectQuickTaps(page, [
    ["another tab", () => page.getByRole("tab", { name: "To do" }).click()],
    ["the long one again", () => page.getByRole("tab", { name: "Awaiting your decision" }).click()],
    ["one type", () => page.getByText(/^Leave \d+$/).click()],
    ["all types", () => page.getByText("All", { exact: true }).click()],
    ["an item", () => items.nth(3).getByRole("button").first().click()],
    ["back from it", () => page.getByRole("main").getByRole("link", { name: "Inbox" }).click()],
    ["the types to decide", () => page.getByRole("button", { name: "Decide several at once" }).click()],
    ["all of one type", () => page.getByRole("button", { name: /^Leave/ }).click()],
    ["all ticked", () => page.getByRole("checkbox", { name: "Select all" }).click()],
    ["why not", () => page.getByRole("button", { name: /^Reject/ }).click()],
    ["back to the list", () => page.keyboard.press("Escape")],
    ["back to the types", () => page.getByRole("button", { name: "Back to the types" }).click()],
    ["back to the inbox", () => page.getByRole("button", { name: "Back to the types" }).click()],
  ]);
});

test("55 leave requests are found and reviewed without waiting, on a slow phone too", async ({ page }) => {
  await page.goto("/leave/approvals");
  const reviews = page.getByRole("button", { name: "Review" });
  await expect(reviews.nth(54)).toBeAttached();
  const search = page.getByRole("textbox");
  const dialog = page.getByRole("dialog");
  await expectQuickTaps(page, [
    ["a search", () => search.pressSequentially("sam")],
    ["everybody again", () => search.fill("")],
    ["a review", () => reviews.nth(2).click()],
    ["why not", () => dialog.getByRole("button", { name: "Reject" }).click()],
    ["the review again", () => dialog.getByRole("button", { name: "Cancel" }).click()],
    ["an approval", () => dialog.getByRole("button", { name: "Approve" }).click()],
  ]);
});

test("whoever goes back to a long inbox stands where they left it", async ({ page }) => {
  await page.goto("/inbox");
  const item = page.getByRole("list", { name: "Inbox" }).getByRole("listitem").nth(60);
  const top = () => item.evaluate((row) => Math.round(row.getBoundingClientRect().top));
  await page.mouse.move(200, 400);
  while ((await top()) > 500) await page.mouse.wheel(0, 300);
  await item.hover(); // once it has come to rest
  const place = await top();
  await page.getByRole("link", { name: "My day" }).click();
  await expect(page.getByRole("heading", { level: 1 })).toContainText("Maher");
  await page.goBack();
  await expect.poll(async () => Math.abs((await top()) - place)).toBeLessThan(3); // fractions of a pixel add up
});

test("a decision from the middle of a long inbox is confirmed there", async ({ page }) => {
  await page.goto("/inbox");
  const items = page.getByRole("list", { name: "Inbox" }).getByRole("listitem");
  await items.nth(60).getByRole("button").first().click();
  await expect(page.getByRole("button", { name: "Approve" })).toBeVisible();
  const late = { method: "GET", path: "/me/work-items/*", delayMs: 1000, times: 3 }; // the list is without the item before
  await page.request.post("/demo/control", { data: { next: late } });
  await page.getByRole("button", { name: "Approve" }).click();
  await expect(page.getByText("Your decision is saved")).toBeInViewport();
  await expect(items.nth(60)).toBeInViewport();

  await items.nth(60).getByRole("button").first().click();
  await expect(page.getByRole("button", { name: "Approve" })).toBeVisible();
  await page.goBack(); // undecided
  await expect(items.nth(60)).toBeInViewport();
  await expect(page.getByText("Your decision is saved")).toBeHidden();
});

test("what became of many decisions is seen from the end of the list, each time", async ({ page }) => {
  await page.goto("/inbox");
  await page.getByRole("button", { name: "Decide several at once" }).click();
  await page.getByRole("button", { name: /^Overtime/ }).click();
  const boxes = page.getByRole("listitem").getByRole("checkbox");
  for (const decided of ["2 decided", "1 decided"]) {
    for (let box = 0; box < Number.parseInt(decided, 10); box++) await boxes.nth(30 + box).click();
    await page.getByRole("button", { name: /^Approve selected/ }).click();
    await expect(page.getByText(decided)).toBeInViewport();
    await expect(page.getByText(decided)).not.toBeInViewport({ timeout: 10_000 }); // soon it leaves the list free
  }
});
