/*
 * Drives a real browser through signing in, signing out and opening the home page, mostly with
 * part of the network cut. Page actions and `page.request` share one cookie jar, so a test can
 * sign in or ask about the session without the screen. Routes set with `page.route` catch only
 * what the page itself sends. Where a test cuts requests, the order matters: what should already
 * be loaded must arrive before the route is set.
 */
import { expect } from "@playwright/test";
import { test } from "./test";

test("a session lasts over a reload, and a sign-out too, even when the server did not get it", async ({ page }) => {
  await page.goto("/login");
  await page.getByLabel("الإيميل").fill("hr@acme.example");
  await page.getByRole("textbox", { name: "كلمة السر" }).fill("secret");
  await page.keyboard.press("Enter");
  await expect(page).toHaveURL("/");
  await page.reload();
  const signOut = page.getByRole("button", { name: "تسجيل الخروج" });
  await expect(signOut).toBeVisible();

  await page.route("**/auth/logout", (route) => route.abort());
  await signOut.click();
  await expect(page.getByRole("alert")).toContainText("ما وصل للسيرفر");
  // The aborted logout never left the browser, so the 401 below can only come from something that
  // happens once this route is lifted.
  await page.unroute("**/auth/logout");
  await page.goto("/");
  await expect(page).toHaveURL("/login");
  await expect(page.getByRole("alert")).toBeHidden();
  expect((await page.request.get("/api/v1/auth/session")).status()).toBe(401);
});

test("the maker's staff see on every page whose company this is, and leave it with one press", async ({ page }) => {
  const made = await page.request.post("/demo/control", { data: { handoff: { minutes: 30 } } });
  const { token } = await made.json();
  await page.goto(`/internal-handoff#${token}`);
  await expect(page.getByText("على شركة الياسمين")).toBeVisible();
  await page.goto("/settings");
  const leave = page.getByRole("button", { name: "اطلع" });

  // Makes the next logout fail once: the first press must show an alert and leave the button
  // usable, the second must end on the login page.
  await page.request.post("/demo/control", {
    data: { next: { method: "POST", path: "/auth/internal/logout", code: "INTERNAL_ERROR" } },
  });
  await leave.click();
  await expect(page.getByRole("alert")).toBeVisible();
  await leave.click();
  await expect(page).toHaveURL("/login");
  await page.goto("/");
  await expect(page).toHaveURL("/login");
});

test("the home page comes while the password is typed, so that then only data is missing", async ({ page }) => {
  await page.goto("/login");
  await page.getByLabel("الإيميل").fill("employee@acme.example");
  await page.getByRole("textbox", { name: "كلمة السر" }).fill("secret");
  // Without this wait, the abort below could cut off scripts still on their way.
  await page.waitForLoadState("networkidle");
  await page.route("**/assets/*.js", (route) => route.abort());
  await page.keyboard.press("Enter");
  await expect(page.getByRole("navigation").first()).toBeVisible();
  await expect(page.getByRole("heading", { level: 1 })).toBeVisible();
});

test("an employee downloads no dashboards", async ({ page }) => {
  const downloads: string[] = [];
  // Must be registered before `goto`, or the first downloads would be missed.
  page.on("request", (request) => downloads.push(request.url()));
  await page.request.post("/api/v1/auth/login", { data: { login: "employee@acme.example", password: "secret" } });
  await page.goto("/");
  await expect(page.getByRole("heading", { level: 1 })).toContainText("سامر ديب");
  await page.waitForLoadState("networkidle");
  // A URL containing `home-page` yields that word, one matching neither yields nothing; the Set
  // then folds repeats, so a single `role-homes` request fails the test.
  const homes = downloads.flatMap((name) => /home-page|role-homes/.exec(name) ?? []);
  expect(new Set(homes)).toEqual(new Set(["home-page"]));
});

test("who loses the line while signing in keeps the client, and goes on when the line is back", async ({ page }) => {
  await page.goto("/login");
  await page.waitForLoadState("networkidle");
  await page.route("**/assets/*", (route) => route.abort());
  await page.getByLabel("الإيميل").fill("employee@acme.example");
  await page.getByRole("textbox", { name: "كلمة السر" }).fill("secret");
  await page.keyboard.press("Enter");
  const retry = page.getByRole("button", { name: "جرّب مرة تانية" });
  await retry.click();
  // The first retry runs with assets still blocked, so the button has to survive a second failure.
  await expect(retry).toBeEnabled();
  await page.unroute("**/assets/*");
  await retry.click();
  await expect(page.getByRole("heading", { level: 1 })).toContainText("سامر ديب");
});
