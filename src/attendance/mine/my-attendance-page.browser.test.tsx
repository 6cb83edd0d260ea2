import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { renderPage } from "../../../tests/render";

// A Sunday: on the Thursday before it, Samer forgot to punch out.
beforeEach(() => void vi.useFakeTimers({ now: new Date("2026-06-14T08:00:00Z"), toFake: ["Date"] }));
afterEach(() => void vi.useRealTimers());

const openMonth = async () => {
  const opened = await renderPage("/my-attendance", { as: "employee" });
  const days = opened.page.getByRole("list", { name: "My days" });
  return { ...opened, days, forgotten: days.getByRole("listitem", { name: "Thursday 11 June" }) };
};

test("a day says why it counted as it did, and a forgotten punch is asked for with it", async () => {
  const { page, forgotten, sent, server } = await openMonth();
  await expect.element(forgotten).toHaveTextContent("Missing punch");
  await forgotten.getByRole("button", { name: "Why?" }).click();
  await expect.element(forgotten).toHaveTextContent("Only 1 punch on 11 June 2026; one is missing.");

  await forgotten.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Request a correction" }).click();
  const dialog = page.getByRole("dialog");
  await expect.element(dialog).toHaveTextContent("Thursday 11 June");
  const send = dialog.getByRole("button", { name: "Send request" });
  await send.click();
  for (const missing of ["Enter the time.", "Pick a reason from the list."])
    await expect.element(dialog.getByText(missing)).toBeVisible();

  await dialog.getByRole("spinbutton", { name: "Time" }).click();
  await userEvent.keyboard("1605");
  await dialog.getByRole("combobox", { name: "In or out?" }).selectOptions("Out");
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Forgot");
  server.control({ next: { method: "POST", path: "/me/attendance-corrections", drop: true } });
  await send.click();
  await expect.element(dialog.getByRole("alert")).toHaveTextContent("We could not reach the server");
  await send.click();

  await expect.element(dialog).not.toBeInTheDocument();
  const asked = page.getByRole("list", { name: "Correction requests" }).getByRole("listitem");
  await expect.element(asked.filter({ hasText: "Thursday 11 June" })).toHaveTextContent("Awaiting approval");
  expect(await asked.filter({ hasText: "Thursday 11 June" }).all()).toHaveLength(1);
  const body = {
    id: expect.any(String),
    workDate: "2026-06-11",
    kind: "add_punch",
    punchAt: "2026-06-11T13:05:00.000Z",
    direction: "out",
    reasonCode: "forgot",
  };
  expect(sent("POST /me/attendance-corrections")).toEqual([body, body]);
});

test("a wrong punch is picked from its day, and a request that waits can be taken back", async () => {
  const { page, sent } = await openMonth();
  await page.getByRole("button", { name: "Request a correction" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByText("Wrong punch", { exact: true }).click();
  await dialog.getByRole("textbox", { name: "Day" }).fill("2026-06-10");
  await userEvent.tab();
  const punches = dialog.getByRole("combobox", { name: "The wrong punch" });
  await expect.element(punches).toHaveTextContent("Punch device");
  await userEvent.selectOptions(punches, (punches.element() as HTMLSelectElement).options[1]?.value ?? "");
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Other");
  await dialog.getByRole("button", { name: "Send request" }).click();
  await expect.element(dialog.getByText("Write the reason in a few words.")).toBeVisible();
  await dialog.getByRole("textbox", { name: "Note" }).fill("Somebody else's card");
  await dialog.getByRole("button", { name: "Send request" }).click();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(sent("POST /me/attendance-corrections")).toEqual([
    {
      id: expect.any(String),
      workDate: "2026-06-10",
      kind: "void_punch",
      targetPunchId: expect.any(String),
      reasonCode: "other",
      note: "Somebody else's card",
    },
  ]);

  const asked = page.getByRole("listitem").filter({ hasText: "Wednesday 10 June · Wrong punch" });
  await asked.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Cancel request" }).click();
  await page.getByRole("dialog").getByRole("button", { name: "Cancel request" }).click();
  await expect.element(asked).toHaveTextContent("Cancelled");
});

test("earlier months open one by one, and none after this one", async () => {
  const { page, days } = await openMonth();
  await expect.element(page.getByRole("button", { name: "Next month" })).toBeDisabled();
  await page.getByRole("button", { name: "Previous month" }).click();
  await expect.element(page.getByRole("heading", { name: "May 2026" })).toBeVisible();
  await expect.element(days.getByRole("listitem", { name: "Sunday 31 May" })).toBeVisible();
  await page.getByRole("button", { name: "Why this rate?" }).click();
  await expect
    .element(page.getByText(/Your attendance is [\d.]+%: you came \d+ days out of \d+ days required/))
    .toBeVisible();
});
