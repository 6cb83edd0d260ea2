import { expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { employeeIdOf, renderFile } from "../../../tests/employee-file";

async function openCustody(person: Parameters<typeof renderFile>[0], options: Parameters<typeof renderFile>[1] = {}) {
  const opened = await renderFile(person, { tab: "custody", ...options });
  const { page } = opened;
  const dialog = page.getByRole("dialog");
  const rows = (list: "Holding now" | "Past") => page.getByRole("list", { name: list }).getByRole("listitem");
  const press = (name: string) => dialog.getByRole("button", { name }).click();
  const act = async (row: ReturnType<typeof rows>, action: string) => {
    await row.getByRole("button", { name: "More actions" }).click();
    await page.getByRole("menuitem", { name: action }).click();
  };
  return { ...opened, dialog, rows, press, act };
}

const form = (name = "signed.pdf", text = "%PDF-1.4") => new File([text], name, { type: "application/pdf" });
async function attach(file: File) {
  const field = () => document.querySelector<HTMLElement>("[role=dialog] input[type=file]");
  await expect.poll(field).not.toBeNull();
  await userEvent.upload(field() as HTMLElement, file);
}

test("a laptop is given to somebody, confirmed on paper and taken back", async () => {
  const { page, sent, dialog, rows, press } = await openCustody("executive");
  await expect.element(page.getByText("Holds nothing from the company.")).toBeVisible();
  await page.getByRole("button", { name: "Issue item" }).click();
  await press("Issue");
  await expect.poll(() => dialog.getByText("This field is required.").all()).toHaveLength(2);

  await dialog.getByRole("combobox", { name: "Item" }).fill("laptop");
  await page.getByRole("option", { name: "Laptop ·" }).first().click();
  await expect.element(dialog.getByRole("combobox", { name: "Condition at issue" })).toHaveValue("used");
  await dialog.getByRole("textbox", { name: "Note" }).fill(" With its bag ");
  await press("Issue");
  const laptop = rows("Holding now").filter({ hasText: "Laptop" });
  await expect.element(laptop).toHaveTextContent("Awaiting confirmation");
  expect(sent("POST /custody/items/*/issue")).toEqual([
    { employeeId: employeeIdOf("executive"), quantity: 1, condition: "used", note: "With its bag" },
  ]);

  await laptop.getByRole("button", { name: "Upload signed form" }).click();
  await press("Upload and confirm");
  await expect.element(dialog.getByText("This field is required.")).toBeVisible();
  await attach(form());
  await press("Upload and confirm");
  await expect.element(laptop).toHaveTextContent("by signed form");

  await laptop.getByRole("button", { name: "Take back" }).click();
  await press("Received");
  await expect.element(dialog.getByText("This field is required.")).toBeVisible();
  await dialog.getByRole("combobox", { name: "Condition at return" }).selectOptions("Needs repair");
  await press("Received");
  await expect.element(rows("Past")).toHaveTextContent("(Needs repair)");
  await expect.element(page.getByText("Holds nothing from the company.")).toBeVisible();
  expect(sent("POST /custody/assignments/*/return")).toEqual([{ condition: "needs_repair" }]);
});

test("a stock is shared out in whole pieces of what is left", async () => {
  const { page, sent, dialog, press } = await openCustody("executive");
  await page.getByRole("button", { name: "Issue item" }).click();
  await dialog.getByRole("combobox", { name: "Item" }).fill("shoes");
  await page.getByRole("option", { name: "Safety shoes" }).click();
  const quantity = dialog.getByRole("textbox", { name: "Quantity" });
  const left = Number(/(\d+) left/.exec(dialog.element().textContent ?? "")?.[1]);
  const wrong = dialog.getByText("Enter a whole number from 1 to what is left.");
  for (const typed of ["", "0", "1.5", String(left + 1)]) {
    await quantity.fill(typed);
    await press("Issue");
    await expect.element(wrong).toBeVisible();
  }
  await quantity.fill(String(left));
  await expect.element(wrong).not.toBeInTheDocument();
  await press("Issue");
  await expect.element(dialog).not.toBeInTheDocument();
  expect(sent("POST /custody/items/*/issue")).toMatchObject([{ quantity: left }]);
});

test("a scan is stored once, however often its line is refused", async () => {
  const { server, sent, dialog, rows, press } = await openCustody("employee");
  await rows("Holding now").getByRole("button", { name: "Upload signed form" }).click();
  server.control({
    next: { method: "POST", path: "/custody/assignments/*/acknowledge-paper", status: 503, code: "INTERNAL", times: 2 },
  });
  const uploads = () => sent("POST /files").length;
  await attach(form());
  await press("Upload and confirm");
  await expect.element(dialog.getByRole("alert")).toBeVisible();
  await press("Upload and confirm");
  await expect.poll(() => sent("POST /custody/assignments/*/acknowledge-paper").length).toBe(2);
  expect(uploads()).toBe(1);
  await dialog.getByRole("button", { name: "Clear" }).click();
  await attach(form("better.pdf"));
  await press("Upload and confirm");
  await expect.element(dialog).not.toBeInTheDocument();
  expect(uploads()).toBe(2);
});

test("an item is passed on to a colleague, for a reason", async () => {
  const { page, sent, dialog, rows, press, act } = await openCustody("employee");
  await act(rows("Holding now").filter({ hasText: "Laptop" }), "Transfer");
  await press("Transfer");
  await expect.element(dialog.getByText("Choose a reason from the list.")).toBeVisible();
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Other");
  await press("Transfer");
  await expect.element(dialog.getByText("Write the reason in a few words.")).toBeVisible();
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Team change");
  await dialog.getByRole("combobox", { name: "To" }).fill("samer deeb");
  await expect.element(page.getByText("No one matches that name.")).toBeVisible(); // they have it already
  await dialog.getByRole("combobox", { name: "To" }).fill("a");
  await page.getByRole("option", { name: "·" }).first().click();
  await press("Transfer");
  await expect.element(rows("Past").filter({ hasText: "Laptop" })).toHaveTextContent("Transferred");
  expect(sent("POST /custody/assignments/*/transfer")).toEqual([
    { toEmployeeId: expect.any(String), reasonCode: "team_change" },
  ]);
});

test("what is lost is deducted in the currency that the item is valued in", async () => {
  const { hold, sent, dialog, rows, press } = await openCustody("lostTool");
  const answer = hold("GET /custody/items");
  await rows("Holding now").getByRole("button", { name: "Settle" }).click();
  const currency = dialog.getByRole("combobox", { name: "Currency" });
  const amount = dialog.getByRole("textbox", { name: "Amount" });
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Lost");
  await amount.fill("1.23456");
  await press("Record the deduction");
  await expect.element(dialog.getByText("Enter an amount above zero, with at most four decimals.")).toBeVisible();
  await amount.fill("45.5");
  await press("Record the deduction");
  await expect.element(dialog.getByText("This field is required.")).toBeVisible(); // nobody knows the currency yet
  expect(sent("POST /custody/assignments/*/settle")).toEqual([]);
  answer();
  await expect.element(currency).toHaveValue("USD");
  await press("Record the deduction");
  await expect.element(rows("Past").filter({ hasText: "Settled by deduction" })).toHaveTextContent("45.50");
  expect(sent("POST /custody/assignments/*/settle")).toEqual([
    { kind: "deducted", amount: "45.5", currency: "USD", reasonCode: "lost" },
  ]);
});

test("only who may forgive a loss can, for reasons of its own", async () => {
  const hr = await openCustody("lostTool");
  await hr.rows("Holding now").getByRole("button", { name: "Settle" }).click();
  await expect.element(hr.dialog.getByRole("textbox", { name: "Amount" })).toBeVisible();
  expect(hr.dialog.getByText("Waiver", { exact: true }).all()).toHaveLength(0);
  await hr.page.unmount();

  const { sent, dialog, rows, press } = await openCustody("lostTool", { as: "admin" });
  await rows("Holding now").getByRole("button", { name: "Settle" }).click();
  const reason = dialog.getByRole("combobox", { name: "Reason" });
  await reason.selectOptions("Lost");
  await dialog.getByText("Waiver", { exact: true }).click();
  await expect.element(reason).toHaveValue("");
  await reason.selectOptions("Normal wear");
  await press("Record the waiver");
  await expect.element(rows("Past")).toHaveTextContent("Settled by waiver");
  expect(sent("POST /custody/assignments/*/settle")).toEqual([{ kind: "waived", reasonCode: "normal_wear" }]);
});

test("what somebody kept when they left still comes back, and nothing more is given to them", async () => {
  const { page, rows, dialog, press } = await openCustody("leftWithTool");
  await expect.element(page.getByText("This employee is archived.")).toBeVisible();
  await rows("Holding now").getByRole("button", { name: "Take back" }).click();
  expect(page.getByRole("button", { name: "Issue item" }).all()).toHaveLength(0);
  await dialog.getByRole("combobox", { name: "Condition at return" }).selectOptions("Used");
  await press("Received");
  await expect.element(rows("Past")).toHaveTextContent("Returned");
});

test("employees see what they have, print its form and change nothing", async () => {
  const { page, dialog, rows } = await openCustody("employee", { as: "employee" });
  const laptop = rows("Holding now").filter({ hasText: "Laptop" });
  await laptop.getByRole("button", { name: "More actions" }).click();
  await expect.element(page.getByRole("menuitem", { name: "Issue form" })).toBeVisible();
  expect(
    page
      .getByRole("menuitem")
      .elements()
      .map(({ textContent }) => textContent),
  ).toEqual(["Issue form", "Return form"]);
  await page.getByRole("menuitem", { name: "Issue form" }).click();
  const paper = () => dialog.getByTitle("Custody issue form").element() as HTMLIFrameElement;
  await expect.poll(() => paper().contentDocument?.body.textContent).toContain("Samer Deeb");
});

test("a custodian gives out and takes back without any right over the rest", async () => {
  const { page, rows } = await openCustody("employee", { as: "it" });
  const laptop = rows("Holding now").filter({ hasText: "Laptop" });
  await expect.element(laptop.getByRole("button", { name: "Take back" })).toBeVisible();
  await expect.element(page.getByRole("button", { name: "Issue item" })).toBeVisible();
});
