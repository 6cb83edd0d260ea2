import { expect, test } from "vitest";
import type { CustomField } from "../../contracts/custom-fields";
import { activeCustomFields, changedCustomValues } from "./custom-fields";

const field = (key: string, more = {}) => ({ key, sortOrder: 0, archivedAt: null, ...more }) as CustomField;

test.each([
  ["nothing", {}, { plate: "", bus: undefined, languages: [] }, {}],
  ["a value changed back", { plate: "12" }, { plate: "12" }, {}],
  ["a new text", {}, { plate: "12" }, { plate: "12" }],
  ["an emptied text", { plate: "12" }, { plate: "" }, { plate: null }],
  ["a box unticked", { bus: true }, { bus: false }, { bus: false }],
  ["the last choice taken away", { languages: ["en"] }, { languages: [] }, { languages: null }],
  ["a value without its field", { old: "x" }, { old: "y" }, {}],
])("%s is sent as such", (_, stored, edited, expected) => {
  expect(changedCustomValues([field("plate"), field("bus"), field("languages")], stored, edited)).toEqual(expected);
});

test("archived fields are left out, and equal places keep the server's order", () => {
  const fields = [
    field("b", { sortOrder: 2 }),
    field("old", { archivedAt: "2026-01-01T00:00:00Z" }),
    field("a", { sortOrder: 1 }),
    field("c", { sortOrder: 2 }),
  ];
  expect(activeCustomFields(fields).map(({ key }) => key)).toEqual(["a", "b", "c"]);
});
