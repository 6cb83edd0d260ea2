import { readFile, writeFile } from "node:fs/promises";
import { expect, type Page } from "@playwright/test";
import { readXlsx, writeXlsx } from "hucre/xlsx";
import { employeeImportColumns } from "../src/contracts/import-columns";
import { test } from "./test";

/** Presses a button that saves a workbook, and opens it as a spreadsheet program would. */
async function download(page: Page, button: string) {
  const [saved] = await Promise.all([
    page.waitForEvent("download"),
    page.getByRole("button", { name: button }).click(),
  ]);
  const file = test.info().outputPath(saved.suggestedFilename());
  await saved.saveAs(file);
  const rows = (await readXlsx(await readFile(file))).sheets[0]?.rows ?? [];
  /** Writes into a cell by its row, as people count them, and its column's Arabic header. */
  const fill = (row: number, key: string, value: string) => {
    const header = employeeImportColumns.find((column) => column.key === key)?.ar ?? "";
    const place = rows[0]?.findIndex((cell) => String(cell).replace(" *", "") === header) ?? -1;
    const cells = rows[row - 1];
    if (cells) cells[place] = value;
  };
  const save = async () => writeFile(file, await writeXlsx({ sheets: [{ name: "الموظفين", rows }] }));
  return { file, fill, save };
}

test("from the empty template to forty new employees, with a mistake on the way", async ({ page }) => {
  await page.request.post("/api/v1/auth/login", { data: { login: "hr@acme.example", password: "secret" } });
  await page.goto("/employees/import");
  const template = await download(page, "نزّل القالب فاضي");
  const common = { familyNameAr: "الرحلة", gender: "أنثى", hireDate: "2026-02-01", jobTitle: "محاسب" };
  for (let row = 2; row < 42; row++)
    for (const [key, value] of Object.entries({ ...common, firstNameAr: `موظفة${row}`, department: "المالية" }))
      template.fill(row, key, value);
  await template.save();
  const file = page.locator("input[type=file]");
  const send = page.getByRole("button", { name: "ارفع وافحص" });
  await file.setInputFiles(template.file);

  // The branches were forgotten, and the workbook is saved again after it was chosen.
  for (let row = 2; row < 42; row++) template.fill(row, "branch", row === 30 ? "دمشق" : "فرع دمشق");
  await template.save();
  await send.click();
  await expect(page.getByText("الملف تغيّر بعد ما اخترتو.")).toBeVisible();
  await file.setInputFiles(template.file);
  await send.click();
  await expect(page.getByRole("listitem").filter({ hasText: "السطر 30" })).toContainText("الفرع: ما في فرع بهالاسم.");

  const errors = await download(page, "نزّل ملف الأخطاء");
  errors.fill(30, "branch", "فرع دمشق");
  await errors.save();
  await file.setInputFiles(errors.file);
  await send.click();
  await expect(page.getByText("رح ينضاف 40 موظف جديد")).toBeVisible();
  await page.reload();
  await page.getByRole("combobox", { name: "السبب" }).selectOption({ index: 1 });
  await page.getByRole("button", { name: "أكّد الاستيراد" }).click();
  await expect(page.getByText("انضاف 40 موظف")).toBeVisible();
});
