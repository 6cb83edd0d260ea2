import { expect, test } from "vitest";
import {
  addDays,
  addMonths,
  isInForce,
  isIsoDate,
  monthRange,
  monthsBack,
  monthsForward,
  todayIsoDate,
  wallTimeToIso,
} from "./days";

test.each([
  [todayIsoDate(new Date("2024-12-31T22:30:00Z")), "2025-01-01"],
  [todayIsoDate(new Date("2024-12-31T20:30:00Z")), "2024-12-31"],
  [isIsoDate("2024-02-30"), true],
  [isIsoDate("2024-2-3"), false],
  [addDays("2025-03-01", -1), "2025-02-28"],
  [addDays("2024-12-31", 1), "2025-01-01"],
  [addMonths("2025-01", -1), "2024-12"],
  [addMonths("2024-11", 14), "2026-01"],
  [monthRange("2024-02"), { from: "2024-02-01", to: "2024-02-29" }],
  [monthRange("2025-12"), { from: "2025-12-01", to: "2025-12-31" }],
  [monthsBack("2025-02-28", 3), ["2025-02", "2025-01", "2024-12"]],
  [monthsForward("2024-12", 2), ["2024-12", "2025-01"]],
  [wallTimeToIso("2025-06-01", "08:00"), "2025-06-01T05:00:00.000Z"],
  [wallTimeToIso("2021-01-10", "08:00"), "2021-01-10T06:00:00.000Z"],
  [wallTimeToIso("2021-03-26", "01:30"), "2021-03-25T22:30:00.000Z"], // the first morning of that year's summer time
])("days and months: %j", (result, expected) => {
  expect(result).toEqual(expected);
});

const row = { validFrom: "2026-03-01", validTo: "2026-04-01", voidedAt: null };
test.each([
  [row, "2026-02-28", false],
  [row, "2026-03-01", true],
  [row, "2026-04-01", false],
  [{ ...row, validTo: null }, "2030-01-01", true],
  [{ ...row, voidedAt: "2026-03-02T08:00:00Z" }, "2026-03-15", false],
])("%j holds on %s: %s", (dated, day, expected) => {
  expect(isInForce(dated, day)).toBe(expected);
});
