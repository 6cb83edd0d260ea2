import { expect, test } from "vitest";
import { importColumnByKey } from "../../src/contracts/import-columns";
import { inNewPounds, Problem, readCell, type SheetColumn } from "./import-cells";
import type { Cell } from "./import-workbook";

const gender = [
  { value: "male", ar: "ذكر", en: "Male", spellings: ["m"] },
  { value: "female", ar: "أنثى", en: "Female", spellings: ["f"] },
];

test.each<[string, Cell, unknown]>([
  ["gender", "ذكر", "male"],
  ["gender", " MALE ", "male"],
  ["gender", "M", "male"],
  ["gender", "boy", "NOT_IN_LIST"],
  ["nationalId", "٠١٠٢٠٣٠٤٠٥٠", "01020304050"],
  ["nationalId", 1020304050, "01020304050"],
  ["nationalId", "102030405", "NOT_A_NATIONAL_ID"],
  ["mobile", "0944 123 456", "+963944123456"],
  ["mobile", 944123456, "+963944123456"],
  ["mobile", "00963944123456", "+963944123456"],
  ["mobile", "+90 532 123 45 67", "+905321234567"],
  ["mobile", "later", "NOT_A_PHONE"],
  ["hireDate", new Date("2024-05-31"), "2024-05-31"],
  ["hireDate", "31/5/2024", "2024-05-31"],
  ["hireDate", "2024-02-30", "NOT_A_DATE"],
  ["hireDate", 45000, "NOT_A_DATE"],
  ["birthDate", "2020-01-01", "DATE_OUT_OF_RANGE"],
  ["basicSalarySyp", "1,500,000", "1500000.0000"],
  ["basicSalarySyp", 0.29, "0.2900"],
  ["basicSalarySyp", 0, "NOT_AN_AMOUNT"],
  ["basicSalarySyp", -5, "NOT_AN_AMOUNT"],
  ["childrenCount", "٣", 3],
  ["childrenCount", 21, "NOT_WHOLE"],
  ["bankAccountNumber", "sy12 0001 0002", "SY1200010002"],
  ["email", "rana@acme", "NOT_AN_EMAIL"],
])("%s: %s is %s", (key, cell, expected) => {
  const column = { ...importColumnByKey(key), choices: key === "gender" ? gender : [] } as SheetColumn;
  const value = readCell(column, cell, "2026-03-01");
  expect(value instanceof Problem ? value.code : value).toBe(expected);
});

test.each([
  ["1500000.0000", "15000.0000"],
  ["7.5000", "0.0750"],
  ["123.4567", "1.2345"],
])("%s old pounds are %s new ones", (old, now) => expect(inNewPounds(old)).toBe(now));
