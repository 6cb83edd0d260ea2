import dayjs from "dayjs";
import { expect, test } from "vitest";
import { calendarLocaleName, parseTypedDate } from "./calendars";

test.each([
  ["2024-3-5", "2024-03-05"],
  ["5/3/2024", "2024-03-05"],
  [" 05.03.2024 ", "2024-03-05"],
  ["5-3/2024", "2024-03-05"],
  ["٢٠٢٤-٣-٥", "2024-03-05"],
  ["۵/۳/۲۰۲۴", "2024-03-05"],
  ["29/2/2024", "2024-02-29"],
  ["29/2/2023", null],
  ["31/04/2024", null],
  ["2024-13-01", null],
  ["0/3/2024", null],
  ["24-3-5", null],
  ["5/3/24", null],
  ["5 March 2024", null],
])("%s is read as %s", (typed, day) => {
  expect(parseTypedDate(typed)).toBe(day);
});

test.each([
  ["ar", "arab", "٥ آذار ٢٠٢٤ ث"],
  ["ar", "latn", "5 آذار 2024 ث"],
  ["en", "arab", "٥ March ٢٠٢٤ Tu"],
  ["en", "latn", "5 March 2024 Tu"],
] as const)("a calendar in %s with %s digits", (language, numerals, text) => {
  const day = dayjs("2024-03-05").locale(calendarLocaleName(language, numerals));
  expect(day.format("D MMMM YYYY dd")).toBe(text);
  expect(day.startOf("week").day()).toBe(6);
});
