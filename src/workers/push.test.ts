import { expect, test } from "vitest";
import { ownPath } from "./own-path";

test.each([
  ["/inbox", "/inbox"],
  ["//elsewhere.example", "/"],
  ["/\\elsewhere.example", "/"],
  ["https://elsewhere.example", "/"],
  [7, "/"],
  [undefined, "/"],
])("a push that says %s leads to %s", (link, path) => expect(ownPath(link)).toBe(path));
