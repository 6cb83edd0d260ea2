import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";
import { isInvoiceLate } from "./invoice-parts";

test("an invoice opens with its lines, what was paid and what is left", async () => {
  const { page } = await renderPage("/zarnel-billing", { as: "finance" });
  await page.getByRole("row").nth(1).click();
  const dialog = page.getByRole("dialog");
  await expect.element(dialog.getByText("Zarnel subscription, for each employee")).toBeVisible();
  const totals = dialog.getByRole("group", { name: "Totals" });
  for (const amount of ["195.00", "19.50", "175.50", "100.00", "75.50"])
    await expect.element(totals).toHaveTextContent(amount);
  await expect.element(dialog.getByRole("list", { name: "Receipts" })).toHaveTextContent("Sham Cash");
});

test.each([
  ["issued", "2026-02-28", true],
  ["partially_paid", "2026-02-28", true],
  ["issued", "2026-03-01", false],
  ["paid", "2026-02-28", false],
  ["draft", null, false],
] as const)("an invoice that is %s and due on %s: late is %s", (status, dueDate, isLate) => {
  expect(isInvoiceLate({ status, dueDate }, "2026-03-01")).toBe(isLate);
});
