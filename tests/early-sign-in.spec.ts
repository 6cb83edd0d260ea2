import { expect, type Page } from "@playwright/test";
import { test } from "./test";

const control = (page: Page, wish: object) => page.request.post("/demo/control", { data: wish });
const identifier = "input[name=login]:visible";

/** Opens a page whose scripts stay away until the returned function is called. */
async function openWithoutScripts(page: Page, path: string) {
  let letThemCome = () => {};
  const scripts = new Promise<void>((resolve) => {
    letThemCome = resolve;
  });
  await page.route(/assets\/(?!before-paint).*\.js$/, (route) => scripts.then(() => route.continue()));
  await page.goto(path, { waitUntil: "commit" });
  await expect(page.locator("#early")).toBeAttached();
  return letThemCome;
}

test("on a first visit, what is typed and sent before the scripts arrive signs in", async ({ page }) => {
  const letScriptsCome = await openWithoutScripts(page, "/");
  await page.getByLabel("الإيميل").fill("hr@acme.example");
  await page.getByRole("textbox", { name: "كلمة السر" }).fill("secret");
  await page.keyboard.press("Enter");
  letScriptsCome();
  await expect(page).toHaveURL("/");
  await page.waitForFunction(() => localStorage.getItem("zarnel.prefs")); // by these a later visit knows its user

  await openWithoutScripts(page, "/");
  await expect(page.locator("#early")).toBeHidden();
});

test("the page is seen although its first script was lost on the way", async ({ page }) => {
  await page.route("**/before-paint-*", (route) => route.abort());
  await page.goto("/login");
  await expect(page.locator("html")).toHaveCSS("opacity", "1");
});

test("who reads English never sees it in Arabic", async ({ page }) => {
  await page.addInitScript(() => localStorage.setItem("zarnel.prefs", '{"language":"en"}'));
  const letScriptsCome = await openWithoutScripts(page, "/login");
  await expect(page.locator("#early")).toBeHidden();
  letScriptsCome();
  await expect(page.getByRole("heading", { name: "Sign in" })).toBeVisible();
});

for (const [company, record] of Object.entries({
  "a company like most": {},
  "a formal company with passwords alone": { tone: "formal", loginMethods: ["password"] },
  "a company that cannot be reached": null,
}))
  test(`nothing moves when the page comes alive: ${company}`, async ({ page }) => {
    await page.setViewportSize({ width: 390, height: 844 });
    await control(
      page,
      record ? { company: record } : { next: { method: "GET", path: "/tenant", code: "RATE_LIMITED" } },
    );
    const letScriptsCome = await openWithoutScripts(page, "/login");
    const place = await page.locator(identifier).boundingBox();
    await page.locator(identifier).fill("hr@acme.example");
    letScriptsCome();
    await expect(page.getByText(record ? "شركة الياسمين" : "طلبات كتير")).toBeVisible();
    expect(await page.locator(identifier).boundingBox()).toEqual(place);

    if (!record) await page.getByRole("button", { name: "جرّب مرة تانية" }).click();
    await expect(page.locator(identifier)).toBeEnabled();
    await expect(page.locator(identifier)).toHaveValue("hr@acme.example");
  });
