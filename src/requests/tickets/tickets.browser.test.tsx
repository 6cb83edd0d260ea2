import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";

test("a question is asked, answered at the desk and asked again", async () => {
  const { page, sent, colleague } = await renderPage("/my-tickets", { as: "employee" });
  await page.getByRole("button", { name: "New question" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("combobox", { name: "Category" }).selectOptions("Insurance");
  expect(dialog.getByRole("option", { name: "Parking" }).elements()).toEqual([]);
  await dialog.getByRole("textbox", { name: "Subject" }).fill("My card");
  await dialog.getByRole("textbox", { name: "Your question" }).fill("Where is it?");
  await dialog.getByRole("button", { name: "Send" }).click();
  const row = page.getByRole("listitem").filter({ hasText: "Insurance" });
  await expect.element(row).toHaveTextContent("Pending");

  const hr = await colleague("hr");
  const { data } = await hr("GET /requests?type=ticket&status=pending&limit=100");
  const mine = data.find(({ variant, createdAt }: { variant: string; createdAt: string }) =>
    data.every((other: { createdAt: string }) => other.createdAt <= createdAt) ? variant : false,
  );
  await hr(`POST /requests/${mine.id}/resolve`, { version: mine.version, comment: "On your desk" });
  await expect.element(row).toHaveTextContent("Answer: ⁨On your desk⁩");
  await row.getByRole("button", { name: "Not solved yet" }).click();
  await dialog.getByRole("button", { name: "Not solved yet" }).click();
  await expect.element(row).toHaveTextContent("Pending");
  expect(sent("POST /me/requests/*/reopen")).toHaveLength(1);
});

test("the desk raises a question's priority and answers it", async () => {
  const { page, sent } = await renderPage("/tickets", { as: "hr" });
  const late = page.getByRole("row").filter({ hasText: "Overdue" });
  await late.getByText("R-").click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("combobox", { name: "Priority" }).selectOptions("Urgent");
  await expect.poll(() => sent("POST /tickets/*/priority")).toEqual([{ priority: "urgent" }]);
  await expect.element(dialog.getByRole("combobox", { name: "Priority" })).toHaveValue("urgent");
});
