import * as v from "valibot";
import { expect, test } from "vitest";
import {
  changeOf,
  email,
  MoneyInput,
  pageQuery,
  positiveDecimal,
  reasonFields,
  rule,
  sortParam,
  trimmed,
} from "./body";
import { addDecimals, compareDecimals, subtractDecimals } from "./decimal";
import { failures } from "./failures";
import { amount, code, day, id, instant, month, record, timeOfDay, whole } from "./values";

const values = record({ amount, day, id, instant, month, timeOfDay });
const right = {
  amount: "-0.0000",
  day: "2024-02-29",
  id: "00000000-0000-0000-0000-000000000000",
  instant: "2026-03-01T07:30:00.000Z",
  month: "0000-01",
  timeOfDay: "23:59",
};

test("absent, null and wrong are three things", () => {
  expect(failures(values, right)).toEqual([]);
  expect(failures(values, { ...right, day: undefined })).toEqual(["day REQUIRED"]);
  expect(failures(values, { ...right, day: null, id: "", amount: 5 })).toEqual([
    "amount INVALID_DECIMAL",
    "day INVALID_DATE",
    "id INVALID_FORMAT",
  ]);
});

test.each([
  ["amount", "12.5", "12345678901234567.0000"],
  ["day", "2023-02-29", "2024-2-9", "2024-01-01T00:00", "0050-01-01", "2024-13-01", "2024-00-10"],
  ["month", "2024-13", "2024-00"],
  ["timeOfDay", "24:00", "7:05", "07:5"],
  [
    "instant",
    "2026-03-01T07:30:00+03:00",
    "2026-03-01T07:30:00",
    "2026-13-01T07:30:00Z",
    "2026-03-01T24:00:00Z",
    "2026-03-01 T07:30Z",
    "",
  ],
  ["id", "00000000000000000000000000000000"],
] as const)("no %s", (name, ...wrong) => {
  expect(wrong.flatMap((value) => failures(values, { ...right, [name]: value }))).toHaveLength(wrong.length);
});

test.each([
  [{ amount: "12345678901234.1234", currency: "SYP" }, []],
  [{ amount: "1,000", currency: "EUR" }, ["amount INVALID_DECIMAL", "currency INVALID_VALUE"]],
  [{ amount: "٥" }, ["amount INVALID_DECIMAL", "currency REQUIRED"]],
])("money typed as %o", (money, expected) => {
  expect(failures(MoneyInput, money)).toEqual(expected);
});

test("an amount that must be positive", () => {
  expect(["-5", "0", "0.00", "-0"].map((text) => failures(positiveDecimal, text))).toEqual(
    Array(4).fill(["TOO_SMALL"]),
  );
  expect(failures(positiveDecimal, "0.01")).toEqual([]);
  expect(failures(positiveDecimal, "")).toEqual(["INVALID_DECIMAL"]);
});

test("a list's order", () => {
  const sort = sortParam(["nameEn", "hireDate"], "nameEn");
  expect(v.parse(sort, "nameEn,-hireDate")).toEqual([
    { field: "nameEn", direction: "asc" },
    { field: "hireDate", direction: "desc" },
  ]);
  expect(v.parse(sort, undefined)).toEqual([{ field: "nameEn", direction: "asc" }]);
  for (const wrong of ["-nameEn,nameEn", "", "nameEn, hireDate", "--nameEn", "constructor"])
    expect(failures(sort, wrong)).toEqual(["INVALID_VALUE"]);
});

test("a page's limit and cursor", () => {
  const query = record(pageQuery);
  expect(v.parse(query, {})).toEqual({ limit: 25 });
  expect(v.parse(query, { limit: "007" })).toEqual({ limit: 7 });
  for (const wrong of ["0", "101", "abc", ""]) expect(failures(query, { limit: wrong })).toHaveLength(1);
  expect(failures(query, { cursor: "x".repeat(1024) })).toEqual([]);
  expect(failures(query, { cursor: "x".repeat(1025) })).toHaveLength(1);
});

test("a change needs a field of its own, not just a reason", () => {
  const change = changeOf({ note: v.nullish(trimmed(5)) }, reasonFields);
  expect(failures(change, { reason: "Because" })).toEqual(["REQUIRED"]);
  expect(v.parse(change, { note: " ab ", reason: " why " })).toEqual({ note: "ab", reason: "why" });
  expect(failures(change, { note: "too long" })).toEqual(["note INVALID_VALUE"]);
});

test("a rule across fields speaks up while another field is wrong", () => {
  const period = v.pipe(
    record({ from: day, to: day, note: trimmed(5) }),
    rule("to", "TOO_SMALL", ({ from, to }) => String(from) <= String(to)),
  );
  expect(failures(period, { from: "2026-02-01", to: "2026-01-01", note: 1 })).toEqual([
    "note INVALID_VALUE",
    "to TOO_SMALL",
  ]);
});

test("e-mail addresses", () => {
  for (const right of ["o'brien@example.com", "hr@example.xn--ogbpf8fl"]) expect(failures(email, right)).toEqual([]);
  for (const wrong of ["a@example.xn--", "a@b", "a b@example.com", ".a@example.com", `${"a".repeat(250)}@example.com`])
    expect(failures(email, wrong)).toEqual(["INVALID_FORMAT"]);
});

test("sums are exact", () => {
  expect(addDecimals("0.1", "0.2", "-1")).toBe("-0.7000");
  expect(subtractDecimals("10000000000000.0001", "0.0002")).toBe("9999999999999.9999");
  expect(compareDecimals("-0.5", "0")).toBeLessThan(0);
});

test("a code that this client does not know leaves the rest of an answer readable", () => {
  const answer = record({ status: code(["open", "closed"]), count: whole });
  expect(v.parse(answer, { status: "paused", count: 2 })).toEqual({ status: "paused", count: 2 });
  expect(failures(answer, { status: 7, count: 2 })).toHaveLength(1);
});
