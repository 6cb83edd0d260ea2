import { expect, test } from "vitest";
import { initials } from "./initials";

test.each([
  ["Rana Halabi", "RH"],
  [" Samer  Deeb Haddad", "SD"],
  ["Emre", "E"],
  ["فادي مسوح", "ف\u200cم"], // joined, it would read "mouth"
  ["", ""],
])("the initials of %j", (name, expected) => {
  expect(initials(name)).toBe(expected);
});
