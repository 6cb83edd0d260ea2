import { expect, type Page, test } from "@playwright/test";
import { preview } from "vite";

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
  const steps: [name: string, act: () => Promise<unknown>][] = [
    ["more people", () => page.getByRole("button", { name: "Load more" }).click()],
    ["a search", () => search.pressSequentially("samer")],
    ["everybody again", () => search.fill("")],
    ["the filters", () => filter.click()],
    ["a department", () => department.selectOption({ index: 40 })],
    ["all departments", () => department.selectOption({ index: 0 })],
    ["no filters", () => filter.click()],
    ["the form for one more", () => page.getByRole("button", { name: "Add employee" }).click()],
    ["back from it", () => page.keyboard.press("Escape")],
  ];
  await expect(page.getByText("Showing 25")).toBeVisible();
  await expect(department.locator("option").nth(500)).toBeAttached();
  const devtools = await page.context().newCDPSession(page);
  await devtools.send("Emulation.setCPUThrottlingRate", { rate: 4 });

  const longest = Object.fromEntries(steps.map(([name]) => [name, Number.POSITIVE_INFINITY]));
  for (let round = 0; round < 3; round++)
    for (const [name, act] of steps) longest[name] = Math.min(longest[name] ?? 0, await longestTask(page, act));
  // Other tests run beside this one: the best of three says what it costs.
  expect(Object.entries(longest).filter(([, milliseconds]) => milliseconds > 300)).toEqual([]);
  await client.close();
});

/** How long a tap would have to wait at worst while the page answers this one. */
async function longestTask(page: Page, act: () => Promise<unknown>) {
  const tasks = await page.evaluateHandle(() => {
    const durations = [0];
    const note = (list: PerformanceObserverEntryList) =>
      durations.push(...list.getEntries().map(({ duration }) => duration));
    new PerformanceObserver(note).observe({ type: "longtask" });
    return durations;
  });
  await act();
  await page.waitForTimeout(600); // a search begins when the typing has paused
  return tasks.evaluate((durations) => Math.max(...durations));
}
