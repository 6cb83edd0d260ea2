import { expect, test } from "vitest";
import { employeeIdOf, renderFile } from "../../../tests/employee-file";
import { getEmployee, updateEmployee } from "../employees-data";

const path = `/employees/${employeeIdOf("employee")}`;

async function editDetails() {
  const opened = await renderFile("employee", { tab: "person" });
  const { page } = opened;
  await page.getByRole("region", { name: "Basics" }).getByRole("button", { name: "Edit" }).click();
  const dialog = page.getByRole("dialog", { name: "Edit details" });
  const save = () => dialog.getByRole("button", { name: "Save" }).click();
  return {
    ...opened,
    dialog,
    save,
    type: (name: string, text: string) => dialog.getByRole("textbox", { name }).fill(text),
  };
}

test("only what was changed is sent, and nothing when nothing was", async () => {
  const { page, dialog, save, type, sent } = await editDetails();
  await type("Name in English", " Samer Deeb ");
  await save();
  await expect.element(dialog).not.toBeInTheDocument();
  expect(sent(`PATCH ${path}`)).toEqual([]);

  await page.getByRole("region", { name: "Basics" }).getByRole("button", { name: "Edit" }).click();
  await type("Mobile", "");
  await type("Email", "samer");
  await save();
  await expect
    .element(dialog.getByRole("textbox", { name: "Email" }))
    .toHaveAccessibleDescription("This is not written in the right form.");
  await type("Email", "samer@acme.example");
  await save();
  await expect.element(page.getByText("samer@acme.example")).toBeVisible();
  expect(sent(`PATCH ${path}`).at(-1)).toEqual({ mobile: null, email: "samer@acme.example" });
});

test("what somebody else has changed meanwhile is not overwritten", async () => {
  const { page, dialog, save, type } = await editDetails();
  const { id, version } = await getEmployee(employeeIdOf("employee"));
  await updateEmployee(id, { address: "Homs" }, version);
  await type("Address", "Latakia");
  await save();
  await dialog.getByRole("button", { name: "Load the latest version" }).click();
  await expect.element(page.getByRole("region", { name: "Contact" })).toHaveTextContent("AddressHoms");
  await expect.element(dialog).not.toBeInTheDocument();
});

test("a corrected hire date moves what began on it", async () => {
  const { page } = await renderFile("employee", { tab: "person" });
  await page.getByRole("button", { name: "Correct" }).click();
  const dialog = page.getByRole("dialog", { name: "Correct the hire date" });
  await dialog.getByRole("textbox", { name: "Hire date" }).fill("2019-03-01");
  await dialog.getByRole("combobox", { name: "Reason" }).selectOptions("Data entry error");
  await dialog.getByRole("button", { name: "Save" }).click();
  await expect.element(page.getByText("1 March 2019")).toBeVisible();
});

test("people read their own details and change nothing", async () => {
  const { page } = await renderFile("employee", { as: "employee", tab: "person" });
  await expect.element(page.getByRole("region", { name: "Identity" })).toHaveTextContent("National ID10802778063");
  await expect.element(page.getByRole("region", { name: "Basics" })).toHaveTextContent("Basic salary36,500");
  await expect.element(page.getByRole("button", { name: "Edit" })).not.toBeInTheDocument();
  await expect.element(page.getByRole("button", { name: "Correct" })).not.toBeInTheDocument();
});
