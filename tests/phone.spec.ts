import { expect } from "@playwright/test";
import { test } from "./test";

const port = process.env.TEST_PORT;
test.use({ baseURL: `http://phone.localhost:${port}`, viewport: { width: 390, height: 844 } });

test("the phone app is set up for a company, signs in with a token, follows links and asks for its update", async ({
  page,
  context,
  request,
}) => {
  const control = (data: object) => request.post(`http://localhost:${port}/demo/control`, { data });
  const openLink = (link: string) =>
    page.evaluate((hash) => {
      location.hash = hash;
    }, link);

  await page.goto("/");
  await page.getByRole("textbox", { name: "الشركة أو العنوان" }).fill(`acme.localhost:${port}`);
  await page.getByRole("button", { name: "تابع" }).click();
  await page.getByRole("textbox", { name: "الإيميل" }).fill("employee@acme.example");
  await page.getByRole("textbox", { name: "كلمة السر" }).fill("secret");
  const stream = page.waitForResponse(/acme\.localhost.*\/events\/stream\?ticket=/);
  await page.keyboard.press("Enter");
  expect((await stream).status()).toBe(200);
  expect(await context.cookies()).toEqual([]);

  await openLink("zarnel://open?path=/me/requests");
  await expect(page).toHaveURL("/me/requests");
  await control({ release: { versionCode: 2 } });
  await page.reload();
  await expect(page.getByText("في نسخة جديدة من زرنال (2.0)")).toBeVisible();
  await page.getByRole("button", { name: "بعدين" }).click();
  await expect(page.getByRole("button", { name: "حدّث" })).toBeHidden();

  await control({ next: { method: "GET", path: "/me", code: "CLIENT_UPDATE_REQUIRED" } });
  await page.reload();
  await expect(page.getByRole("alertdialog", { name: "لازم تحدّث زرنال" })).toBeVisible();
  await page.keyboard.press("Escape");
  await page.keyboard.press("Escape");
  const download = page.waitForEvent("download");
  await page.getByRole("button", { name: "حدّث" }).click();
  expect((await download).suggestedFilename()).toBe("zarnel-android.apk");
});

test("the first link sets the phone app up for its company", async ({ page }) => {
  await page.goto(`/#zarnel://setup?host=acme.localhost:${port}`);
  await expect(page.getByText("شركة الياسمين")).toBeVisible();
});
