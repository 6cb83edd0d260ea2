import * as v from "valibot";
import { email, phone } from "../../src/contracts/body";
import type { CustomField } from "../../src/contracts/custom-fields";
import type { ImportColumn } from "../../src/contracts/import-columns";
import { isRealDate } from "../../src/contracts/values";
import { addDays } from "../core/clock";
import type { IssueCode } from "./import-texts";
import type { Cell } from "./import-workbook";

export type Choice = { value: string; ar: string; en: string; spellings: string[] };
export type SheetColumn = Pick<ImportColumn, "key" | "ar" | "en" | "required" | "asText" | "dates"> & {
  type: ImportColumn["type"] | CustomField["type"];
  choices: Choice[];
};

/** What a cell says: days as `YYYY-MM-DD`, amounts with four decimals, choices by their value. */
export type Value = string | number | boolean | string[];
export type Params = Record<string, string | number>;
export class Problem {
  constructor(
    readonly code: IssueCode,
    readonly params: Params = {},
  ) {}
}

/** Names are the same however they are spaced or capitalised. */
export const folded = (text: string) => text.trim().replace(/\s+/g, " ").toLowerCase();

/** With the digits that computers reckon with. */
export const latin = (text: string) => text.replace(/[٠-٩]/g, (digit) => String(digit.charCodeAt(0) - 0x660));

const textOf = (cell: Cell) => (cell instanceof Date ? dayIn(cell) : latin(String(cell ?? "")).trim());
const dayIn = (date: Date) => date.toISOString().slice(0, 10);

export const isEmpty = (cell: Cell | undefined) => cell == null || (typeof cell === "string" && !cell.trim());

export function readCell(column: SheetColumn, cell: Cell, today: string): Value | Problem {
  const text = textOf(cell);
  return readers[column.type]({ column, cell, text, today });
}

type Reader = (given: { column: SheetColumn; cell: Cell; text: string; today: string }) => Value | Problem;

const upTo =
  (max: number): Reader =>
  ({ text }) =>
    text.length > max ? new Problem("TOO_LONG", { max }) : text;

const readDate: Reader = ({ column, cell, text, today }) => {
  const [, dayNumber = "", month = "", year = ""] = /^(\d{1,2})[/.-](\d{1,2})[/.-](\d{4})$/.exec(text) ?? [];
  const day = year ? `${year}-${month.padStart(2, "0")}-${dayNumber.padStart(2, "0")}` : text;
  if (typeof cell === "number" || !isRealDate(day)) return new Problem("NOT_A_DATE");
  const yearsAgo = (years: number) => addDays(today, -Math.round(years * 365.25));
  const [from, to] = {
    birth: [yearsAgo(90), yearsAgo(15)] as const,
    hire: [yearsAgo(60), yearsAgo(-1)] as const,
    any: ["1950-01-01", "2099-12-31"] as const,
  }[column.dates ?? "any"];
  return day < from || day > to ? new Problem("DATE_OUT_OF_RANGE", { from, to }) : day;
};

const readChoice: Reader = ({ column: { choices }, text }) => {
  const wanted = folded(text);
  const found = choices.find((choice) =>
    [choice.value, choice.ar, choice.en, ...choice.spellings].some((spelling) => folded(spelling) === wanted),
  );
  return found?.value ?? new Problem("NOT_IN_LIST", { choices: choices.map(({ ar, en }) => ar || en).join("، ") });
};

/** A number cell has lost the zero that the number began with. */
const digitsOf = (cell: Cell, text: string, length: number) =>
  typeof cell === "number" ? text.padStart(length, "0") : text;

const readers: Record<SheetColumn["type"], Reader> = {
  code: upTo(50),
  text: upTo(200),
  org: upTo(200),
  account: ({ text, ...given }) => {
    const number = text.replace(/\s/g, "");
    return upTo(64)({ ...given, text: /^[a-z]{2}\d{2}/i.test(number) ? number.toUpperCase() : number });
  },
  digits: ({ text }) => (/^\d{1,50}$/.test(text) ? text : new Problem("NOT_A_NUMBER")),
  nationalId: ({ cell, text }) => {
    const id = digitsOf(cell, text, 11);
    return /^\d{11}$/.test(id) ? id : new Problem("NOT_A_NATIONAL_ID", { digits: 11 });
  },
  phone: ({ cell, text }) => {
    const number = digitsOf(cell, text.replace(/[\s()-]/g, ""), 10)
      .replace(/^(00|(?=963))/, "+")
      .replace(/^0/, "+963");
    return v.is(phone, number) ? number : new Problem("NOT_A_PHONE");
  },
  email: ({ text }) => (v.is(email, text) ? text : new Problem("NOT_AN_EMAIL")),
  integer: ({ text }) =>
    /^\d{1,2}$/.test(text) && Number(text) <= 20 ? Number(text) : new Problem("NOT_WHOLE", { min: 0, max: 20 }),
  amount: ({ cell, text }) => {
    const plain = typeof cell === "number" ? cell.toFixed(4) : text.replace(/[,٬\s]/g, "").replace("٫", ".");
    const [, whole, fraction = ""] = /^(\d{1,14})(?:\.(\d{1,4}))?$/.exec(plain) ?? [];
    return whole && /[1-9]/.test(plain) ? `${whole}.${fraction.padEnd(4, "0")}` : new Problem("NOT_AN_AMOUNT");
  },
  date: readDate,
  list: readChoice,
  select: readChoice,
  boolean: (given) => {
    const value = readChoice(given);
    return value instanceof Problem ? value : value === "true";
  },
  multi_select: ({ text, ...given }) => {
    const values = text.split(/[,،]/).map((part) => readChoice({ ...given, text: part }));
    return values.find((value) => value instanceof Problem) ?? (values as string[]);
  },
  number: ({ text }) => (/^-?\d+(\.\d+)?$/.test(text) ? text : new Problem("NOT_A_NUMBER")),
};

/** An amount of old pounds in new ones. */
export function inNewPounds(amount: string) {
  const [whole = "", fraction = ""] = amount.split(".");
  const digits = whole.padStart(3, "0");
  return `${digits.slice(0, -2)}.${(digits.slice(-2) + fraction).slice(0, 4)}`;
}
