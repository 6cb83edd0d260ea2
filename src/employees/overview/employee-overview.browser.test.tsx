import { expect, test } from "vitest";
import { employeeIdOf, renderFile } from "../../../tests/employee-file";

const timeline = `GET /employees/${employeeIdOf("employee")}/timeline`;

test("an overview answers what is asked most, and its latest change is read once", async () => {
  const { page, sent } = await renderFile("employee");
  const glance = page.getByRole("region", { name: "At a glance" });
  await expect.element(glance).toHaveTextContent(/StatusWorkingJob titleSales Representative/);
  await expect.element(glance).toHaveTextContent(/Annual leave left[\d.]+ daysLatest activityItem issued/);
  await expect.element(page.getByRole("region", { name: "Employee story" })).toHaveTextContent("Transfers: 1");
  await expect.element(page.getByRole("list", { name: "Timeline" })).toHaveTextContent("Item issued: Phone");
  expect(sent(timeline)).toHaveLength(1);
});

test("a finding is set aside with a reason and brought back", async () => {
  const { page, sent } = await renderFile("newcomer");
  await page.getByRole("button", { name: "Tidy-up notes: 3" }).click();
  await page.getByRole("button", { name: "Set aside: Social insurance is not decided yet." }).click();
  const dialog = page.getByRole("dialog", { name: "Set this item aside" });
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Will fix later");
  await dialog.getByRole("button", { name: "Set aside" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(sent("POST /tidy-dismissals")).toMatchObject([{ reasonCode: "will_fix_later" }]);

  const notes = page.getByRole("button", { name: "Tidy-up notes: 2" });
  await expect.element(notes).toHaveFocus();
  await notes.click();
  await page.getByRole("button", { name: "Bring back: Social insurance is not decided yet." }).click();
  await expect.element(page.getByRole("button", { name: "Tidy-up notes: 3" })).toBeVisible();
  await expect.element(page.getByText("Set aside (1)")).not.toBeInTheDocument();
});

test("a file without findings is in order", async () => {
  const { page } = await renderFile("orphan");
  await expect.element(page.getByText("In order")).toBeVisible();
});
