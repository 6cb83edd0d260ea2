import { expect, test } from "vitest";
import { bodyOf } from "./body";

const form = { name: " Nour ", note: " ", branch: "" as "north" | "", days: 0, isNew: false, places: [] };

test("all that a form holds is sent; what was left empty is left out, or emptied in the record", () => {
  expect(Object.keys(bodyOf(form))).toEqual(["name", "days", "isNew", "places"]);
  expect(bodyOf(form, null)).toEqual({ ...form, name: "Nour", note: null, branch: null });
});
