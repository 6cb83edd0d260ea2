import { expect, test } from "vitest";
import { parseMoney } from "./amounts";

test.each([
  ["١٢٣٫٥", "123.5"],
  [" 12 ", "12"],
  ["0.01", "0.01"],
  ["0", null],
  ["0.00", null],
  ["1.234", null],
  ["12,5", null],
  ["1٬200", null],
  ["-5", null],
  ["۱۲", null],
  ["", null],
])("%s as an amount", (typed, amount) => {
  expect(parseMoney(typed, "SYP")).toEqual(amount && { amount, currency: "SYP" });
});
