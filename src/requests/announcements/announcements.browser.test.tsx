import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";

test("opened, an announcement is read once; where it asks for it, the reader confirms", async () => {
  const { page, router, sent } = await renderPage("/me/announcements", { as: "employee" });
  const row = page.getByRole("listitem").filter({ hasText: "The new code of conduct" });
  await expect.element(row).toHaveTextContent("ImportantNew");
  await row.getByRole("link").click();
  await page.getByRole("button", { name: "I have read and understood" }).click();
  await expect.element(page.getByRole("status")).toHaveTextContent("You confirmed reading it on");
  expect(sent("POST /me/announcements/*/read")).toHaveLength(1);
  router.history.back();
  await expect.element(row).not.toHaveTextContent("Awaits");
});

test("HR writes a draft, publishes it, reminds people and withdraws it", async () => {
  const { page, sent } = await renderPage("/announcements", { as: "hr" });
  await page.getByRole("button", { name: "New announcement" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("textbox", { name: "Title in English" }).fill("Fire drill");
  await dialog.getByRole("textbox", { name: "Text in Arabic" }).fill("تمرين إخلاء");
  await dialog.getByRole("combobox", { name: "Who gets it" }).selectOptions("Branches");
  await dialog.getByRole("button", { name: "Save as draft" }).click();
  await expect.element(dialog.getByText("Choose who gets it")).toBeVisible();
  await dialog.getByRole("combobox", { name: "Who gets it" }).selectOptions("The whole company");
  await dialog.getByRole("button", { name: "Save as draft" }).click();

  await page.getByRole("button", { name: "Publish now" }).click();
  await expect.element(page.getByRole("region", { name: "Who read it" })).toHaveTextContent("0 of");
  await page.getByRole("button", { name: "Remind those who did not read" }).click();
  await expect.element(page.getByRole("status")).toHaveTextContent("Reminder sent.");
  await page.getByRole("button", { name: "More", exact: true }).click();
  await page.getByRole("menuitem", { name: "Withdraw the announcement" }).click();
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("No longer valid");
  await dialog.getByRole("button", { name: "Withdraw the announcement" }).click();
  await expect.element(page.getByText("Withdrawn")).toBeVisible();
  expect(sent("POST /announcements")).toMatchObject([{ titleAr: null, audience: { kind: "company" } }]);
});
