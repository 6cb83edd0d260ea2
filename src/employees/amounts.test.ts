import { expect, test } from "vitest";
import { isAmount, trimTrailingZeros } from "./amounts";

test.each(["0", "0.0000", "-5", "1,000", "12.12345", "123456789012345", "", ".5", "5."])("%s is no amount", (typed) => {
  expect(isAmount(typed)).toBe(false);
});
test.each(["12.5", " 150 ", "0.0001", "12345678901234.1234"])("%s is an amount", (typed) => {
  expect(isAmount(typed)).toBe(true);
});

test.each([
  ["150.0000", "150"],
  ["150.5000", "150.5"],
  ["1500", "1500"],
  ["0.0010", "0.001"],
])("%s is shown as %s in a field", (decimal, shown) => {
  expect(trimTrailingZeros(decimal)).toBe(shown);
});
