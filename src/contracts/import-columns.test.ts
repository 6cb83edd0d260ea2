import { expect, test } from "vitest";
import { employeeImportColumns, importColumnByKey } from "./import-columns";

test("a column is found by its key, a custom field's is not", () => {
  expect(importColumnByKey("hireDate")).toBe(employeeImportColumns[13]);
  expect(importColumnByKey("hireDate")?.ar).toBe("تاريخ التعيين");
  for (const key of ["custom.shoeSize", "constructor", ""]) expect(importColumnByKey(key)).toBeUndefined();
});
