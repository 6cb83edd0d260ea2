/*
 * Walks through the files of a locked month as two different roles: finance retries a failed file
 * and downloads two at once, and HR requests a new one. The tests start from the same opened tab
 * and check both what the page shows and which requests were sent. The date is fixed so that the
 * months and the progress of jobs do not depend on the day of the run.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { renderPage } from "../../../tests/render";

// Replaces `Date` alone. Timeouts and intervals stay real, so the page's polling and the waiting
// of the assertions go on working.
beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-06-07T07:00:00Z"), toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

async function openFiles(as: string) {
  const opened = await renderPage("/payroll", { as });
  await opened.page.getByRole("combobox", { name: "Legal entity" }).selectOptions("Jasmine Food Industries");
  await opened.page.getByRole("row", { name: /February 2026/ }).click();
  await opened.page.getByRole("tab", { name: "Files and sheets" }).click();
  const files = opened.page.getByRole("list", { name: "Files and sheets" });
  return { ...opened, files };
}

test("a failed bank file says why, and is made again for a reason", async () => {
  const { page, files, sent } = await openFiles("finance");
  await expect.element(page.getByRole("alert")).toHaveTextContent("Some files failed");
  // Matches one entry at first and two after the regeneration, which is why the later checks use
  // `first()` for the new file and `last()` for the replaced one.
  const file = files.getByRole("listitem").filter({ hasText: "Bank file" });
  await expect.element(file).toHaveTextContent("An amount has decimals and the template has none");
  await file.getByRole("button", { name: /Regenerate/ }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("combobox").selectOptions("The payment template changed");
  await dialog.getByRole("button", { name: "Regenerate" }).click();
  await expect.element(file.first()).toHaveTextContent("Queued");
  // Moves the fixed date on by five seconds. The page's interval is real, so the changed status
  // arrives with its next poll.
  vi.advanceTimersByTime(5000);
  await expect.element(file.first()).toHaveTextContent("Failed");
  await expect.element(file.last()).toHaveTextContent("Replaced by a newer one");
  expect(sent("POST /payroll-outputs/*/regenerate")).toEqual([{ reasonCode: "template_changed" }]);
});

test("two files are fetched at the same time, and each is saved", async () => {
  const saved: string[] = [];
  // Stands in for the click on a download link, so nothing is written to disk and the file name
  // can be read from the link.
  vi.spyOn(HTMLAnchorElement.prototype, "click").mockImplementation(function (this: HTMLAnchorElement) {
    saved.push(this.download);
  });
  const { server, files } = await openFiles("finance");
  // Holds both responses back for 500 ms, so that the second download starts while the first is
  // still pending.
  server.control({ next: { method: "GET", path: "/payroll-outputs/*/content", delayMs: 500, times: 2 } });
  await files.getByRole("button", { name: /Download: \W*Cash sheet/ }).click();
  await files.getByRole("button", { name: /Download: \W*Management summary/ }).click();
  await expect
    .poll(() => saved.sort(), { timeout: 20_000 }) // the first one loads what writes it
    .toEqual(["cash_sheet-2026-02-SYP-ar.pdf", "management_summary-2026-02-ar.pdf"]);
  vi.restoreAllMocks();
});

test("HR is offered the files that it may have, each with its own choices", async () => {
  const { page, sent } = await openFiles("hr");
  const form = page.getByRole("region", { name: "Ask for another file" });
  await expect.element(form.getByRole("combobox", { name: "Kind" })).toHaveDisplayValue("Insurance sheet");
  await expect.element(form.getByRole("combobox", { name: "Format" })).toHaveDisplayValue("PDF");
  await form.getByRole("combobox", { name: "Kind" }).selectOptions("Tax sheet");
  await form.getByRole("button", { name: "Request the file" }).click();
  // No currency is sent for a tax sheet, and the format is "xlsx" without being picked: changing
  // the kind moved it from PDF.
  await expect
    .poll(() => sent("POST /payroll-runs/*/outputs"))
    .toEqual([{ kind: "tax_sheet", format: "xlsx", locale: "ar" }]);
  await expect.element(page.getByText("Queued")).toBeVisible();
});
