import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";

test("HR closes an alert that needs no renewal, with a reason", async () => {
  const { page } = await renderPage("/expiry-alerts", { as: "hr" });
  await page.getByRole("combobox", { name: "Status" }).selectOptions("Expired");
  const alert = page.getByRole("row", { name: /^Document expiring/ }).first();
  await alert.getByText("Document expiring").click();
  await expect.element(page.getByRole("region", { name: "Why am I getting this?" })).toHaveTextContent("Due day on");
  await page.getByRole("button", { name: "Not needed" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Handled outside Zarnel");
  await dialog.getByRole("button", { name: "Not needed" }).click();
  await expect.element(page.getByText("Resolved: not needed")).toBeVisible();
});
