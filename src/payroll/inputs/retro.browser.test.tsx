/*
 * Drives the retro page along one path: a waiting change is calculated, the resulting difference
 * is explained in a dialog, and then it is cancelled. Each stage needs the state that the one
 * before it leaves. Locators are looked up again at each use, so `item` stays the first entry of
 * the list while its status changes.
 */
import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";

test("a raise that reaches back into a locked month becomes a difference, which can be cancelled", async () => {
  const { page, sent } = await renderPage("/payroll/retro");
  const changes = page.getByRole("list", { name: "Changes in closed months" });
  const calculate = changes.getByRole("button", { name: /Calculate the difference/ });
  await expect.element(calculate).toHaveLength(1);
  await calculate.click();
  await expect.element(page.getByText("No changes waiting.")).toBeVisible();
  expect(sent("POST /payroll-retro-items/calculate")).toHaveLength(1);

  const item = page.getByRole("list", { name: "Calculated differences" }).getByRole("listitem").first();
  await expect.element(item).toHaveTextContent(/Waiting for a run.*[1-9][\d,]* SYP/);
  await item.getByRole("button", { name: /Why/ }).click();
  const dialog = page.getByRole("dialog");
  const amounts = async () => {
    await expect.element(dialog).toHaveTextContent(/\d SYP/);
    // "1,250 SYP" becomes 1250: the commas go before the conversion, and a leading minus is kept.
    // The first match is taken as the total and the rest as its parts.
    return [...(dialog.element().textContent ?? "").matchAll(/(-?[\d,]+)\sSYP/g)].map(([, amount = ""]) =>
      Number(amount.replaceAll(",", "")),
    );
  };
  const [total, ...parts] = await amounts();
  expect(parts.length).toBeGreaterThan(1); // the raise, and the tax on it
  expect(parts.reduce((sum, part) => sum + part, 0)).toBe(total);
  await dialog.getByRole("button", { name: "Close" }).click();

  await item.getByRole("button", { name: /Cancel the difference/ }).click();
  await dialog.getByRole("combobox", { name: /reason/i }).selectOptions("Not needed");
  await dialog.getByRole("button", { name: "Cancel the difference" }).click();
  await expect.element(item).toHaveTextContent("Cancelled");
  await expect.element(item.getByRole("button", { name: /Cancel the difference/ })).not.toBeInTheDocument();
});
