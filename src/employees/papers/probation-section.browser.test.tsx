import { expect, test } from "vitest";
import { renderFile } from "../../../tests/employee-file";

test("a probation is extended, and what follows is decided in its turn", async () => {
  const { page, sent } = await renderFile("onProbation", { tab: "documents" });
  const reviews = page.getByRole("list", { name: "Probation" }).getByRole("listitem");
  const dialog = page.getByRole("dialog", { name: "Probation decision" });
  const decide = () => dialog.getByRole("button", { name: "Decide" }).click();
  await reviews.getByRole("button", { name: "Decide" }).click();
  await decide();
  await expect.element(dialog).toHaveTextContent("This field is required.");
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Needs more time");
  await dialog.getByRole("radio", { name: "Extend probation" }).click();
  await decide();
  await expect.element(dialog.getByRole("textbox", { name: "Extend until" })).toBeInvalid();
  await dialog.getByRole("textbox", { name: "Extend until" }).fill("2099-01-01");
  await decide();
  await expect.element(reviews.filter({ hasText: "Extended until 1 January 2099" })).toBeVisible();

  await reviews.filter({ hasText: "Awaiting decision" }).getByRole("button", { name: "Decide" }).click();
  await dialog.getByRole("radio", { name: "Extend probation" }).click();
  await dialog.getByRole("textbox", { name: "Extend until" }).fill("2100-01-01");
  await dialog.getByRole("radio", { name: "Do not confirm" }).click();
  await expect.element(dialog).toHaveTextContent("Ending the employment is a separate step.");
  await dialog.getByRole("radio", { name: "Confirm", exact: true }).click();
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Meets expectations");
  await decide();
  await expect.element(reviews.filter({ hasText: "Confirmed" })).toBeVisible();
  await expect.element(reviews.getByRole("button")).not.toBeInTheDocument();
  expect(sent("POST /probation-reviews/*/decide")).toEqual([
    { decision: "extended", extendedTo: "2099-01-01", reasonCode: "needs_more_time" },
    { decision: "confirmed", reasonCode: "meets_expectations" },
  ]);
});
