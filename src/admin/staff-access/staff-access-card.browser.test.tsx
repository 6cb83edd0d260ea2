import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";

test("the maker's staff are let in for some days, and shown out", async () => {
  const { page, server, sent } = await renderPage("/settings", { as: "admin", hash: "zarnel" });
  await page.getByRole("button", { name: /^Approve/ }).click();
  const dialog = page.getByRole("dialog");
  await expect.element(dialog.getByRole("combobox", { name: "Role" })).toHaveTextContent("Zarnel support");
  const days = dialog.getByRole("textbox", { name: "Number of days" });
  await days.fill("31");
  await dialog.getByRole("textbox", { name: "Reason for the grant" }).fill("A payslip is missing");
  await expect.element(days).toHaveValue("30");
  await dialog.getByRole("button", { name: "Approve and grant" }).click();
  await expect.element(page.getByText("No requests waiting")).toBeVisible();
  const [{ startsAt, expiresAt, reason }] = sent("POST /internal-access-grants") as [Record<string, string>];
  expect([Date.parse(expiresAt ?? "") - Date.parse(startsAt ?? ""), reason]).toEqual([
    30 * 86_400_000,
    "A payslip is missing",
  ]);

  server.control({ staffRequest: { requestedDays: 45 } });
  await page.getByRole("button", { name: /^Withdraw/ }).click();
  await dialog.getByRole("button", { name: "Withdraw" }).click();
  await expect.element(page.getByText("No active grants")).toBeVisible();
});

test("a company with its own server lets nobody in this way", async () => {
  const { page, server, sent } = await renderPage("/settings", { as: "admin", hash: "security" });
  server.control({ company: { mode: "onprem" } });
  await expect.element(page.getByRole("form", { name: "Sign-in" })).toBeVisible();
  expect(sent("GET /internal-access-grants")).toEqual([]);
});
