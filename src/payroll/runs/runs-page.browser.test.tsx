/*
 * Checks the page of payroll runs as its users meet it, with the date held in June 2026. The first
 * two tests follow the card for a month: one creates a missing run, the other finds an existing
 * run and then turns to a month without one. The last signs in as a reader, who gets the list by
 * year but no card. The expected names and counts depend on the data that `renderPage` serves.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { renderPage } from "../../../tests/render";

// Just `Date` is faked: the page sees 7 June 2026, while real timers keep running for the waits
// and polling below.
beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-06-07T07:00:00Z"), toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

test("the month to pay next is proposed with what it lacks, and its run opens", async () => {
  const { page, router, sent } = await renderPage("/payroll");
  const card = page.getByRole("region", { name: "New run" });
  await expect.element(card.getByRole("combobox")).toHaveDisplayValue("May 2026 · not closed yet");
  await expect
    .element(card.getByRole("list"))
    .toHaveTextContent(/The attendance month is still openBlocks.*without a payment plan/);
  await card.getByRole("button", { name: "Create the run" }).click();
  // The path changes only after the answer to the request, hence the poll. The 36 characters are
  // the length of a UUID in text form.
  await expect.poll(() => router.state.location.pathname).toMatch(/^\/payroll\/.{36}$/);
  expect(sent("POST /payroll-runs")).toEqual([{ legalEntityId: expect.any(String), month: "2026-05" }]);
});

test("a month that has a run leads to it", async () => {
  const { page } = await renderPage("/payroll");
  await page.getByRole("combobox", { name: "Legal entity" }).selectOptions("Jasmine Food Industries");
  const card = page.getByRole("region", { name: "March 2026 run" });
  await expect.element(card).toHaveTextContent("Finance review");
  await expect.element(card.getByRole("link", { name: "Open the run" })).toBeVisible();
  await expect.element(card.getByRole("button", { name: "Create the run" })).not.toBeInTheDocument();
  await card.getByRole("combobox", { name: "Month" }).selectOptions("June 2026");
  await expect
    .element(page.getByRole("region", { name: "New run" }))
    .toHaveTextContent("Some items block the calculation");
});

test("runs are shown by year, without a card for who only reads", async () => {
  const { page } = await renderPage("/payroll", { as: "finance" });
  const runs = page.getByRole("region", { name: "Runs of 2026" });
  await expect.element(runs).toHaveTextContent("Results: 4");
  await expect
    .element(runs.getByRole("row", { name: /April 2026/ }))
    .toHaveTextContent(/Paid\d+ employees[\d,]+ SYP · [\d,.]+ \$/);
  // The title of the section changes with the year, so it has to be looked up again under its new
  // name.
  await runs.getByRole("combobox", { name: "Year" }).selectOptions("All years");
  await expect.element(page.getByRole("region", { name: "All runs" })).toHaveTextContent("Results: 14");
  await expect.element(page.getByText("New run")).not.toBeInTheDocument();
});
