import { expect, test } from "@playwright/test";
import { preview } from "vite";
import { expectQuickTaps } from "./longest-tasks";

test("among 10,000 people no tap is kept waiting, on a slow phone too", async ({ browser }) => {
  test.slow(); // such a company takes its time to begin
  Object.assign(process.env, { DEMO_COMPANY: "large", DEMO_PASSWORD: "secret" });
  const client = await preview({ preview: { port: 0, strictPort: false } });
  const page = await browser.newPage({ baseURL: client.resolvedUrls?.local[0], viewport: { width: 390, height: 844 } });
  await page.request.post("/demo/control", { data: { company: { defaultLocale: "en" } } });
  await page.request.post("/api/v1/auth/login", { data: { login: "hr@acme.example", password: "secret" } });
  await page.goto("/employees");

  const search = page.getByRole("textbox", { name: "Search for an employee" });
  const filter = page.getByRole("button", { name: "Filter" });
  const department = page.getByLabel("Department");
  await expect(page.getByText("Showing 25")).toBeVisible();
  await expectQuickTaps(page, [
    ["more people", () => page.getByRole("button", { name: "Load more" }).click()],
    ["a search", () => search.pressSequentially("samer")],
    ["everybody again", () => search.fill("")],
    ["the filters", () => filter.click()],
    ["a department", () => department.selectOption({ index: 40 })],
    ["all departments", () => department.selectOption({ index: 0 })],
    ["no filters", () => filter.click()],
    ["the form for one more", () => page.getByRole("button", { name: "Add employee" }).click()],
    ["back from it", () => page.keyboard.press("Escape")],
  ]);
  await client.close();
});
