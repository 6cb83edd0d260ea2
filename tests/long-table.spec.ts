import { expect } from "@playwright/test";
import react from "@vitejs/plugin-react";
import { build, preview } from "vite";
import { test } from "./test";

test("a dialog opens at once over a table of 1,000 rows, on a slow phone too", async ({ page }) => {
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
