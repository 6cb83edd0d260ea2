import { expect, test } from "vitest";
import { isolateEach, isolateForeign } from "./isolate";

test.each([
  ["Rana", "ltr", "Rana"],
  ["رنا", "rtl", "رنا"],
  ["رنا", "ltr", "\u2068رنا\u2069"],
  ["Rana", "rtl", "\u2068Rana\u2069"],
  ["\u202Eanar", "ltr", "anar"],
  ["\u2066A1\u2069", "rtl", "\u2066A1\u2069"],
  ["5", "rtl", "5"],
] as const)("%j in a line from %s stands as %j", (text, line, shown) => {
  expect(isolateForeign(text, line)).toBe(shown);
});

test("names side by side keep their places", () => {
  expect(isolateEach(["رنا", "5 days"])).toEqual(["\u2068رنا\u2069", "\u20685 days\u2069"]);
  expect(isolateEach(["Rana", "5", "2 days"])).toEqual(["Rana", "5", "2 days"]);
});
