/*
 * Drives the letter pages in a browser against a test server, from the first click to the request
 * that is sent. The tests cover an employee asking for a letter, HR issuing and revoking one, and
 * HR adding a letter type. Each first submits something incomplete to see the errors, then
 * corrects it and compares what was posted. Locators are looked up anew at each use, so one
 * defined early also tells whether its element has since gone or changed.
 */
import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";

test("an employee sees the letter before asking for it, and HR's word turns it into a file", async () => {
  const { page, sent, colleague, server } = await renderPage("/my-letters", { as: "employee" });
  await page.getByRole("button", { name: "Request a letter" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("button", { name: "Send request" }).click();
  await expect.element(dialog.getByText("This field is required")).toBeVisible();

  await dialog.getByRole("combobox", { name: "Letter type" }).selectOptions("Embassy letter");
  // Several leaves may match the pattern, and a choice must name exactly one option, hence the
  // first.
  await dialog
    .getByRole("combobox", { name: "Leave" })
    .selectOptions(dialog.getByRole("option", { name: /Annual leave/ }).first());
  // Blanks and a number that is too high go in on purpose: the request checked below has no
  // addressee and 5 copies instead of 9.
  await dialog.getByRole("textbox", { name: "To", exact: true }).fill("  ");
  await dialog.getByRole("textbox", { name: "Copies" }).fill("9");
  await dialog.getByRole("button", { name: "Preview" }).click();
  const frame = dialog.getByTitle("Letter preview");
  await expect.element(frame).toHaveAttribute("sandbox", "");
  // The page is in English, but the letter is in Arabic, in line with the language "ar" in the
  // request below.
  await expect.element(frame).toHaveAttribute("srcdoc", expect.stringContaining("كتاب سفارة"));

  await dialog.getByRole("combobox", { name: "Letter type" }).selectOptions("Proof of employment");
  // The preview showed the former type. If it stayed, the employee could send one letter while
  // looking at another.
  await expect.element(frame).not.toBeInTheDocument();
  await dialog.getByRole("button", { name: "Send request" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  const data = { language: "ar", copies: 5, stampedCopy: false, letterTypeId: expect.any(String) };
  // The whole list is compared, so this also proves that the first, incomplete attempt posted
  // nothing. The leave chosen for the embassy letter must be gone as well.
  expect(sent("POST /me/requests")).toEqual([{ type: "letter", data }]);

  // HR acts through the API while the employee's page stays open, so the page has to learn of the
  // approval by itself.
  const hr = await colleague("hr");
  const { data: requests } = await hr("GET /requests?type=letter&status=pending");
  await hr(`POST /requests/${requests[0].id}/approve`, {
    version: requests[0].version,
    fields: { salaryBasis: "none" },
  });
  const newest = page.getByRole("row", { name: /^LT-/ }).first();
  await expect.element(newest).toHaveTextContent("Preparing");
  // Moves the server's clock on by five seconds instead of waiting for the file. No click follows:
  // the list's own polling can bring the new status.
  server.control({ clock: new Date(Date.now() + 5_000).toISOString() });
  await expect.element(newest).toHaveTextContent("Valid");
});

test("HR issues a letter at once, hands over its stamped copy and revokes it", async () => {
  const { page, sent } = await renderPage("/letters", { as: "hr" });
  await page.getByRole("button", { name: "Issue a letter" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("combobox", { name: "Employee" }).fill("Samer Deeb");
  // Sought in the whole page, because a list of options can be drawn outside the dialog.
  await page.getByRole("option", { name: /Samer Deeb/ }).click();
  await dialog.getByRole("combobox", { name: "Letter type" }).selectOptions("Salary certificate");
  // Choosing the type must fill in the salary basis, which the test then leaves alone and expects
  // in the request.
  await expect.element(dialog.getByRole("combobox", { name: "Salary in the letter" })).toHaveValue("actual");
  await dialog.getByRole("button", { name: "Issue" }).click();
  await expect.element(dialog.getByText("Choose a reason from the list.")).toBeVisible();
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Paper request");
  await dialog.getByRole("button", { name: "Issue" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  // Extra fields are allowed here, but the list must have one entry, so the attempt without a
  // reason was not sent.
  expect(sent("POST /requests")).toMatchObject([
    { type: "letter", approveNow: true, reasonCode: "paper_request", fields: { salaryBasis: "actual" } },
  ]);

  // Clicking needs a single match, so the test data must hold exactly one letter in this state.
  const ready = page.getByRole("row").filter({ hasText: "Stamped copy ready" });
  await ready.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Stamped copy handed over" }).click();
  // The menu item only opens a dialog; its button of the same name carries out the move.
  await page.getByRole("dialog").getByRole("button", { name: "Stamped copy handed over" }).click();
  await expect.element(ready).not.toBeInTheDocument();
  const handed = page.getByRole("row").filter({ hasText: "Stamped copy handed over" }).first();
  // Clicking the row opens the details, whose menu offers the same moves as the row.
  await handed.getByText("LT-").click();
  await page.getByRole("dialog").getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Revoke letter" }).click();
  await page.getByRole("dialog").getByRole("combobox", { name: "Reason" }).selectOptions("Issued in error");
  await page.getByRole("dialog").getByRole("button", { name: "Revoke" }).click();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // The row is found by its stamped text, so a revoked letter must go on showing that the copy was
  // handed over.
  await expect.element(handed).toHaveTextContent("Revoked");
});

test("a new letter type has a code, a name and a text", async () => {
  const { page, sent } = await renderPage("/letters/types", { as: "hr" });
  await page.getByRole("button", { name: "New type" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("textbox", { name: "Code" }).fill("Loan");
  await dialog.getByRole("button", { name: "Save" }).click();
  // Counts at once, without waiting. One message is for the missing name, one for the missing
  // text; a single language is enough for each, as the English values below show.
  expect(dialog.getByText(/^Enter at least one/).elements()).toHaveLength(2);
  await expect.element(dialog.getByText(/The code starts with a letter/)).toBeVisible();

  // The same word in small letters passes, so the capital was what the code rule refused.
  await dialog.getByRole("textbox", { name: "Code" }).fill("loan");
  await dialog.getByRole("textbox", { name: "English name" }).fill("Loan letter");
  await dialog.getByRole("textbox", { name: "English text" }).fill("For {{letter.addressee}}");
  await dialog.getByRole("button", { name: "Save" }).click();
  // The texts of neighbouring cells run together without a space, hence the dash right after the
  // words.
  await expect.element(page.getByRole("row").filter({ hasText: "Loan letter" })).toHaveTextContent("No salary—");
  expect(sent("POST /letter-types")).toEqual([
    expect.not.objectContaining({ nameAr: expect.anything(), bodyAr: expect.anything() }),
  ]);
});
