/*
 * Drives the inbox in a real browser, signed in as different roles, and checks how tabs, list and
 * detail react to what the user, colleagues and the server do. Races are staged in a fixed order:
 * hold an answer back, press the button, change something else, then release the answer. A
 * colleague's calls go straight to the API, so the page has to notice their effects by itself.
 * Checks on plain arrays read the page once, so they are polled or placed after a check that
 * waits.
 */
import { expect, onTestFinished, test } from "vitest";
import { page as screen } from "vitest/browser";
import { renderPage } from "../../../tests/render";
import type { Request } from "../../contracts/requests";
import type { WorkItem } from "../../contracts/work-items";

/**
 * Opens the inbox as the given role and adds finders for its list, rows and tabs. The finders look
 * the element up again at each use, so they stay valid when another tab brings another list.
 */
const open = async (as: string) => {
  const opened = await renderPage("/inbox", { as });
  const { page } = opened;
  const list = page.getByRole("list", { name: "Inbox" });
  return {
    ...opened,
    list,
    // Matches the start of the name, since more text may follow a row's title. The name goes into
    // the pattern unescaped, so characters such as brackets would act as pattern syntax.
    item: (name: string) => list.getByRole("button", { name: new RegExp(`^${name}`) }),
    tab: (name: string) => page.getByRole("tab", { name }),
  };
};

test("the first tab with something to do opens; nobody sees a service desk that is not theirs", async () => {
  const { page, server, list, tab } = await open("it");
  await expect.element(tab("Awaiting your decision")).toHaveAttribute("aria-selected", "true");
  // No tab has been pressed yet, so the page still follows the counts, and the new item moves the
  // selection by itself.
  server.control({ workItem: { to: "it@acme.example", titleKey: "inbox.expiry.document" } });
  await expect.element(tab("To do")).toHaveAttribute("aria-selected", "true");
  await expect.element(list).toHaveTextContent("A document needs renewing");
  // The desk tab is filtered out for a user who has neither the permission nor a desk item. This
  // reads the page once, so it must come after the waiting checks.
  expect(page.getByRole("tab").all()).toHaveLength(3);
});

test("a list is narrowed to a type, which takes what stood beside it away", async () => {
  const { page, list, item } = await open("hr");
  await item("Raed Hassan · Leave").click();
  await expect.element(page.getByRole("heading", { name: "Raed Hassan · Leave" })).toBeVisible();

  // A filter's text is the type's name and its count, so "Letter 3" must leave three rows.
  // Changing the type also clears the selection, which is why the pane returns to its prompt.
  await page.getByText("Letter 3").click();
  await expect.poll(() => list.getByRole("listitem").all().length).toBe(3);
  await expect.element(page.getByText("Pick an item from the list")).toBeVisible();
});

test("what others decide leaves the list by itself, and the last decision leaves the user on their tab", async () => {
  const { page, server, colleague, list, tab } = await open("executive");
  // Gives another tab something to do, so there is a place to be led to once the decisions run
  // out.
  server.control({ workItem: { to: "executive@acme.example" } });
  // The count follows the label in the markup with no space between them, hence "To do1".
  await expect.element(tab("To do")).toHaveTextContent("To do1");

  const phone = await colleague("executive");
  const items: WorkItem[] = (await phone("GET /me/work-items?status=open&limit=100")).data;
  // Leaves out the first request that can be decided here, so one row remains for the user after
  // the colleague has rejected the others.
  const [, ...others] = items.filter(({ requestId, requestType }) => requestId && requestType !== "ticket");
  // The bulk call needs the current version of each request. The reads start together here and are
  // awaited together below.
  const versions = others.map(async ({ requestId }) => ({
    requestId,
    version: ((await phone(`GET /requests/${requestId}`)) as Request).version,
  }));
  await phone("POST /requests/bulk-decide", {
    items: await Promise.all(versions),
    decision: "reject",
    reasonCode: "policy",
  });
  await expect.poll(() => list.getByRole("listitem").all().length).toBe(1);

  // Opening an item fixes this tab as the chosen one. From then on the item under "To do" cannot
  // draw the user away when this list becomes empty.
  await list.getByRole("button").first().click();
  await page.getByRole("button", { name: "Reject" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Other");
  // The reason "Other" needs details, so this first press must keep the dialog open with a
  // message. The second press, after the text is filled in, goes through.
  await dialog.getByRole("button", { name: "Reject" }).click();
  await expect.element(dialog).toHaveTextContent("Write the reason in a few words.");
  await dialog.getByRole("textbox", { name: "Reason details" }).fill("Next year");
  await dialog.getByRole("button", { name: "Reject" }).click();
  await expect.element(page.getByText("Nothing waits for you")).toBeVisible();
  await expect.element(tab("Awaiting your decision")).toHaveAttribute("aria-selected", "true");
});

test("a decision whose answer is slow leaves the item that was opened meanwhile", async () => {
  const { page, hold, item } = await open("manager");
  // Set before the press, so that the approval is still waiting when the second item is opened.
  const answer = hold("POST /requests/*/approve");
  const decided = item("Shaza Masalmeh · Leave");
  await decided.click();
  await page.getByRole("button", { name: "Approve" }).click();
  await item("Simon Azar · Advance").click();
  answer();
  // Waiting for the row to leave shows that the late answer has arrived. Closing compares ids: the
  // selection is now Simon Azar's item, not the decided one, so it stays.
  await expect.element(decided).not.toBeInTheDocument();
  await expect.element(page.getByRole("heading", { name: "Simon Azar · Advance" })).toBeVisible();
});

test("many requests are approved at once, and those that changed meanwhile stay", async () => {
  const { page, colleague, hold, sent } = await open("manager");
  await page.getByRole("button", { name: "Decide several at once" }).click();
  await page.getByRole("button", { name: /^Overtime/ }).click();
  const rows = page.getByRole("list", { name: "Overtime" }).getByRole("listitem");
  await expect.element(rows.first()).toBeVisible();
  // Read once, after the first row is visible; the button's label and the final message are both
  // derived from this number.
  const all = rows.all().length;
  await page.getByRole("checkbox", { name: "Select all" }).click();

  // The bulk approval is held while one of its requests is returned through another session of the
  // same manager. That one can no longer be approved, so with 5 rows the message would say 4
  // decided and 1 not.
  const answer = hold("POST /requests/bulk-decide");
  await page.getByRole("button", { name: `Approve selected (${all})` }).click();
  const phone = await colleague("manager");
  const { data } = await phone("GET /requests?type=overtime&awaitingMe=true");
  await phone(`POST /requests/${data[0].id}/return`, { version: data[0].version, reasonCode: "missing_info" });
  answer();
  await expect.element(page.getByRole("status")).toHaveTextContent(`${all - 1} decided, 1 did not go through.`);
  // An expected array must match in length too, so this also proves that one bulk call was sent
  // and not one per request.
  expect(sent("POST /requests/bulk-decide")).toMatchObject([{ decision: "approve" }]);
});

test("an item that a colleague has just taken says so", async () => {
  const { page, hold, colleague, list, tab } = await open("hr");
  await tab("Service desk").click();
  const row = list.getByRole("listitem").filter({ hasText: "Tasnim Khayat" });
  await expect.element(row).toBeVisible();
  const recruiter = await colleague("recruiter");
  // Read before the user presses, while the tickets are still free. The loop below takes them all,
  // so it need not work out which one belongs to the row under test.
  const items: WorkItem[] = (await recruiter("GET /me/work-items?requestType=ticket&claimed=none")).data;
  const answer = hold("POST /me/work-items/*/claim");
  await row.getByRole("button", { name: "Item actions" }).click();
  await page.getByRole("menuitem", { name: "I'll take it" }).click();
  for (const { id, version } of items) await recruiter(`POST /me/work-items/${id}/claim`, { version });
  answer();
  // Looked for inside the row, because the list hands an error just to the row whose item was in
  // the last move.
  await expect.element(row.getByRole("alert")).toHaveTextContent("Someone else has already taken this item.");
  await expect.element(row).toHaveTextContent("With someone else");
});

test("a task that is done leaves the list; one that somebody else has done says so", async () => {
  const { page, server, colleague, item, tab } = await open("hr");
  // Two tasks are needed: one for the user to finish, and one for somebody else to finish while it
  // is open here.
  for (const titleKey of ["inbox.expiry.document", "inbox.expiry.contract"])
    server.control({ workItem: { to: "hr@acme.example", closableByUser: true, titleKey } });
  await tab("To do").click();
  await item("A document needs renewing").click();
  await page.getByRole("button", { name: "Done", exact: true }).click();
  // Waiting for the prompt first matters: the absence checked next would also hold before the
  // answer has come. The user's own "Done" clears the selection, so no notice appears.
  await expect.element(page.getByText("Pick an item from the list")).toBeVisible();
  await expect.element(page.getByText("no longer yours")).not.toBeInTheDocument();

  await item("An employment contract is ending").click();
  const phone = await colleague("hr");
  // The first task is already done, so the open one that is left is the one on screen. Its id
  // stays selected while the item leaves the list, and that combination brings up the notice.
  const { data } = await phone("GET /me/work-items?kind=task&status=open");
  await phone(`POST /me/work-items/${data[0].id}/done`, { version: data[0].version });
  await expect.element(page.getByText("no longer yours")).toBeVisible();
});

test("when a service desk goes with its last item, another tab opens", async () => {
  const { page, server, item, tab } = await open("employee");
  // This user has no desk tab by permission; the ticket item alone makes it appear.
  server.control({ workItem: { to: "employee@acme.example", requestType: "ticket", closableByUser: true } });
  await tab("Service desk").click();
  await item("A document needs renewing").click();
  await page.getByRole("button", { name: "Done", exact: true }).click();
  // With its last item gone the desk is no longer among the tabs, so the earlier choice finds no
  // match and the page falls back to the counts, and then to decisions.
  await expect.element(tab("Service desk")).not.toBeInTheDocument();
  await expect.element(tab("Awaiting your decision")).toHaveAttribute("aria-selected", "true");
});

test("on a phone, an item opens on a page of its own, from which people come back to their place", async () => {
  await screen.viewport(390, 844);
  // Registered before anything can fail, so that later tests get the wide layout back even if this
  // one breaks off.
  onTestFinished(() => screen.viewport(1280, 800));
  const { page, item, tab } = await open("hr");
  await tab("Service desk").click();
  const ticket = item("Tasnim Khayat · Ticket"); // the list of the last tab holds something else of hers
  await expect.element(ticket).toBeVisible();
  (ticket.element() as HTMLElement).click(); // gives no focus, like a press in Safari
  await expect.element(page.getByRole("heading", { name: "Tasnim Khayat · Ticket" })).toBeVisible();
  await page.getByRole("link", { name: "Inbox" }).first().click();
  await expect.element(tab("Service desk")).toHaveAttribute("aria-selected", "true");
  // The item was pressed in the list, so the list stayed mounted behind the item's page and the
  // same row is there to hold the focus.
  await expect.element(ticket).toHaveFocus();
});

test("whoever goes back from where a notification led finds the tab again", async () => {
  const { page, router, tab } = await open("employee");
  await tab("For your information").click();
  await page
    .getByRole("button", { name: /^Your leave/ })
    .first()
    .click();
  await expect.element(page.getByRole("heading", { name: "My attendance" })).toBeVisible();
  // Goes back through history rather than by a link, so the tab has to come from what the inbox
  // has kept and not from a fresh press.
  router.history.back();
  await expect.element(tab("For your information")).toHaveAttribute("aria-selected", "true");
  await page.getByRole("button", { name: "Mark all read" }).click();
  await expect.element(page.getByRole("img", { name: "New notifications" })).not.toBeInTheDocument();
});

test("a dialog of the inbox goes with it when the way back leads to an item", async () => {
  const { page, router, list } = await open("manager");
  // The item is opened by its address and not from the list, so no pressed id is recorded. Going
  // back to it later therefore unmounts the inbox, and the dialog with it, instead of keeping the
  // list behind the item.
  const id = (await (await fetch("/api/v1/me/work-items")).json()).data[0].id;
  await router.navigate({ to: "/inbox/$workItemId", params: { workItemId: id } });
  await page.getByRole("main").getByRole("link", { name: "Inbox" }).first().click();
  await expect.element(list.getByRole("listitem").first()).toBeVisible();
  await page.getByRole("button", { name: "Decide several at once" }).click();
  await page.getByRole("button", { name: /^Overtime/ }).click();
  await page.getByRole("checkbox", { name: "Select all" }).click();
  await page.getByRole("button", { name: /^Reject/ }).click();
  await expect.element(page.getByRole("dialog")).toBeVisible();
  router.history.back();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("who comes to the inbox again reads it anew: on a bus, news may have been missed", async () => {
  const { router, sent, list } = await open("manager");
  // Counts the reads of the list and of the tab counts. Both must grow, for example from [1, 1] to
  // [2, 2]; one of them alone is not enough.
  const reads = () => [sent("GET /me/work-items").length, sent("GET /me/work-items/counts").length];
  await expect.element(list.getByRole("listitem").first()).toBeVisible();
  const before = reads();
  await router.navigate({ to: "/leave" });
  // Makes sure the inbox has really gone before the return, so that the return is a new visit.
  await expect.element(list).not.toBeInTheDocument();
  await router.navigate({ to: "/inbox" });
  await expect.poll(() => reads().every((times, index) => times > (before[index] ?? 0))).toBe(true);
});

test("when the line fails, what was read stays, with a way to try again", async () => {
  const { page, server, list } = await open("manager");
  await expect.element(list.getByRole("listitem").first()).toBeVisible();
  // The failure is set up before the event, since the event sets off the reading that is meant to
  // fail. It applies to the next call, so "Try again" succeeds.
  server.control({ next: { method: "GET", path: "/me/work-items", status: 503, code: "INTERNAL_ERROR" } });
  server.control({ event: { type: "requests.request.changed" } });
  await expect.element(page.getByRole("alert")).toBeVisible();
  // The alert and the old rows must be there together: a failed refresh may not empty the list.
  await expect.element(list.getByRole("listitem").first()).toBeVisible();
  await page.getByRole("button", { name: "Try again" }).click();
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
});
