import { expect, test } from "vitest";
import { render } from "vitest-browser-react";
import { employeeIdOf } from "../../tests/employee-file";
import { startServer } from "../../tests/render";
import { loadTexts } from "../client/prefs/translate";
import { fetchSession } from "../client/session/session-data";
import { AppProviders } from "../shell/providers";
import { LeaveBalancesPanel } from "./leave-balances-panel";

test("HR corrects a balance, in any digits, and says why", async () => {
  const { sent } = startServer({ as: "hr" });
  localStorage.setItem("zarnel.prefs", JSON.stringify({ language: "en" }));
  await Promise.all([loadTexts("en"), fetchSession()]);
  const page = await render(<LeaveBalancesPanel employeeId={employeeIdOf("employee")} canAdjust />, {
    wrapper: AppProviders,
  });
  const row = page.getByRole("listitem", { name: "Emergency leave" });
  await expect.element(row).toHaveTextContent("Available now: 6");
  await row.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Adjust balance" }).click();

  const days = page.getByRole("textbox", { name: "Days" });
  await expect.element(days).toHaveFocus();
  await days.fill("0.0");
  const record = page.getByRole("button", { name: "Record adjustment" });
  await record.click();
  await expect.element(page.getByText("Enter a non-zero number of days, up to 4 decimals.")).toBeVisible();
  await days.fill("-٧");
  await page.getByRole("combobox").selectOptions("Compensation");
  await record.click();

  await expect.element(row).toHaveTextContent("Available now: -1");
  await expect.element(row).toHaveTextContent("Negative");
  expect(sent("POST /employees/*/leave-balances/*/adjust")).toMatchObject([{ days: "-7", reasonCode: "compensation" }]);
});
