import axe from "axe-core";
import { beforeEach, expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import { render } from "vitest-browser-react";
import type { Prefs } from "../../src/client/prefs/prefs";
import { answerKitCalls } from "./answers";
import { Kit } from "./kit-page";

beforeEach(() => page.viewport(1280, 800));

async function openKit(prefs: Partial<Prefs> = {}) {
  localStorage.setItem("zarnel.prefs", JSON.stringify({ language: "en", ...prefs }));
  const asked = answerKitCalls();
  await render(<Kit />);
  await expect.element(page.getByRole("main")).toBeVisible();
  return asked;
}

const open = (name: string) => page.getByRole("button", { name, exact: true }).click();
const dialog = page.getByRole("dialog");

test.each([
  ["ar", "light"],
  ["ar", "dark"],
  ["en", "light"],
  ["en", "dark"],
] as const)("nothing on the page is out of reach: %s, %s", async (language, colorMode) => {
  await openKit({ language, colorMode });
  await expect.poll(() => document.querySelectorAll("main img").length).toBe(2);
  const { violations } = await axe.run(document.body);
  expect(violations.map(({ id, nodes }) => `${id}: ${nodes.map((node) => node.html).join("\n")}`)).toEqual([]);
});

test("a tab that is a page is marked when the path leads there", async () => {
  await openKit();
  const tabs = page.getByRole("navigation", { name: "Exchange rate" }).getByRole("link");
  const current = () => tabs.elements().map((tab) => tab.getAttribute("aria-current"));
  await expect.poll(current).toEqual([null, "page"]); // not the shorter path as well
});

test("a table is a list below 768 px", async () => {
  await openKit();
  const table = page.getByRole("table", { name: "Employees" });
  await page.viewport(768, 800);
  await expect.element(table.getByRole("row", { name: "Rana Haddad" })).toBeVisible();
  await page.viewport(767, 800);
  await expect.element(table).not.toBeInTheDocument();
  await expect
    .element(page.getByRole("list", { name: "Employees" }).first().getByRole("listitem", { name: "Rana Haddad" }))
    .toHaveTextContent("Rana Haddadsuccess");
});

test("on a phone a dialog is a sheet at the bottom edge", async () => {
  await openKit();
  await page.viewport(390, 600);
  await open("FormDialog");
  await expect.element(dialog).toBeVisible();
  const box = dialog.element().getBoundingClientRect();
  expect([box.left, box.width, box.bottom]).toEqual([0, 390, 600]);
  expect(box.height).toBeLessThanOrEqual(600 * 0.92);
});

test("a dialog takes the focus, names itself, and gives the focus back", async () => {
  await openKit();
  await open("ConfirmDialog");
  await expect.element(dialog.getByRole("button", { name: "Yes, archive" })).toHaveFocus();
  await expect.element(dialog).toHaveAccessibleName("Archive holiday");
  const { violations } = await axe.run(dialog.element());
  const known = "landmark-no-duplicate-banner"; // axe takes the dialog's header for a second banner of the page
  expect(violations.map(({ id }) => id)).toEqual([known]);
  await userEvent.keyboard("{Escape}");
  await expect.element(page.getByRole("button", { name: "ConfirmDialog", exact: true })).toHaveFocus();
});

test("a form that is not complete says so at its fields and leads to the first", async () => {
  await openKit();
  await open("FormDialog");
  await dialog.getByRole("button", { name: "Save" }).click();
  const name = dialog.getByRole("textbox", { name: "Arabic name" });
  await expect.element(name).toHaveFocus();
  await expect.element(name).toBeRequired();
  await expect.element(name).toHaveAccessibleDescription("This field is required.");
  await name.fill("x");
  await expect.element(name).toBeValid();
});

test("a change that needs a reason gets one before it is sent", async () => {
  await openKit();
  await open("ReasonDialog with codes");
  const submit = dialog.getByRole("button", { name: "Archive" });
  const code = dialog.getByRole("combobox", { name: "Reason" });
  const text = dialog.getByRole("textbox", { name: "Reason details" });
  await submit.click();
  await expect.element(code).toHaveAccessibleDescription("Choose a reason from the list.");
  await userEvent.selectOptions(code, "other");
  await submit.click();
  await expect.element(text).toHaveAccessibleDescription("Write the reason in a few words.");
  await text.fill(" Moved abroad ");
  await submit.click();
  await expect.element(dialog).toHaveTextContent('{"reasonCode":"other","reason":"Moved abroad"}');
});

test("an optional reason may stay out", async () => {
  await openKit();
  await open("ReasonDialog optional");
  await dialog.getByRole("button", { name: "Archive" }).click();
  await expect.element(dialog).toHaveTextContent("{}");
});

test("an employee is found after a pause in typing, and stays in the field while another name is typed", async () => {
  const asked = await openKit();
  const searches = () => asked.filter((call) => call.startsWith("/employees"));
  const field = page.getByRole("combobox", { name: "Employee", exact: true });
  await field.click();
  await userEvent.type(field, " lina ");
  await expect.element(page.getByRole("option", { name: "Omar" })).not.toBeInTheDocument();
  await page.getByRole("option", { name: "Lina Al-Ali · E-0003" }).click();
  expect(searches()).toEqual(["/employees?status=active&limit=20", "/employees?q=lina&status=active&limit=20"]);
  await expect.element(field).toHaveValue("Lina Al-Ali · E-0003");

  await userEvent.fill(field, "omar");
  await expect.element(page.getByRole("option", { name: "Omar" })).toBeVisible();
  const listed = page.getByRole("listbox", { name: "Employee" }).getByRole("option").elements();
  expect(listed.map((option) => option.textContent)).toEqual(["Lina Al-Ali · E-0003", "Omar Darwish · E-0004"]);
  await userEvent.fill(field, "nobody");
  await expect.element(page.getByRole("option", { name: "Omar" })).not.toBeInTheDocument();
  await page.getByRole("button", { name: "Clear", exact: true, includeHidden: true }).last().click();
  await userEvent.fill(field, "no one");
  await expect.element(page.getByText("No one matches that name.")).toBeVisible();
});
