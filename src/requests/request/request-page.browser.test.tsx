import { expect, test } from "vitest";
import { renderPage } from "../../../tests/render";
import type { WorkItem } from "../../contracts/work-items";

/** Opens an item of somebody's inbox on its own page. */
async function openItem(as: string, test: (item: WorkItem) => boolean) {
  const opened = await renderPage("/inbox", { as });
  const { data } = await (await opened.colleague(as))("GET /me/work-items?status=open&limit=100");
  const item: WorkItem = data.find(test);
  await opened.router.navigate({ to: "/inbox/$workItemId", params: { workItemId: item.id } });
  return { ...opened, item, call: `/requests/${item.requestId}` };
}
const leave = ({ requestType, kind }: WorkItem) => requestType === "leave" && kind === "step";
const queued = ({ requestType, claimedBy }: WorkItem) => requestType === "mission" && !claimedBy;

test("a decision leads back to the inbox, which says that it is saved", async () => {
  const { page, call, sent } = await openItem("manager", leave);
  await expect.element(page.getByText("after approval")).toBeVisible();
  await page.getByRole("button", { name: "Approve" }).click();
  await expect.element(page.getByRole("status").first()).toHaveTextContent("Your decision is saved");
  expect(sent(`POST ${call}/approve`)).toEqual([{}]);
});

test("who decides too late hears that somebody was faster, and sees how", async () => {
  const { page, call, colleague, hold } = await openItem("finance", queued);
  const approve = page.getByRole("button", { name: "Approve" });
  await expect.element(approve).toBeVisible();
  const other = await colleague("codes");
  const { version } = await other(`GET ${call}`);
  const answer = hold(`POST ${call}/approve`);
  await approve.click();
  await other(`POST ${call}/reject`, { version, reasonCode: "business_need" });
  answer();

  await expect.element(page.getByText("Business need")).toBeVisible();
  await expect.element(page.getByText("Someone else was faster")).toBeVisible();
  await expect.element(approve).not.toBeInTheDocument();
});

test("an advance is approved with the way it is paid", async () => {
  const { page, call, sent } = await openItem("hr", ({ requestType }) => requestType === "advance");
  const approve = page.getByRole("button", { name: "Approve" });
  await expect.element(approve).toBeDisabled();
  await expect.element(page.getByText("800,000")).toBeVisible();
  await page.getByText("Transfer").click();
  await approve.click();
  await expect
    .poll(() => sent(`POST ${call}/approve`))
    .toEqual([{ fields: { disbursementMethod: "transfer", disbursedOn: expect.stringMatching(/^\d{4}-\d\d-\d\d$/) } }]);
});

test("who decides alone says why", async () => {
  const { page, call, sent, server } = await openItem("manager", leave);
  server.control({ next: { method: "POST", path: `${call}/approve`, status: 400, code: "REASON_REQUIRED" } });
  await page.getByRole("button", { name: "Approve" }).click();
  const dialog = page.getByRole("dialog");
  const approve = dialog.getByRole("button", { name: "Approve" });
  await expect.element(approve).toBeDisabled();
  await dialog.getByRole("textbox").fill("Nobody else is here");
  await approve.click();
  await expect.element(page.getByRole("status").first()).toHaveTextContent("Your decision is saved");
  expect(sent(`POST ${call}/approve`)).toEqual([{}, { reason: "Nobody else is here" }]);
});

test("a question at the service desk is taken, answered and closed", async () => {
  const { page, call, sent } = await openItem(
    "hr",
    ({ requestType, claimedBy }) => requestType === "ticket" && !claimedBy,
  );
  await page.getByRole("button", { name: "I'll take it" }).click();
  await expect.element(page.getByRole("button", { name: "Back to the queue" })).toBeVisible();
  await expect.element(page.getByText("كيف بضيف بنتي عالتأمين الصحي؟")).toBeVisible();
  await page.getByRole("button", { name: "Answer and close" }).click();
  await page.getByRole("textbox", { name: "Answer" }).fill("On the second floor");
  await page.getByRole("dialog").getByRole("button", { name: "Answer and close" }).click();
  await expect.element(page.getByRole("heading", { name: "Inbox" })).toBeVisible();
  expect(sent(`POST ${call}/resolve`)).toEqual([{ comment: "On the second floor" }]);
});

test("what one decider tells the others is never sent on the requester's road", async () => {
  // HR has filed this request for an employee, and decides it.
  const opened = await renderPage("/inbox", { as: "hr" });
  const { page, server, router, sent } = opened;
  const filed = { type: "letter", about: "employee@acme.example", by: "hr@acme.example" };
  const { id: requestId } = server.control({ request: filed }) as { id: string };
  await router.navigate({ to: "/requests/$requestId", params: { requestId } });
  await page.getByRole("textbox", { name: "Write a comment" }).fill("Ask finance first");
  await page.getByText("Internal only").click();
  await page.getByRole("button", { name: "Send" }).click();
  await expect.element(page.getByText(/^You.*Internal$/)).toBeVisible();
  await expect.element(page.getByRole("textbox", { name: "Write a comment" })).toHaveValue("");

  await page.getByText("The requester sees it").click();
  await page.getByRole("textbox", { name: "Write a comment" }).fill("It takes a day");
  await page.getByRole("button", { name: "Send" }).click();
  await expect.element(page.getByRole("textbox", { name: "Write a comment" })).toHaveValue("");
  expect(sent(`POST /requests/${requestId}/comments`)).toEqual([{ body: "Ask finance first", visibility: "internal" }]);
  expect(sent(`POST /me/requests/${requestId}/comments`)).toEqual([{ body: "It takes a day" }]);
});

test("a returned request says why, and is sent again; another is withdrawn", async () => {
  const { page, router } = await renderPage("/me/requests", { as: "employee" });
  await page.getByRole("combobox", { name: "Status" }).selectOptions("Returned for changes");
  await page.getByRole("list", { name: "My requests" }).getByRole("link").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("Missing document");
  await expect
    .element(page.getByRole("region", { name: "What was asked for" }))
    .toHaveTextContent(/Pilgrimage leave.*\d+ days/);
  await page.getByRole("button", { name: "Send it again" }).click();
  await expect.element(page.getByText("The request waits for «HR»")).toBeVisible();

  await page.getByRole("button", { name: "Withdraw the request" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Withdraw the request" }).click();
  await expect.element(page.getByText("Withdrawn", { exact: true }).first()).toBeVisible();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  await router.navigate({ to: "/me/requests" });
  await page.getByRole("combobox", { name: "Status" }).selectOptions("All statuses");
  await expect.element(page.getByRole("link", { name: /Withdrawn/ }).first()).toBeVisible();
});

test("a line that fails takes away nothing that was typed", async () => {
  const { page, call, server } = await openItem("manager", leave);
  await page.getByRole("button", { name: "Reject" }).click();
  const text = page.getByRole("dialog").getByRole("textbox");
  await text.fill("The whole team is away");
  server.control({ next: { method: "GET", path: call, status: 503, code: "INTERNAL_ERROR" } });
  server.control({ next: { method: "GET", path: `${call}/context`, status: 503, code: "INTERNAL_ERROR" } });
  server.control({ event: { type: "requests.request.changed" } });
  await expect.element(page.getByText("Try again", { exact: true })).toBeInTheDocument();
  await expect.element(text).toHaveValue("The whole team is away");
});
