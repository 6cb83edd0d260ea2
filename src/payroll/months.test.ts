/*
 * Runs `suggestRunMonth` with today fixed at 2026-07-14. The rows cover the earliest open month
 * winning over later ones, a cancelled run being passed over, December rolling into January, and
 * today's month when nothing is open or final.
 */
import { expect, test } from "vitest";
import type { PayrollRun } from "../contracts/payroll-runs";
import { suggestRunMonth } from "./months";

test.each<[[string, PayrollRun["status"]][], string]>([
  [
    [
      ["2026-03", "draft"],
      ["2026-02", "approved"],
      ["2026-01", "paid"],
    ],
    "2026-02",
  ],
  [
    [
      ["2026-04", "paid"],
      ["2026-05", "locked"],
      ["2026-06", "cancelled"],
    ],
    "2026-06",
  ],
  [
    [
      ["2025-12", "locked"],
      ["2025-11", "paid"],
    ],
    "2026-01",
  ],
  [[["2026-06", "cancelled"]], "2026-07"],
  [[], "2026-07"],
])("%#: the month to pay next", (runs, month) => {
  expect(
    suggestRunMonth(
      runs.map(([month, status]) => ({ month, status })),
      "2026-07-14",
    ),
  ).toBe(month);
});
