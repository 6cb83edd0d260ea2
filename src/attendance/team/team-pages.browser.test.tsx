import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { renderPage } from "../../../tests/render";

beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-06-14T08:00:00Z"), toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

test("the counters of today narrow the list, and whoever is on leave gets a kind line, once a day", async () => {
  const { page, sent } = await renderPage("/attendance", { as: "manager" });
  const people = page.getByRole("list", { name: "Who is where now" }).getByRole("listitem");
  await expect.element(people.first()).toHaveTextContent("Late");
  await expect.element(people).toHaveLength(9);
  await page.getByRole("button", { name: "On leave or mission" }).click();
  await expect.element(people).toHaveLength(2);
  const away = people.filter({ hasText: "On leave until" });
  await away.getByRole("button", { name: "Check in" }).click();
  await page.getByRole("radio", { name: "We miss you at work" }).click();
  await page.getByRole("button", { name: "Send it" }).click();
  await expect.element(away).toHaveTextContent("'s bell");
  expect(sent("POST /team-absences/*/check-in")).toEqual([{ phraseCode: "miss_you" }]);
  await away.getByRole("button", { name: "Check in" }).click();
  await away.getByRole("button", { name: "Check in" }).click();
  await page.getByRole("button", { name: "Send it" }).click();
  await expect.element(away).toHaveTextContent("You sent one today");
  await page.getByRole("button", { name: "On leave or mission" }).click();
  await expect.element(people).toHaveLength(9);
});

test("overtime is approved for less, never for more; a correction is refused with a note", async () => {
  const { page, sent } = await renderPage("/attendance/requests", { as: "manager" });
  const wrong = page.getByRole("row").filter({ hasText: "Wrong punch" });
  await wrong.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Reject" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("textbox").fill(" Both are yours ");
  await dialog.getByRole("button", { name: "Reject request" }).click();
  await expect.element(wrong).not.toBeInTheDocument();
  expect(sent("POST /attendance-corrections/*/decide")).toEqual([{ decision: "reject", note: "Both are yours" }]);

  await page.getByText("Overtime", { exact: true }).click();
  const long = page.getByRole("row").filter({ hasText: "2.5 h" });
  await long.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Approve less" }).click();
  const quantity = dialog.getByRole("textbox", { name: "Approved quantity" });
  await expect.element(quantity).toHaveValue("2.5");
  await quantity.fill("٣");
  await dialog.getByRole("button", { name: "Approve" }).click();
  await expect.element(dialog).toHaveTextContent("Enter a number no larger than the computed one.");
  await quantity.fill("١٫٥");
  await dialog.getByRole("button", { name: "Approve" }).click();
  await expect.element(long).not.toBeInTheDocument();
  expect(sent("POST /overtime/*/decide")).toEqual([{ decision: "approve", approvedQuantity: "1.5" }]);
});

test("HR puts a day right from the exceptions, and closes the month once nothing is missing", async () => {
  const { page, router, sent } = await renderPage("/attendance/exceptions", { as: "hr" });
  const fix = async (name: string) => {
    const day = page.getByRole("row").filter({ hasText: name });
    await day.getByRole("button", { name: "Fix" }).click();
    const dialog = page.getByRole("dialog");
    await expect.element(dialog).toHaveTextContent("A correction by HR is approved at once");
    await dialog.getByRole("spinbutton", { name: "Time" }).click();
    await userEvent.keyboard("1600");
    await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Forgot");
    await dialog.getByRole("button", { name: "Correct and approve" }).click();
    await expect.element(dialog).not.toBeInTheDocument();
  };
  await page.getByRole("textbox", { name: "From" }).fill("2026-05-01");
  await page.getByRole("textbox", { name: "To" }).fill("2026-05-31");
  await page.getByRole("combobox", { name: "Kind" }).selectOptions("Missing punch");
  await fix("Aya Bitar");

  await router.navigate({ to: "/attendance/month" });
  const card = page.getByRole("region", { name: "Jasmine Trading" });
  await expect.element(card).toHaveTextContent("Days with a missing punch: 1");
  await card.getByRole("button", { name: "Close the month" }).click();
  const dialog = page.getByRole("dialog", { name: "This month has missing items" });
  await dialog.getByRole("button", { name: "Close as is" }).click();
  await expect.element(dialog).toHaveTextContent("Pick a reason from the list.");
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Deadline passed");
  await dialog.getByRole("button", { name: "Close as is" }).click();
  await expect.element(card).toHaveTextContent("Force-closed 14 June 2026");
  expect(sent("POST /attendance-months/close")).toEqual([
    { legalEntityId: expect.any(String), month: "2026-05", force: true, reasonCode: "deadline" },
  ]);
});
