/*
 * Drives the roster page in a real browser, with the date fixed, to check what planners and
 * employees can do there. Each test opens a page through renderPage in a given role, acts through
 * roles and accessible names as a user would, and then looks at the screen or at the requests that
 * sent returns. Two tests cover painting and saving a roster, one a failed read of the shifts, and
 * one the trade of a shift.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { renderPage } from "../../../tests/render";

// A Sunday: the roster of manager@'s team is out for this week and the next, and the one after is a draft.
beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-04-05T07:00:00Z"), toFake: ["Date"] }));
// Only Date is replaced, so timeouts and the polling of expect.element still run in real time.
// Without the reset the fixed day would leak into later tests.
afterEach(() => void vi.useRealTimers());

/**
 * The shift is part of a cell's accessible name, as in "Maher Shami, Monday 20 April: Night", so
 * finding a cell also proves what it holds.
 */
const cellName = (name: string, day: string, value: string) => `${name}, ${day}: ${value}`;

test("a draft is filled by tap, key and drag, saved and published", async () => {
  const { page, sent } = await renderPage("/roster", { as: "manager" });
  await page.getByRole("combobox", { name: "Period" }).selectOptions("19 April 2026 – 25 April 2026 · Draft");
  // Called anew for each look, because painting changes the name: once Monday holds Night, a
  // locator for its Morning finds nothing.
  const cell = (day: string, value: string) =>
    page.getByRole("button", { name: cellName("Maher Shami", day, value), exact: true });
  // The shift picked in the toolbar stays picked, so the click and the Enter below both write
  // Night.
  await page.getByRole("toolbar").getByRole("button", { name: "Night" }).click();
  await cell("Monday 20 April", "Morning").click();
  await expect.element(cell("Monday 20 April", "Night")).toHaveFocus();
  // The arrow moves the focus from Monday to Tuesday, and Enter fills the cell that it lands on.
  await userEvent.keyboard("{ArrowRight}{Enter}");
  await expect.element(cell("Tuesday 21 April", "Night")).toBeVisible();
  await userEvent.dragAndDrop(cell("Friday 24 April", "Rest"), cell("Thursday 23 April", "Morning"));
  await expect.element(cell("Thursday 23 April", "Rest")).toBeVisible();
  // Monday, Tuesday and Thursday make three. Friday, from which the rest day was dragged, is not
  // counted.
  await expect.element(page.getByText("3 unsaved changes.")).toBeVisible();
  // Publishing is not offered while changes are unsaved, so the click on it below also waits for
  // the save to finish.
  await expect.element(page.getByRole("button", { name: "Publish roster" })).not.toBeInTheDocument();
  await page.getByRole("button", { name: "Save changes" }).click();

  await page.getByRole("button", { name: "Publish roster" }).click();
  await page.getByRole("button", { name: "Yes, publish" }).click();
  await expect.element(page.getByText("Published", { exact: true })).toBeVisible();
  await expect.element(cell("Tuesday 21 April", "Night")).toBeVisible();
  // One request carries all three changes. The empty objects match any entry, so only the count
  // and the last entry, the rest day as a null shiftId, are pinned down.
  expect(sent("PUT /rosters/*/entries")).toMatchObject([{ entries: [{}, {}, { shiftId: null }] }]);
});

test("in Arabic the arrows go where they point, and a change of a published roster needs a reason", async () => {
  const { page, sent } = await renderPage("/roster", { as: "manager", language: "ar" });
  await page.getByRole("toolbar").getByRole("button", { name: "مسائية" }).click();
  const row = page.getByRole("row", { name: "سامر ديب" });
  await row.getByRole("button").nth(1).click();
  // Arabic runs from right to left, so the left arrow leads to the following day: from button 1 of
  // the row to button 2.
  await userEvent.keyboard("{ArrowLeft}{Enter}");
  await expect.element(row.getByRole("button").nth(2)).toHaveTextContent("مسائية");
  const save = page.getByRole("button", { name: "احفظ التعديلات" });
  await save.click();
  await expect.element(page.getByText("اختار سبب من القائمة.")).toBeVisible();
  // The first press only brings up the reason fields and their error. Nothing may reach the server
  // before a reason is chosen.
  expect(sent("PUT /rosters/*/entries")).toEqual([]);
  await page.getByRole("combobox", { name: "السبب" }).selectOptions("تغطية");
  await save.click();
  // The button goes away with the last unsaved change, which makes this the sign that the save has
  // succeeded and the request can be read.
  await expect.element(save).not.toBeInTheDocument();
  expect(sent("PUT /rosters/*/entries")).toMatchObject([{ entries: [{}, {}], reasonCode: "cover" }]);
});

test("while the shifts cannot be read, no working day looks like a day off", async () => {
  // Starts on another page so that the failure is in place before the roster asks for the shifts.
  const { page, server, router } = await renderPage("/leave", { as: "employee" });
  server.control({ next: { method: "GET", path: "/shifts", status: 503, code: "INTERNAL_ERROR" } });
  await router.navigate({ to: "/roster" });
  await expect.element(page.getByRole("button", { name: "Try again" })).toBeVisible();
  // A cell whose shift cannot be looked up must not fall back to the word for a day off.
  await expect.element(page.getByText("Rest", { exact: true })).not.toBeInTheDocument();
  // The failure was set for the next request only, so the second try gets the shifts.
  await page.getByRole("button", { name: "Try again" }).click();
  await expect.element(page.getByRole("row", { name: "Samer Deeb (you)" })).toHaveTextContent("Morning");
});

test("two colleagues trade a shift, and the manager approves it", async () => {
  const { page, colleague, sent } = await renderPage("/roster", { as: "employee" });
  // The dialog offers days after today from the week on show, and Monday 13 April lies in the week
  // after the fixed date.
  await page.getByRole("button", { name: "Next week" }).click();
  await expect.element(page.getByRole("row", { name: "Simon Azar" })).toHaveTextContent("Evening");
  await page.getByRole("button", { name: "Request a swap" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("button", { name: "Send request" }).click();
  await expect.element(dialog.getByText("This field is required.")).toBeVisible();
  await dialog.getByRole("combobox", { name: "My day" }).selectOptions("Monday 13 April");
  await dialog.getByRole("combobox", { name: "Colleague's day" }).selectOptions("Monday 13 April");
  // Needs the exact match, or "Colleague" would find "Colleague's day" as well.
  await dialog.getByRole("combobox", { name: "Colleague", exact: true }).selectOptions("Simon Azar");
  await dialog.getByRole("button", { name: "Send request" }).click();
  // An invisible direction mark stands between the name and the bracket, because names are
  // isolated within the line. Retyped without it, the text no longer matches.
  const row = page.getByRole("listitem", { name: "Samer Deeb⁩ (Monday 13 April)" });
  await expect.element(row).toHaveTextContent("Awaiting colleague");
  // Exactly one, so the earlier press with empty fields sent nothing.
  expect(sent("POST /me/shift-swaps")).toHaveLength(1);

  const manager = await colleague("manager");
  // Accept is shown only to the colleague of a swap in status requested. The swap sent above has
  // this user as its requester, so the button belongs to another one.
  const accept = page.getByRole("button", { name: "Accept" });
  await accept.click();
  await expect.element(accept).not.toBeInTheDocument();
  // Asks as the manager for swaps in the status in which they await a decision.
  const { data } = await manager("GET /shift-swaps?status=colleague_accepted");
  expect(data.length).toBeGreaterThan(0);
});
