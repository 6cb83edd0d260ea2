import type * as v from "valibot";
import { expect, test } from "vitest";
import { AppealDecision, PenaltyDecision } from "./decision-fields";
import { nextMonth, spreadDaysOverMonths } from "./deduction-plan";
import { ChangePenalty, ChangeViolationType, CreatePenalty, ProposeDisciplinaryAction } from "./discipline-bodies";
import { failures } from "./failures";

const id = "00000000-0000-0000-0000-000000000000";
const penalty = { code: "late_fine", nameAr: "خصم", nameEn: "Fine", kind: "deduction", rank: 50, valueMode: "days" };
const proposal = { violationId: id, penaltyId: id };
const plan = (count: number) => ({ executionPlan: Array(count).fill({ month: "2026-03", days: "1" }) });

test.each([
  [CreatePenalty, penalty, []],
  [CreatePenalty, { ...penalty, kind: "dismissal", rank: 51 }, ["kind INVALID_VALUE", "rank TOO_BIG"]],
  [ChangePenalty, {}, []],
  [ChangePenalty, { kind: "dismissal" }, []],
  [ChangeViolationType, { attendanceRule: null, attendanceThreshold: null }, []],
  [
    ChangeViolationType,
    { attendanceThreshold: 32, ladder: [{ occurrence: 21 }] },
    ["ladder.0.occurrence TOO_BIG", "ladder.0.penaltyId REQUIRED", "attendanceThreshold TOO_BIG"],
  ],
  [ProposeDisciplinaryAction, { ...proposal, valueDays: "30", ...plan(12) }, []],
  [
    ProposeDisciplinaryAction,
    { ...proposal, valueDays: "30.5", ...plan(13) },
    ["valueDays INVALID_VALUE", "executionPlan TOO_BIG"],
  ],
  [ProposeDisciplinaryAction, { ...proposal, valueDays: "0" }, ["valueDays INVALID_VALUE"]],
  [ProposeDisciplinaryAction, { ...proposal, valueDays: "1e1" }, ["valueDays INVALID_DECIMAL"]],
  [
    PenaltyDecision,
    { valueAmount: { amount: "-5", currency: "SYP" } },
    ["penaltyId REQUIRED", "valueAmount.amount TOO_SMALL"],
  ],
  [AppealDecision, { outcome: "" }, ["outcome INVALID_VALUE"]],
])("%#: a body is refused at the right field", (schema: v.GenericSchema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});

const year = ["01", "02", "03", "04", "05", "06", "07", "08", "09", "10", "11"].map((month) => [`2026-${month}`, "3"]);
test.each([
  [
    "5",
    "2025-11",
    "3",
    {},
    [
      ["2025-11", "3"],
      ["2025-12", "2"],
    ],
  ],
  [
    "4",
    "2025-12",
    "3",
    { "2025-12": "3", "2026-01": "1.5" },
    [
      ["2026-01", "1.5"],
      ["2026-02", "2.5"],
    ],
  ],
  ["2", "2026-01", "3", { "2026-01": "1" }, [["2026-01", "2"]]],
  ["2.50", "2026-01", "0", {}, [["2026-01", "2.5"]]],
  ["40", "2026-01", "3", {}, [...year, ["2026-12", "7"]]],
  ["10.0000", "2026-01", "30", {}, [["2026-01", "10"]]],
  ["0", "2026-01", "3", {}, []],
  ["-1", "2026-01", "3", {}, []],
  ["1", "2026-01", "3", { "2026-01": "5" }, [["2026-02", "1"]]],
])("%s days from %s with a cap of %s", (total, start, cap, used, expected) => {
  expect(spreadDaysOverMonths(total, start, cap, used).map(({ month, days }) => [month, days])).toEqual(expected);
});

test.each([
  ["2025-12", 1, "2026-01"],
  ["0999-05", 12, "1000-05"],
  ["0998-12", 1, "0999-01"],
  ["2026-01", -1, "2025-12"],
])("%s and %i months", (month, step, expected) => {
  expect(nextMonth(month, step)).toBe(expected);
});
