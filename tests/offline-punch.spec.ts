import { expect, type Page } from "@playwright/test";
import { test } from "./test";

test.use({ serviceWorkers: "allow" });

const employee = { login: "employee@acme.example", password: "secret" };
/** Opens the employee's home, and waits until the worker keeps what opens offline. */
async function openHome(page: Page) {
  await page.request.post("/api/v1/auth/login", { data: employee });
  await page.goto("/");
  await waitForWorker(page);
}
const waitForWorker = (page: Page) =>
  page.evaluate(async () => {
    const { active } = await navigator.serviceWorker.ready;
    if (active?.state !== "activated")
      await new Promise((resolve) => active?.addEventListener("statechange", resolve, { once: true }));
  });
const punchesToday = async (page: Page) =>
  (await (await page.request.get("/api/v1/me/attendance/today")).json()).punches?.length;

test("a punch without a network outlives a reload, and goes when the network is back", async ({ page, context }) => {
  await openHome(page);
  await context.setOffline(true);
  await page.goto("/punch");
  await page.getByRole("button", { name: "دخول", exact: true }).click();
  await expect(page.getByText(/^تسجّل ✓/)).toBeVisible();
  await page.reload();
  await expect(page.getByText("رح يوصل لما يرجع النت")).toBeVisible();
  await context.setOffline(false);
  await expect(page.getByText(/^وصل/)).toBeVisible({ timeout: 15_000 });
  expect(await punchesToday(page)).toBe(1);
});

test("who signs out first keeps their punch for their next sign-in", async ({ page, context }) => {
  await openHome(page);
  await page.getByRole("link", { name: "سجّل حضور" }).waitFor();
  await context.setOffline(true);
  await page.getByRole("link", { name: "سجّل حضور" }).click();
  await page.getByRole("button", { name: "خروج", exact: true }).click();
  await expect(page.getByText(/^تسجّل ✓/)).toBeVisible();
  await page.getByRole("link", { name: "الرئيسية" }).click();
  await page.getByRole("button", { name: "تسجيل الخروج" }).click();
  await page.getByRole("button", { name: "خلّيها واطلع" }).click();
  await expect(page).toHaveURL("/login");

  await context.setOffline(false);
  await page.goto("/login");
  await page.getByLabel("الإيميل").fill(employee.login);
  await page.getByRole("textbox", { name: "كلمة السر" }).fill(employee.password);
  await page.keyboard.press("Enter");
  await expect(page).toHaveURL("/");
  await expect.poll(() => punchesToday(page), { timeout: 15_000 }).toBe(1);
});

test("a kiosk opens without a network", async ({ page, context }) => {
  const code = await page.request.post("/demo/control", { data: { pairingCode: 1 } });
  await page.goto("/station");
  await page.getByRole("textbox").fill(await code.json());
  await page.getByRole("button", { name: "اربط" }).click();
  await expect(page.getByRole("heading", { name: "المدخل الرئيسي" })).toBeVisible();
  await waitForWorker(page);
  await context.setOffline(true);
  await page.reload();
  await expect(page.getByText("بلا نت")).toBeVisible();
});
