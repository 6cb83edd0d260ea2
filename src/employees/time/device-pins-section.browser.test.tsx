import { expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { employeeIdOf, renderFile } from "../../../tests/employee-file";
import { localIsoDate } from "../../client/prefs/days";

test("a number is given as it stands on the device, ended, and a wrong one voided", async () => {
  const { page, sent } = await renderFile("worker", { tab: "devicePins" });
  const dialog = page.getByRole("dialog");
  const add = async (pin: string) => {
    await page.getByRole("button", { name: "Add number" }).click();
    await dialog.getByRole("textbox", { name: "Number on the device" }).fill(pin);
    await dialog.getByRole("button", { name: "Save" }).click();
  };
  await add("٠٠٧");
  await expect.element(dialog.getByText("The number is 1 to 24 English letters or digits.")).toBeVisible();
  await dialog.getByRole("textbox", { name: "Number on the device" }).fill(" 007 ");
  await dialog.getByRole("button", { name: "Save" }).click();
  const row = page.getByRole("listitem", { name: "007" });
  await expect.element(row).toHaveTextContent("CurrentAll devices");
  const today = localIsoDate();
  expect(sent("POST /device-pins")).toEqual([
    { employeeId: employeeIdOf("worker"), attendanceDeviceId: null, pin: "007", effectiveFrom: today },
  ]);

  const choose = async (item: string) => {
    await row.getByRole("button", { name: "More actions" }).click();
    await page.getByRole("menuitem", { name: item }).click();
  };
  await choose("End number");
  await dialog.getByRole("button", { name: "End", exact: true }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  await expect.element(row).toHaveTextContent("Current"); // its last day counts
  await row.getByRole("button", { name: "More actions" }).click();
  await expect.element(page.getByRole("menuitem", { name: "Void number" })).toBeVisible();
  await expect.element(page.getByRole("menuitem", { name: "End number" })).not.toBeInTheDocument();
  await userEvent.keyboard("{Escape}");
  await choose("Void number");
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Wrong employee");
  await dialog.getByRole("button", { name: "Void number" }).click();
  await expect.element(row).toHaveTextContent("Voided");
});
