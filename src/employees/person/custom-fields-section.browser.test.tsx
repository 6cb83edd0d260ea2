import { expect, test } from "vitest";
import { employeeIdOf, renderFile } from "../../../tests/employee-file";

test("the company's own fields are read and changed, each in its way", async () => {
  const { page, sent } = await renderFile("employee", { tab: "custom" });
  const fields = page.getByRole("region", { name: "More fields" });
  await expect.element(fields).toHaveTextContent("Uniform sizeXLLanguagesEnglishTakes the company busNo");
  await expect.element(fields).toHaveTextContent("نمرة السيارة—"); // it has no English name
  await expect.element(fields).not.toHaveTextContent("Old badge number");

  await fields.getByRole("button", { name: "Edit" }).click();
  const dialog = page.getByRole("dialog");
  const save = () => dialog.getByRole("button", { name: "Save" }).click();
  const size = dialog.getByRole("combobox", { name: "Uniform size" });
  await size.selectOptions("Choose");
  await dialog.getByRole("checkbox", { name: "English" }).click();
  await dialog.getByRole("checkbox", { name: "Takes the company bus" }).click();
  await dialog.getByRole("textbox", { name: "Locker number" }).fill("٤٢");
  await save();
  await expect.element(size).toBeInvalid();
  await size.selectOptions("L");
  await save();

  await expect.element(fields).toHaveTextContent("Uniform sizeLLanguages—Takes the company busYesLocker number42");
  expect(sent(`PATCH /employees/${employeeIdOf("employee")}`).at(-1)).toEqual({
    customFields: { uniformSize: "L", languages: null, companyBus: true, locker: "42" },
  });
});
