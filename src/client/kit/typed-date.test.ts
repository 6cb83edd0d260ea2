import { expect, test } from "vitest";
import { parseTypedDate } from "./typed-date";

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
