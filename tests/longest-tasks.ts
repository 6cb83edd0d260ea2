import { expect, type Page } from "@playwright/test";

type Step = [name: string, act: () => Promise<unknown>];

/** On a phone a quarter as fast as this machine, none of these steps keeps the next tap waiting. */
export async function expectQuickTaps(page: Page, steps: Step[]) {
  const devtools = await page.context().newCDPSession(page);
  await devtools.send("Emulation.setCPUThrottlingRate", { rate: 4 });
  const longest = Object.fromEntries(steps.map(([name]) => [name, Number.POSITIVE_INFINITY]));
  for (let round = 0; round < 3; round++)
    for (const [name, act] of steps) longest[name] = Math.min(longest[name] ?? 0, await longestTask(page, act));
  // Other tests run beside this one: the best of three says what it costs.
  expect(Object.entries(longest).filter(([, milliseconds]) => milliseconds > 300)).toEqual([]);
}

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
  await page.waitForTimeout(400); // a search begins when the typing has paused
  return tasks.evaluate((durations) => Math.max(...durations));
}
