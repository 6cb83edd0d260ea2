import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { renderPage } from "../../tests/render";
import type { LeaveRequest } from "../contracts/leave-requests";

// A Sunday in a month without a public holiday after it.
beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-06-07T07:00:00Z"), toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

async function askForLeave() {
  const opened = await renderPage("/leave", { as: "employee" });
  const { page } = opened;
  await page.getByRole("button", { name: "Request leave" }).click();
  const dialog = page.getByRole("dialog");
  const choose = async (type: string, from: string, to: string) => {
    await dialog.getByRole("combobox", { name: "Leave type" }).selectOptions(type);
    await dialog.getByRole("textbox", { name: "From" }).fill(from);
    await dialog.getByRole("textbox", { name: "To (last" }).fill(to);
    await userEvent.tab();
  };
  const send = () => dialog.getByRole("button", { name: "Send request" }).click();
  return { ...opened, dialog, choose, send };
}

test("what a leave costs shows while it is chosen; once sent it waits in the list, and in the balance", async () => {
  const { page, dialog, choose, send, sent } = await askForLeave();
  await choose("Annual leave", "2026-08-02", "2026-08-08");
  const preview = dialog.getByRole("region", { name: "What will be counted" });
  await expect.element(preview).toHaveTextContent("5 days from the balance");
  await expect.element(preview).toHaveTextContent("7 August 2026 (weekly rest)، 8 August 2026 (weekly rest)");
  await dialog.getByRole("textbox", { name: "Note" }).fill("Wedding");
  await send();

  await expect.element(dialog).not.toBeInTheDocument();
  const row = page.getByRole("listitem").filter({ hasText: "2 August 2026 to 8 August 2026 · 5 days" });
  await expect.element(row).toHaveTextContent("Awaiting approval");
  expect(sent("POST /me/leave-requests")).toEqual([
    {
      leaveTypeId: expect.any(String),
      startDate: "2026-08-02",
      endDate: "2026-08-08",
      note: "Wedding",
      showTypeToColleagues: false,
    },
  ]);
});

test("hours of a day are asked for by their times", async () => {
  const { dialog, send, sent } = await askForLeave();
  await dialog.getByRole("combobox", { name: "Leave type" }).selectOptions("Hours off");
  await dialog.getByRole("textbox", { name: "Day" }).fill("2026-08-02");
  await dialog.getByRole("spinbutton", { name: "From" }).click();
  await userEvent.keyboard("1000");
  await dialog.getByRole("spinbutton", { name: "To" }).click();
  await userEvent.keyboard("1200");
  await expect.element(dialog).toHaveTextContent("2 h = 0.25 day");
  await send();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(sent("POST /me/leave-requests")).toMatchObject([
    { startDate: "2026-08-02", endDate: "2026-08-02", startTime: "10:00", endTime: "12:00" },
  ]);
});

test("booked behind a gateway's error, closed and asked for again in the same way, it is one request", async () => {
  const { page, server, dialog, choose, send } = await askForLeave();
  server.control({ next: { method: "POST", path: "/me/leave-requests", drop: true, status: 504 } });
  await choose("Annual leave", "2026-08-02", "2026-08-03");
  await expect.element(dialog).toHaveTextContent("2 days from the balance");
  await send();
  await expect.element(dialog.getByRole("alert")).toBeVisible();
  await dialog.getByRole("button", { name: "Cancel" }).click();

  await page.getByRole("button", { name: "Request leave" }).click();
  await choose("Annual leave", "2026-08-02", "2026-08-03");
  await send();
  await expect.element(dialog).not.toBeInTheDocument();
  await expect.element(page.getByText("2 August 2026 to 3 August 2026 · 2 days")).toBeVisible();
});

test("after a lost answer everything is still there, and sent again it is one request with one report", async () => {
  const { page, server, dialog, choose, send, sent } = await askForLeave();
  await choose("Sick leave", "2026-08-02", "2026-08-04");
  await expect.element(dialog).toHaveTextContent("This leave needs an attachment");
  await send();
  await expect.element(dialog.getByRole("alert")).toHaveTextContent("This leave needs an attachment");

  const report = new File(["%PDF-1.4"], "report.pdf", { type: "application/pdf" });
  await userEvent.upload(document.querySelector("input[type=file]") as HTMLElement, report);
  server.control({ next: { method: "POST", path: "/me/leave-requests", drop: true } });
  await send();
  await expect.element(dialog.getByRole("alert")).toHaveTextContent("We could not reach the server");
  await expect.element(dialog.getByText("report.pdf")).toBeVisible();
  await send();

  await expect.element(dialog).not.toBeInTheDocument();
  await expect.element(page.getByText("2 August 2026 to 4 August 2026 · 3 days")).toBeVisible();
  expect(sent("POST /files")).toHaveLength(1);
  expect(sent("POST /me/leave-requests").at(-1)).toMatchObject({ attachmentFileIds: [expect.any(String)] });
});

test("the form says what is missing, and the server what stands against the leave", async () => {
  const { dialog, choose, send, sent } = await askForLeave();
  await send();
  expect(dialog.getByText("This field is required.").elements()).toHaveLength(3);

  await choose("Annual leave", "2026-10-25", "2026-12-03");
  await expect.element(dialog).toHaveTextContent("Your balance does not cover this request.");
  await send();
  await expect.element(dialog.getByRole("alert")).toHaveTextContent("balance");

  await choose("Annual leave", "2026-07-19", "2026-07-20"); // within a request that waits
  await expect.element(dialog).toHaveTextContent("Another leave already covers some of these days.");
  expect(sent("POST /me/leave-requests")).toHaveLength(1);
});

test("a request that waits is withdrawn, and approved leave to come is cancelled", async () => {
  const { page } = await renderPage("/leave", { as: "employee" });
  const rowOf = (facts: string) => page.getByRole("listitem").filter({ hasText: facts });
  const waiting = rowOf("· 4 days").filter({ hasText: "Awaiting approval" });
  await waiting.getByRole("button", { name: "Withdraw" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Withdraw" }).click();
  await expect.element(rowOf("· 4 days")).toHaveTextContent("Withdrawn");
  await expect.element(waiting).not.toBeInTheDocument();

  const actions = page.getByRole("button", { name: "More actions" }); // only leave to come has some
  await actions.click();
  await page.getByRole("menuitem", { name: "Cancel leave" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Cancel leave" }).click();
  await expect.element(actions).not.toBeInTheDocument();
  await expect.element(page.getByText(/reserved 0 · pending 0/).first()).toBeVisible();
});

test("a decision shows on the open page, and the days are back in the balance", async () => {
  const { page, colleague } = await renderPage("/leave", { as: "employee" });
  const row = page.getByRole("listitem").filter({ hasText: "· 4 days" });
  await expect.element(row).toHaveTextContent("Awaiting approval");
  await expect.element(page.getByText(/pending [1-9]/)).toBeVisible();
  const phone = await colleague("employee");
  const mine: LeaveRequest[] = (await phone("GET /me/leave-requests?limit=100")).data;
  const { id, version } = mine.find(({ days }) => Number(days) === 4) as LeaveRequest;
  const manager = await colleague("manager");
  await manager(`POST /leave-requests/${id}/reject`, { version, reasonCode: "work_deadline" });
  await expect.element(row).toHaveTextContent("Rejected: Work deadline");
  await expect.element(page.getByText(/pending [1-9]/)).not.toBeInTheDocument();
});

test("leave that came back says so, and leads to why and to sending it again", async () => {
  const { page } = await renderPage("/leave", { as: "employee" });
  const returned = page.getByRole("listitem", { name: "Pilgrimage leave" });
  await expect.element(returned).toHaveTextContent("Returned for changes");
  await returned.getByRole("link", { name: "Send it again" }).click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("Missing document");
  await page.getByRole("button", { name: "Send it again" }).click();
  await expect.element(page.getByText("The request waits for «HR»")).toBeVisible();
});

test("each balance says what it is made of", async () => {
  const { page } = await renderPage("/leave", { as: "employee" });
  await page.getByRole("button", { name: "Why? Annual leave balance" }).click();
  const lines = page.getByRole("dialog").getByRole("list", { name: "Balance lines" });
  await expect.element(lines).toHaveTextContent("Accrued for May 2026");
  await expect.element(lines).toHaveTextContent(/Opening balance on 31 December 2025\+/);
});

test("who is no employee has no leave", async () => {
  const { page } = await renderPage("/leave", { as: "admin" });
  await expect.element(page.getByText("Your account is not linked to an employee file")).toBeVisible();
  expect(page.getByRole("button", { name: "Request leave" }).elements()).toEqual([]);
});
