import { expect, test } from "vitest";
import { toEasternDigits, toLatinDigits } from "./digits";
import { formatDate, formatMonth, formatNumber, formatTime, localizedName } from "./format";
import type { Prefs } from "./prefs";

const [ar, arEastern, en, enEastern] = (["ar", "en"] as const).flatMap((language) =>
  (["latn", "arab"] as const).map((numerals): Prefs => ({ language, numerals, colorMode: "auto" })),
) as [Prefs, Prefs, Prefs, Prefs];

const inDamascus = { withTime: true, timeZone: "Asia/Damascus" };
const lateOnNewYear = "2024-12-31T22:05:00.000Z";

test.each([
  ["a day", formatDate("2024-03-01", en), "1 March 2024"],
  ["a day in Arabic", formatDate("2024-03-01", ar), "1 آذار 2024"],
  ["a day in eastern digits", formatDate("2024-03-01", arEastern), "١ آذار ٢٠٢٤"],
  ["a day has no time", formatDate("2024-03-01", en, inDamascus), "1 March 2024"],
  ["an instant on the company's clocks", formatDate(lateOnNewYear, en, inDamascus), "1 January 2025 at 1:05"],
  ["what is no date", formatDate("Laptop 3", en), "Laptop 3"],
  ["a thirteenth month", formatDate("2024-13-01", en), "2024-13-01"],
  ["a time", formatTime("2024-06-01T05:07:00Z", en), "8:07"],
  ["a time elsewhere", formatTime("2024-06-01T05:07:00Z", enEastern, "UTC"), "٥:٠٧"],
  ["what is no time", formatTime("soon", en), "soon"],
  ["no moment at all", formatTime(new Date("soon"), en), ""],
  ["the month of a day", formatMonth("2024-02-29", en), "February 2024"],
  ["a month", formatMonth("2024-02", arEastern), "شباط ٢٠٢٤"],
  ["no month", formatMonth("2024-13", en), "2024-13"],
  ["nothing for a month", formatMonth("", en), ""],
  ["a number", formatNumber(1234567.125, en), "1,234,567.125"],
  ["a number whose digits an option cannot change", formatNumber(1.5, ar, { numberingSystem: "arab" }), "1.5"],
  ["eastern digits in English", formatNumber(12.5, enEastern), "١٢٫٥"],
  ["the server's decimals, exactly", formatNumber("12345678901234.5600", en), "12,345,678,901,234.56"],
  ["a time of day in eastern digits", toEasternDigits("07:05"), "٠٧:٠٥"],
  ["either kind of eastern digits", toLatinDigits("٠١٩ ۰۱۹ 5 رقم"), "019 019 5 رقم"],
  ["a name in the other language", localizedName({ nameAr: "ليلى", nameEn: "" }, "en"), "ليلى"],
  ["no name", localizedName({ nameAr: null }, "ar"), ""],
])("%s", (_, shown, expected) => {
  expect(shown).toBe(expected);
});
