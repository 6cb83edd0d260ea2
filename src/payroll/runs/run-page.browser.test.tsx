/*
 * Drives the run page in a browser against a controllable server, from the list of runs to the run
 * itself. Each test opens another month, whose run is in the state the test needs, and then acts
 * through the "Next step" region. Together they cover a calculation tried again, a blocked run, a
 * returned review and a version conflict. The date is fixed for each test and restored afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { renderPage } from "../../../tests/render";

// Only Date is faked. Real timers keep running, so waiting assertions and delayed requests still
// work while the day stays put.
beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-06-07T07:00:00Z"), toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

/** Opens a run of the legal entity that has every trouble. */
async function openRun(month: string, as = "hr") {
  // The role decides which buttons the page offers, so tests of an approval pass "finance" instead
  // of the default.
  const opened = await renderPage("/payroll", { as });
  await opened.page.getByRole("combobox", { name: "Legal entity" }).selectOptions("Jasmine Food Industries");
  // Matches the month anywhere in the row's name, as the row holds other cells too.
  await opened.page.getByRole("row", { name: new RegExp(month) }).click();
  // Scoped to this region because the same button names can occur in a dialog.
  const next = opened.page.getByRole("region", { name: "Next step" });
  await expect.element(next).toBeVisible();
  return { ...opened, next };
}

test("a calculation that failed is tried again, and its progress shows", async () => {
  // This run is a draft with a recorded error, which is why the alert, the notice in the health
  // tab and the Calculate button all show at once.
  const { page, next } = await openRun("May 2026");
  await expect
    .element(page.getByRole("alert"))
    .toHaveTextContent("We could not calculate the run: The calculation failed");
  await expect.element(page.getByText("The health check shows after the calculation.")).toBeVisible();
  await next.getByRole("button", { name: "Calculate" }).click();
  await expect.element(next.getByRole("progressbar")).toBeVisible();
  // Moves the clock from 07:00 to 07:01, by which time the calculation is expected to be done. It
  // must come after the check for the progress bar, which is gone once the run is calculated.
  vi.setSystemTime(new Date("2026-06-07T07:01:00Z"));
  await expect.element(next.getByRole("button", { name: "Submit for review" })).toBeVisible();
  // The failure shows on drafts alone, so it disappears with the new status.
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
  await expect.element(page.getByRole("region", { name: "Summary" })).toHaveTextContent(/Net[\d,]+ SYP/);
});

test("what blocks a run is named, and each person's pay opens down to its lines", async () => {
  const { page, next } = await openRun("April 2026");
  // The button is present but disabled: the reader may submit, and the run itself is what prevents
  // it.
  await expect.element(next.getByRole("button", { name: "Submit for review" })).toBeDisabled();
  await expect.element(page.getByRole("list", { name: "Health check" })).toHaveTextContent("A negative netBlocks");

  await page.getByRole("tab", { name: "Employees" }).click();
  // Narrows the table to one person, and the count is awaited so that the click below meets the
  // filtered rows.
  await page.getByRole("textbox", { name: "Search by name or code" }).fill("1060");
  await expect.element(page.getByText("Results: 1")).toBeVisible();
  const person = page.getByRole("table", { name: "Employees of the run" }).getByRole("row", { name: "1060" });
  await person.getByRole("button", { name: "Why?: 1060" }).click();
  const dialog = page.getByRole("dialog");
  await expect
    .element(dialog.getByRole("list", { name: "Earnings" }))
    .toHaveTextContent(/Earning Basic salary[\d,]+ SYP/);
});

test("who may approve a stage approves or returns it, the others wait", async () => {
  const { page, next, sent } = await openRun("March 2026", "finance");
  await expect.element(next).toHaveTextContent("Your turn: the Finance approval");
  await next.getByRole("button", { name: "Return the run" }).click();
  const dialog = page.getByRole("dialog");
  // Submits without a reason first, to see the dialog ask for one and stay open.
  await dialog.getByRole("button", { name: "Return the run" }).click();
  await expect.element(dialog).toHaveTextContent("Choose a reason");
  await dialog.getByRole("combobox").selectOptions("Inputs changed");
  await dialog.getByRole("button", { name: "Return the run" }).click();
  await expect.element(next).toHaveTextContent("Calculated");
  // The run is back at "calculated", where the next step belongs to those who prepare runs, so
  // this reader has no button left.
  await expect.element(next.getByRole("button")).not.toBeInTheDocument();
  // Exactly one request is expected, which also proves that the attempt without a reason sent
  // nothing.
  expect(sent("POST /payroll-runs/*/return")).toEqual([{ step: "finance", reasonCode: "inputs_changed" }]);
  await page.getByRole("tab", { name: "Approvals" }).click();
  await expect
    .element(page.getByRole("list", { name: "Approvals" }))
    .toHaveTextContent(/Returned: FinanceRound 1.*Inputs changed/);
});

test("a run that somebody else has moved says so, and reloads", async () => {
  const { next, server } = await openRun("March 2026", "finance");
  // Makes just the next approval fail with a version conflict, so the second click further down
  // goes through.
  server.control({ next: { method: "POST", path: "/payroll-runs/*/approve", code: "VERSION_MISMATCH" } });
  await next.getByRole("button", { name: "Approve as Finance" }).click();
  // Found inside the region because an error shows on the card when no dialog is open.
  await next.getByRole("button", { name: "Load the latest version" }).click();
  await next.getByRole("button", { name: "Approve as Finance" }).click();
  await expect.element(next).toHaveTextContent("Waiting for the Executive approval.");
});
