import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { renderFile } from "../../../tests/employee-file";

beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-06-14T08:00:00Z"), toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

test("HR sees how the last two weeks went", async () => {
  const { page } = await renderFile("employee", { tab: "attendance" });
  const days = page.getByRole("list", { name: "Last two weeks" }).getByRole("listitem");
  await expect.element(days.filter({ hasText: "11 June 2026" })).toHaveTextContent("Missing punch");
  await expect.element(page.getByRole("region", { name: "This month" })).toHaveTextContent(/Days present\d/);
});

test("HR calls off approved leave, and says why", async () => {
  const { page, sent } = await renderFile("employee", { tab: "leave" });
  const leave = page
    .getByRole("list", { name: "Requests" })
    .getByRole("listitem")
    .filter({ hasText: "Annual leave" })
    .filter({ hasText: "Approved" })
    .first();
  await leave.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Cancel leave" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("button", { name: "Cancel leave" }).click();
  await expect.element(dialog).toHaveTextContent("Choose a reason");
  await dialog.getByRole("combobox").selectOptions("Business need");
  await dialog.getByRole("button", { name: "Cancel leave" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(sent("POST /leave-requests/*/revoke")).toEqual([{ reasonCode: "business_need" }]);
});
