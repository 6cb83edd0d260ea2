import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { renderPage } from "../../../tests/render";

beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-06-14T08:00:00Z"), toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

test("the day begins with the punch that is missing, and the way to put it right", async () => {
  const { page } = await renderPage("/", { as: "employee" });
  await expect.element(page.getByText("Missing an out punch on Thursday 11 June")).toBeVisible();
  await expect.element(page.getByRole("region", { name: "My day" })).toHaveTextContent("No punches today yet.");
  await page.getByRole("link", { name: "Fix it" }).click();
  await expect.element(page.getByRole("listitem", { name: "Thursday 11 June" })).toHaveTextContent("Missing punch");
});
