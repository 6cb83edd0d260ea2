/*
 * Runs the payslip pages in a browser along the two ways a person reaches them. The first test
 * follows an employee from the list to a payslip, checks its arithmetic and saves the PDF; the
 * second follows staff through a run that is not locked to the draft. Both look at the requests
 * sent to confirm the download.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { renderPage } from "../../../tests/render";

// Just `Date` is faked, so that the months stay fixed; real timers keep running, which polling and
// debouncing need.
beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-06-07T07:00:00Z"), toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

/**
 * Strips all but digits and dots, so "1,234.50" becomes 1234.5. A minus sign is lost too, and
 * missing text gives NaN, which fails the comparisons below.
 */
const figureIn = (text: string | null | undefined) => Number(text?.replace(/[^\d.]/g, ""));

test("an employee reads their payslip, whose lines add up to the net, and saves it", async () => {
  const { page, sent } = await renderPage("/payslips", { as: "employee" });
  const slips = page.getByRole("list", { name: "My payslips" });
  await slips.getByRole("link", { name: /^April 2026/ }).click();
  await expect.element(page.getByRole("heading", { name: "Payslip for April 2026" })).toBeVisible();
  // Adds up the first figure of each row in the named list.
  const sumOf = (name: string) =>
    page
      .getByRole("list", { name })
      .getByRole("listitem")
      .elements()
      .reduce((sum, row) => sum + figureIn(row.querySelector(".zarnel-num")?.textContent), 0);
  const net = page.getByRole("region", { name: "Net" });
  await expect.element(net).toHaveTextContent("Samer Deeb · ");
  const paid = figureIn(net.element().querySelector(".zarnel-num")?.textContent);
  // Guards the next check, which would also hold if net, earnings and deductions were all read as
  // zero.
  expect(paid).toBeGreaterThan(10_000);
  expect(sumOf("Earnings") - sumOf("Deductions")).toBe(paid);

  // Changes the PDF's language before saving, so the download is tried with a choice that was made
  // by hand.
  await page.getByText("عربي").click();
  await page.getByRole("button", { name: "Download PDF" }).click();
  await expect.poll(() => sent("GET /me/payslips/*/pdf")).toHaveLength(1);
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
});

test("before the lock, staff get a draft only", async () => {
  const { page, router, sent } = await renderPage("/payroll");
  await page.getByRole("combobox", { name: "Legal entity" }).selectOptions("Jasmine Food Industries");
  await page.getByRole("row", { name: /April 2026/ }).click();
  await page.getByRole("tab", { name: "Employees" }).click();
  // Row 0 is the header, so `nth(1)` is the first employee.
  await page.getByRole("table", { name: "Employees of the run" }).getByRole("row").nth(1).click();
  await expect.poll(() => router.state.location.pathname).toMatch(/payslips/);
  await expect.element(page.getByRole("status")).toHaveTextContent("The run is not locked yet");
  await page.getByRole("button", { name: "Download the draft" }).click();
  await expect.poll(() => sent("GET /payroll-runs/*/payslips/*/preview")).toHaveLength(1);
});
