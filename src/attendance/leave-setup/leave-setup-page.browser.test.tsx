import { expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { renderPage } from "../../../tests/render";

test("a leave type with days for each occasion is added, and offered from then on", async () => {
  const { page, router } = await renderPage("/leave/setup");
  await page.getByRole("button", { name: "Add type" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("textbox", { name: "Code" }).fill("exams");
  await dialog.getByRole("textbox", { name: "English name" }).fill("University exams");
  await dialog.getByRole("combobox", { name: "Where its days" }).selectOptions("Per occasion");
  await dialog.getByRole("textbox", { name: "Days each time" }).fill("٥، ٣");
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  const row = page.getByRole("row", { name: "University exams" });
  await expect.element(row).toHaveTextContent("In days · Each time: 5، 3 · Manager");

  await router.navigate({ to: "/leave" });
  await page.getByRole("button", { name: "Request leave" }).click();
  await expect.element(page.getByRole("option", { name: "University exams" })).toBeInTheDocument();
});

test("a suggested holiday is taken over, and two branches stay two branches", async () => {
  const { page, sent } = await renderPage("/leave/setup");
  await page.getByRole("tab", { name: "Public holidays" }).click();
  await page.getByRole("button", { name: "Edit Company anniversary" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("checkbox", { name: "Damascus" }).click();
  await dialog.getByRole("checkbox", { name: "Latakia" }).click();
  await expect.element(dialog.getByRole("checkbox", { name: "All branches" })).not.toBeChecked();
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(page.getByRole("row", { name: "Company anniversary" })).toHaveTextContent("Damascus، Latakia");
  expect(sent("PATCH /holidays/*")).toMatchObject([{ branchIds: [expect.any(String), expect.any(String)] }]);
  expect(sent("PATCH /holidays/*")[0]).not.toHaveProperty("templateCode");
});

test("opening balances are typed in Arabic digits, checked, and saved at once with a reason", async () => {
  const { page, sent } = await renderPage("/leave/setup");
  await page.getByRole("tab", { name: "Opening balances" }).click();
  const cell = page.getByRole("textbox", { name: "· Annual leave" }).first();
  const save = page.getByRole("button", { name: "Save changes" });
  await expect.element(cell).toBeVisible();
  const before = (cell.element() as HTMLInputElement).value;

  await cell.fill("١٢٫٢٥ يوم");
  await expect.element(page.getByText("A cell is not a valid number of days.")).toBeVisible();
  await expect.element(save).toBeDisabled();
  await cell.fill(before);
  await expect.element(save).toHaveTextContent("(0)");
  await cell.fill("١٢٫٢٥");
  await save.click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(dialog.getByRole("combobox", { name: "Reason" })).toHaveAttribute("aria-invalid", "true");
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Initial migration");
  await dialog.getByRole("button", { name: "Save" }).click();

  await expect.element(page.getByText("The opening balances were saved.")).toBeVisible();
  await expect.element(cell).toHaveValue("12.25");
  expect(sent("POST /leave-balances/opening")).toMatchObject([
    { rows: [{ days: "12.25" }], reasonCode: "initial_migration" },
  ]);
});

test("a company sets once from when it counts, and only then fills in balances", async () => {
  const { page, sent } = await renderPage("/leave/setup", { company: "empty" });
  await page.getByRole("tab", { name: "Opening balances" }).click();
  await expect.element(page.getByText("Set the start of tracking first")).toBeVisible();
  await page.getByRole("textbox", { name: "From" }).fill("2026-03-01");
  await userEvent.tab();
  await page.getByRole("button", { name: "Set the start" }).click();
  await page.getByRole("button", { name: "Yes, set the date" }).click();
  await expect.element(page.getByText("Zarnel counts balances from 1 March 2026.")).toBeVisible();
  await expect.element(page.getByRole("textbox", { name: "· Annual leave" })).toBeVisible();
  expect(sent("PATCH /leave-settings")).toEqual([{ leaveTrackingStartsOn: "2026-03-01" }]);
});
