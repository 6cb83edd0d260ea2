import { expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { renderPage } from "../../../tests/render";
import { setNativeBridge } from "../../client/phone/bridge";

test("a device is added, and says how to set it up", async () => {
  const { page, sent } = await renderPage("/devices");
  await page.getByRole("button", { name: "Add device" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("textbox", { name: "Device name" }).fill("المطبخ");
  await dialog.getByRole("textbox", { name: "Serial" }).fill("abc12");
  await dialog.getByRole("combobox", { name: "Branch" }).selectOptions("Damascus");
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(dialog.getByText("The serial is 6 to 32 English letters or digits.")).toBeVisible();
  await dialog.getByRole("textbox", { name: "Serial" }).fill("abc123");
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(dialog.getByText("ABC123")).toBeVisible();
  expect(sent("POST /attendance-devices")).toEqual([
    { nameAr: "المطبخ", serialNumber: "abc123", branchId: expect.any(String), connection: "adms" },
  ]);
});

test("a waiting number is linked to whom it may belong to", async () => {
  const { page } = await renderPage("/devices");
  const row = page.getByRole("row", { name: "Main entrance" });
  await expect.element(row).toHaveTextContent("2 numbers with waiting punches");
  await row.getByRole("button", { name: "Numbers on" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("listitem").filter({ hasText: "Maybe Dana Sibai" }).getByRole("button").click();
  await expect.element(dialog.getByRole("combobox", { name: "Employee" })).toHaveValue("Dana Sibai");
  await dialog.getByRole("button", { name: "Link", exact: true }).click();
  await expect.element(dialog.getByText("not linked: 1.")).toBeVisible();
  await userEvent.keyboard("{Escape}");
  await expect.element(row).toHaveTextContent("1 number with waiting punches");
});

test("a log is read first, and written when the user says so, once after a lost answer", async () => {
  const { page, server, sent } = await renderPage("/devices");
  const row = page.getByRole("row", { name: "Latakia warehouse" });
  await row.getByRole("button", { name: "More actions" }).click();
  await page.getByRole("menuitem", { name: "Import from USB" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("button", { name: "Read the file" }).click();
  await expect.element(dialog.getByText("This field is required.")).toBeVisible();
  const choose = (text: string) =>
    userEvent.upload(document.querySelector("input[type=file]") as HTMLElement, new File([text], "attlog.dat"));
  await choose("Dear diary");
  await dialog.getByRole("button", { name: "Read the file" }).click();
  await expect.element(dialog.getByText("We could not read this file.")).toBeVisible();

  await choose("1023\t2020-01-02 08:02:11\n555\t2020-01-03 08:00:00\nx\n");
  server.control({ next: { method: "POST", path: "/files", drop: true } });
  await dialog.getByRole("button", { name: "Read the file" }).click();
  await expect.element(dialog.getByText("We could not reach the server")).toBeVisible();
  await dialog.getByRole("button", { name: "Read the file" }).click();
  await expect.element(dialog.getByText("From 2 January 2020 to 3 January 2020")).toBeVisible();
  await expect.element(dialog.getByText("Some punches are older than the accept date")).toBeVisible();
  await dialog.getByRole("button", { name: "Write (2)" }).click();
  await expect.element(dialog.getByText("2 new punches were written.")).toBeVisible();
  expect(sent("POST /punch-imports/*/commit")).toHaveLength(1);

  await dialog.getByRole("button", { name: "Change accept date" }).click();
  await dialog.getByRole("textbox", { name: "Accept punches from" }).fill("2020-01-01");
  await userEvent.tab();
  await dialog.getByRole("button", { name: "Save the date" }).click();
  await expect.element(row).toHaveTextContent("Accepts from 1 January 2020");
});

test("in the phone app, an agent is led to the company's server", async () => {
  const { page } = await renderPage("/devices");
  await page.getByRole("tab", { name: "Local agents" }).click();
  await page.getByRole("button", { name: "Add agent" }).click();
  const dialog = page.getByRole("dialog");
  await dialog.getByRole("textbox", { name: "Agent name" }).fill("مكتب");
  await dialog.getByRole("button", { name: "Add and get" }).click();
  await expect.element(dialog.getByText(`ZARNEL_SERVER_URL=${location.origin}`)).toBeVisible();
  await dialog.getByRole("button", { name: "Done" }).click();

  await page.getByRole("row", { name: "Reception computer" }).getByRole("button").click();
  await page.getByRole("menuitem", { name: "Rotate token" }).click();
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Routine rotation");
  setNativeBridge({ host: "acme.zarnel.example", token: null, versionCode: 1, versionName: "1", plugins: {} as never });
  await dialog.getByRole("button", { name: "Rotate token" }).click();
  await expect.element(dialog.getByText("ZARNEL_SERVER_URL=https://acme.zarnel.example")).toBeVisible();
  await expect.element(dialog.getByText("ZARNEL_TENANT=acme")).toBeVisible();
  setNativeBridge(null);
});
