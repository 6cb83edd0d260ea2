import { expect, test } from "vitest";
import { employeeIdOf, renderFile } from "../../../tests/employee-file";
import { addMonths, localIsoDate, monthOf } from "../../client/prefs/days";

const nextMonth = `${addMonths(monthOf(localIsoDate()), 1)}-01`;

test("a promotion stands in the history from its day on, and is taken back", async () => {
  const { page, sent } = await renderFile("employee");
  await page.getByRole("button", { name: "Action" }).click();
  await page.getByRole("menuitem", { name: "Promote or transfer" }).click();
  const dialog = page.getByRole("dialog", { name: "Change assignment" });
  const choose = (name: string, option: string) => dialog.getByRole("combobox", { name }).selectOptions(option);
  await dialog.getByRole("textbox", { name: "From" }).fill(nextMonth);
  await choose("Job title", "Sales Manager");
  await choose("Department", "Choose");
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(dialog.getByRole("combobox", { name: "Department" })).toBeInvalid();
  await choose("Department", "Damascus Sales");
  await expect.element(dialog.getByRole("combobox", { name: "Department" })).not.toBeInvalid();
  await choose("Reason", "Promotion");
  await dialog.getByRole("button", { name: "Save" }).click();

  await expect.element(dialog).not.toBeInTheDocument();
  const current = page.getByRole("region", { name: "Current assignment" });
  await expect.element(current).toHaveTextContent("Sales Representative"); // until the day comes
  const history = page.getByRole("list", { name: "Assignment history" }).getByRole("listitem");
  const newest = history.filter({ hasText: "Sales Manager · Damascus Sales" });
  await expect.element(newest).toHaveTextContent("Since 1 ");
  expect(sent(`POST /employees/${employeeIdOf("employee")}/assignments`)).toEqual([
    expect.objectContaining({ effectiveFrom: nextMonth, managerEmployeeId: employeeIdOf("manager") }),
  ]);

  await newest.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Void" }).click();
  await page.getByRole("combobox", { name: "Reason" }).selectOptions("Data entry error");
  await page.getByRole("button", { name: "Yes, void" }).click();
  await expect.element(newest).toHaveTextContent("Voided");
  await expect.element(newest.getByRole("button")).not.toBeInTheDocument();
  await expect.element(history.nth(1)).toHaveTextContent("Since ");
});

test("a manager who has left is neither shown nor sent", async () => {
  const { page, sent } = await renderFile("orphan", { tab: "assignments" });
  await page.getByRole("button", { name: "Change assignment" }).click();
  const dialog = page.getByRole("dialog");
  await expect.element(dialog.getByPlaceholder("No manager")).toHaveValue("");
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Correction");
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(page.getByRole("region", { name: "Current assignment" })).toHaveTextContent("No manager");
  expect(sent(`POST /employees/${employeeIdOf("orphan")}/assignments`)).toEqual([
    expect.objectContaining({ managerEmployeeId: null }),
  ]);
});

test.each([
  ["of somebody who has left", "former", "hr"],
  ["read by their manager", "employee", "manager"],
] as const)("a file %s offers no change", async (_, person, as) => {
  const { page } = await renderFile(person, { as, tab: "assignments" });
  await expect.element(page.getByRole("region", { name: "Assignment history" })).toHaveTextContent("· Damascus");
  await expect.element(page.getByRole("button", { name: "Change assignment" })).not.toBeInTheDocument();
  await expect.element(page.getByRole("button", { name: "More actions" })).not.toBeInTheDocument();
});
