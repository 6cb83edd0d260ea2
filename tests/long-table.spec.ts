import { expect } from "@playwright/test";
import react from "@vitejs/plugin-react";
import { build, preview } from "vite";
import { test } from "./test";

test("a dialog opens at once over 1,000 rows, on a slow phone too, and they stay where they are", async ({ page }) => {
  const outDir = test.info().outputPath("kit");
  const settings = { configFile: false, logLevel: "error", build: { outDir } } as const;
  await build({ ...settings, plugins: [react()], build: { outDir, rolldownOptions: { input: "kit.html" } } });
  const kit = await preview({ ...settings, preview: { port: 0 } });
  await page.goto(`${kit.resolvedUrls?.local[0]}kit.html#long`);
  await expect(page.getByRole("row")).toHaveCount(1001);
  const devtools = await page.context().newCDPSession(page);
  await devtools.send("Emulation.setCPUThrottlingRate", { rate: 4 });

  const openings: number[] = [];
  for (let row = 2; row < 7; row++) {
    openings.push(await page.evaluate(millisecondsToOpen, row));
    await page.keyboard.press("Escape");
    await expect(page.getByRole("dialog")).not.toBeAttached();
  }
  expect(Math.min(...openings)).toBeLessThan(450); // other tests run beside this one: the best says what it costs

  await page.setViewportSize({ width: 1280, height: 300 }); // the dialog is longer than the screen
  await page.evaluate(millisecondsToOpen, 2);
  const place = await page.evaluate(() => scrollY);
  await page.getByRole("dialog").hover();
  for (let turn = 0; turn < 10; turn++) await page.mouse.wheel(0, 300);
  await expect.poll(() => page.getByRole("dialog").evaluate((dialog) => dialog.scrollTop)).toBeGreaterThan(0);
  expect(await page.evaluate(() => scrollY), "the page behind the dialog has moved").toBe(place);
  await kit.close();
});

/** From the press to the first frame that shows the dialog. */
async function millisecondsToOpen(row: number) {
  const frame = () => new Promise(requestAnimationFrame);
  const start = performance.now();
  document.querySelectorAll<HTMLElement>("tbody tr")[row]?.click();
  while (!document.querySelector("[role=dialog]")) await frame();
  await frame();
  await new Promise((resolve) => setTimeout(resolve));
  return performance.now() - start;
}
