import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { renderPage } from "../../tests/render";

beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-06-07T07:00:00Z"), toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

async function review(name: string, as = "manager") {
  const opened = await renderPage("/leave/approvals", { as });
  const row = opened.page.getByRole("row", { name });
  await row.getByRole("button", { name: "Review" }).click();
  return { ...opened, row, dialog: opened.page.getByRole("dialog") };
}

test("the search finds people and types of leave", async () => {
  const { page } = await renderPage("/leave/approvals", { as: "manager" });
  await expect.element(page.getByText("Results: 8")).toBeVisible();
  const search = page.getByRole("textbox", { name: "Search by name or type" });
  await search.fill("samer");
  await expect.element(page.getByText("Results: 1")).toBeVisible();
  await search.fill("SICK");
  await expect.element(page.getByRole("row", { name: "Mirna Kababeh" })).toBeVisible();
  await search.fill("nobody");
  await expect.element(page.getByText("No request matches")).toBeVisible();
});

test("a request is approved after a look at the balance and the team, and leaves the list", async () => {
  const { page, row, dialog, sent } = await review("Shaza Masalmeh");
  await expect.element(dialog).toHaveTextContent(/→ .* after approval/);
  await expect.element(dialog).toHaveTextContent("Coverage warning");
  await expect.element(dialog.getByRole("list", { name: "Who else is away" })).toHaveTextContent("Fatima Nouri");
  await dialog.getByRole("button", { name: "Approve" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  await expect.element(row).not.toBeInTheDocument();
  await expect.element(page.getByText("Results: 7")).toBeVisible();
  expect(sent("POST /leave-requests/*/approve")).toEqual([{}]);
});

test("a rejection needs a reason, and can be thought over", async () => {
  const { row, dialog, sent } = await review("Samer Deeb");
  await dialog.getByRole("button", { name: "Reject" }).click();
  await dialog.getByRole("button", { name: "Cancel" }).click();
  await expect.element(dialog).toHaveTextContent("Before you approve");
  await userEvent.keyboard("{Escape}");
  await expect.element(row.getByRole("button", { name: "Review" })).toHaveFocus();

  await userEvent.keyboard("{Enter}");
  await dialog.getByRole("button", { name: "Reject" }).click();
  await dialog.getByRole("button", { name: "Reject" }).click();
  await expect.element(dialog).toHaveTextContent("Choose a reason");
  await dialog.getByRole("combobox").selectOptions("Work deadline");
  await dialog.getByRole("button", { name: "Reject" }).click();
  await expect.element(row).not.toBeInTheDocument();
  expect(sent("POST /leave-requests/*/reject")).toEqual([{ reasonCode: "work_deadline" }]);
});

test("who decides too late learns it, and gets the list as it is now", async () => {
  const { server, dialog } = await review("Samer Deeb");
  server.control({ next: { method: "POST", path: "/leave-requests/*/approve", code: "VERSION_MISMATCH" } });
  await dialog.getByRole("button", { name: "Approve" }).click();
  await dialog.getByRole("button", { name: "Load the latest version" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
});

test("what is asked for meanwhile joins the list by itself", async () => {
  const { page, server } = await renderPage("/leave/approvals", { as: "manager" });
  await expect.element(page.getByText("Results: 8")).toBeVisible();
  server.control({ busy: true });
  await expect.element(page.getByText("Results: 63")).toBeVisible();
});

test("a report about somebody's health is for those who may read it", async () => {
  const { dialog } = await review("Mirna Kababeh");
  await expect.element(dialog).toHaveTextContent("A report is attached. Only those allowed");
  expect(dialog.getByRole("button", { name: "Open attachment" }).elements()).toEqual([]);
});

test("HR opens the report", async () => {
  const { dialog } = await review("Kinda Ballan", "hr");
  await expect.element(dialog.getByRole("button", { name: "Open attachment 1" })).toBeVisible();
});

test("who approves no leave is told so, and nothing is read", async () => {
  const { page, sent } = await renderPage("/leave/approvals", { as: "employee" });
  await expect.element(page.getByText("You may not approve leave.")).toBeVisible();
  expect(sent("GET /leave-requests")).toEqual([]);
});
