/*
 * Tests the mission form's rules without a page: first which fields are refused, then what is
 * sent. Each case changes a few values of one valid trip.
 */
import { expect, test } from "vitest";
import { checkMission, dataOfMission, emptyMission } from "./mission-form";

/**
 * Valid as it stands: one day, inside the country, with blanks around the purpose to show that
 * they are trimmed.
 */
const trip = {
  ...emptyMission,
  governorate: "homs",
  purpose: " Fair ",
  fromDate: "2026-06-07",
  toDate: "2026-06-07",
} as const;
/**
 * Gives the names of the refused fields only; a field without an error holds false and drops out.
 */
const wrong = (form: object, isAssigned = false) =>
  Object.entries(checkMission({ ...trip, ...form }, isAssigned)).flatMap(([name, error]) => (error ? name : []));

test.each([
  ["a day is enough", {}, []],
  ["it cannot end before it begins", { toDate: "2026-06-06" }, ["toDate"]],
  ["inside Syria it has a governorate", { governorate: "" }, ["governorate"]],
  ["abroad a country of two letters", { scope: "abroad", country: "L1" }, ["country"]],
  ["abroad no governorate", { scope: "abroad", governorate: "", country: "lb" }, []],
  ["a purpose of blanks is none", { purpose: " " }, ["purpose"]],
])("%s", (_, form, expected) => expect(wrong(form)).toEqual(expected));

test("who is sent must be chosen", () => expect(wrong({}, true)).toEqual(["employeeId"]));

test("only what belongs to the chosen scope is sent, and nothing blank", () => {
  const dates = { fromDate: "2026-06-07", toDate: "2026-06-07", purpose: "Fair" };
  // The country is filled in but belongs to the other scope, so it must not be sent.
  expect(dataOfMission({ ...trip, country: "LB", city: " " })).toEqual({
    scope: "domestic",
    governorate: "homs",
    ...dates,
  });
  expect(dataOfMission({ ...trip, scope: "abroad", country: "lb", city: " Beirut " })).toEqual({
    scope: "abroad",
    country: "LB",
    city: "Beirut",
    ...dates,
  });
});
