import { randomUUID } from "node:crypto";
import { type BrowserContextOptions, expect, type Page } from "@playwright/test";
import { test } from "./test";

test("leave asked for on a phone is approved by the manager and HR, and the employee hears of it", async ({
  browser,
}) => {
  test.slow(); // three people take their time
  const openAs = async (person: string, language: "ar" | "en", options?: BrowserContextOptions) => {
    const context = await browser.newContext(options);
    const signIn = { login: `${person}@acme.example`, password: "secret" };
    const { csrfToken } = await (await context.request.post("/api/v1/auth/login", { data: signIn })).json();
    const headers = { "X-CSRF-Token": csrfToken, "If-Match": '"1"', "Idempotency-Key": randomUUID() };
    await context.request.patch("/api/v1/me/preferences", { headers, data: { locale: language } });
    const page = await context.newPage();
    await page.goto("/");
    return page;
  };
  const employee = await openAs("employee", "ar", { viewport: { width: 390, height: 844 }, hasTouch: true });
  const manager = await openAs("manager", "en");
  const hr = await openAs("hr", "en");
  for (const approver of [manager, hr]) await approver.getByRole("link", { name: "Inbox" }).first().click();

  const [firstDay, lastDay] = weekFromNow(60);
  await employee.getByRole("button", { name: "إجازة" }).tap();
  const form = employee.getByRole("dialog", { name: "طلب إجازة" });
  await form.getByRole("combobox", { name: "نوع الإجازة" }).selectOption("سنوية");
  await form.getByRole("textbox", { name: "من يوم" }).fill(firstDay);
  await form.getByRole("textbox", { name: "ليوم" }).fill(lastDay);
  await form.getByRole("textbox", { name: "ملاحظة" }).fill("زيارة الأهل");
  const cost = await form.getByText("رصيدك قبل").innerText();
  await form.getByRole("button", { name: "ابعت الطلب" }).tap();
  await expect(form).toBeHidden();
  await employee.getByRole("link", { name: "الصندوق" }).last().tap();
  await employee.getByRole("tab", { name: "للعلم" }).tap();

  // Each of them has their page open already, and nobody loads it again.
  await approve(manager, lastDay);
  await approve(hr, lastDay);
  await employee
    .getByRole("button", { name: /إجازتك من .*: انوافق/ })
    .first()
    .tap();
  const [balanceAfter = ""] = /[\d.]+$/.exec(cost) ?? [];

  // The next request starts from there. The balances on the page are this year's, and the leave may be next year's.
  await employee.getByRole("button", { name: "اطلب إجازة" }).tap();
  await form.getByRole("combobox", { name: "نوع الإجازة" }).selectOption("سنوية");
  const nextDay = new Date(Date.parse(lastDay) + 86_400_000).toISOString().slice(0, 10);
  for (const name of ["من يوم", "ليوم"]) await form.getByRole("textbox", { name }).fill(nextDay);
  await expect(form.getByText(`رصيدك قبل: ${balanceAfter} `)).toBeVisible();
});

async function approve(page: Page, lastDay: string) {
  const day = new Date(lastDay).toLocaleDateString("en-GB", { day: "numeric", month: "long", year: "numeric" });
  const item = page.getByRole("listitem").filter({ hasText: "Samer Deeb" }).filter({ hasText: day });
  await item.getByRole("button").first().click();
  await page.getByText("زيارة الأهل").click();
  await page.getByRole("button", { name: "Approve" }).click();
  await expect(item).toBeHidden();
}

/** A Sunday that many days away or more, and the Saturday after it, in one year: no holiday fills them all. */
function weekFromNow(days: number) {
  const date = new Date(Date.now() + days * 86_400_000);
  if (date.getUTCMonth() === 11) date.setUTCMonth(12, 1);
  const day = () => date.toISOString().slice(0, 10);
  date.setUTCDate(date.getUTCDate() + ((7 - date.getUTCDay()) % 7));
  const first = day();
  date.setUTCDate(date.getUTCDate() + 6);
  return [first, day()] as const;
}
