import { expect, test } from "vitest";
import { expiryState } from "./expiry";

test.each([
  [null, { state: "none", days: 0 }],
  ["2026-03-09", { state: "expired", days: -1 }],
  ["2026-03-10", { state: "soon", days: 0 }],
  ["2026-04-09", { state: "soon", days: 30 }], // the clocks have changed in between
  ["2026-04-10", { state: "valid", days: 31 }],
])("a paper that holds until %s", (expiresOn, expected) => {
  expect(expiryState(expiresOn, 30, "2026-03-10")).toEqual(expected);
});
