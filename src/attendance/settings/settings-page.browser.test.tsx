/*
 * Runs the settings page in a real browser and goes through it as a user would, by roles and
 * visible names. Each test opens the page itself, works through one tab and checks what the page
 * then shows; two of them also check the requests that were sent. Several steps save an incomplete
 * form on purpose to see the error first.
 */
import { expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { renderPage } from "../../../tests/render";

test("a shift is added, with its time counted as it is typed", async () => {
  const { page, sent } = await renderPage("/attendance-settings");
  await page.getByRole("button", { name: "Add shift" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("textbox", { name: "Name in Arabic" }).fill("مبكرة");
  await dialog.getByRole("textbox", { name: "Name in English" }).fill("Early");
  await dialog.getByRole("spinbutton", { name: "Start" }).click();
  // The time is typed as bare digits, with no colon: the field moves from hours to minutes by
  // itself.
  await userEvent.keyboard("0600");
  // Arabic digits must be read as numbers too; the body below has 30.
  await dialog.getByRole("textbox", { name: "Break" }).fill("٣٠");
  // The end is left at its preset 16:00, so 600 minutes less 30 of break are 570. The text appears
  // before anything is saved.
  await expect.element(dialog.getByText("Required 9 h 30 min")).toBeVisible();
  await dialog.getByRole("button", { name: "Save" }).click();
  // An invisible mark that ends a left-to-right run follows 16:00 in the expected text; losing it
  // while editing makes the match fail.
  await expect.element(page.getByRole("row", { name: "Early" })).toHaveTextContent("06:00–16:00⁩9 h 30 min30 min");
  // The late grace was not touched, so it goes as null and not as 0.
  expect(sent("POST /shifts")).toMatchObject([{ breakMinutes: 30, graceLateMinutes: null }]);
});

test("a schedule is made of shifts", async () => {
  const { page } = await renderPage("/attendance-settings");
  await page.getByRole("tab", { name: "Work schedules" }).click();
  await page.getByRole("button", { name: "Add schedule" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("textbox", { name: "Name in Arabic" }).fill("أحد واحد");
  // All seven days are still rest here, which the check refuses.
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(dialog.getByText("The cycle needs at least one shift.")).toBeVisible();
  // The slot is called Sunday because a new cycle is a week anchored on a Sunday.
  await dialog.getByRole("combobox", { name: "Sunday" }).selectOptions("Evening");
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(page.getByRole("row", { name: "أحد واحد" })).toHaveTextContent("Sunday: Evening، Monday: Rest");
});

test("a branch goes by the company's policy until it has its own, which needs a reason", async () => {
  const { page, sent } = await renderPage("/attendance-settings");
  await page.getByRole("tab", { name: "Policy" }).click();
  await page.getByRole("combobox", { name: "Applies to" }).selectOptions("Aleppo");
  // Neither the branch nor the company has a policy at this point, so the card names the defaults.
  await expect.element(page.getByText("Not changed yet; these are the defaults.")).toBeVisible();
  await page.getByRole("button", { name: "Change policy" }).click();
  await page.getByRole("textbox", { name: "Late grace" }).fill("20");
  await page.getByRole("button", { name: "Save" }).click();
  // The first save stops at the missing reason.
  await expect.element(page.getByRole("combobox", { name: "Reason" })).toHaveAttribute("aria-invalid", "true");
  await page.getByRole("combobox", { name: "Reason" }).selectOptions("Policy change");
  await page.getByRole("button", { name: "Save" }).click();
  // This text appears only for a policy of the branch's own, so it shows that the list was read
  // again after saving.
  await expect.element(page.getByText("In force since")).toBeVisible();
  await expect.element(page.getByText("20 min")).toBeVisible();
  // The list must have exactly one entry, which also proves that the refused save sent nothing.
  expect(sent("POST /attendance-policies")).toMatchObject([{ graceLateMinutes: 20, branchId: expect.any(String) }]);
});

test("a kiosk gets its place and a code to pair it", async () => {
  const { page } = await renderPage("/attendance-settings");
  await page.getByRole("tab", { name: "Kiosks" }).click();
  await page.getByRole("button", { name: "Add kiosk" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("textbox", { name: "Name in Arabic" }).fill("المخبز");
  await dialog.getByRole("combobox", { name: "Branch" }).selectOptions("Latakia");
  await dialog.getByRole("button", { name: "Add and get" }).click();
  // The code is new each time, so only its shape is checked: eight capital letters or digits.
  await expect.element(dialog.getByText(/^[A-Z0-9]{8}$/)).toBeVisible();
  await dialog.getByRole("button", { name: "Done" }).click();
  // Closing the box pairs nothing; the kiosk waits until its code is used.
  await expect.element(page.getByRole("row", { name: "المخبز" })).toHaveTextContent("Awaiting pairing");
});
