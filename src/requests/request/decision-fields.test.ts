import { expect, test } from "vitest";
import type { RequestType } from "../../contracts/request-types";
import type { FreeObject } from "../free-json";
import { decisionFieldsOf, firstDecisionForm } from "./decision-fields";

const letter = { salaryMode: "optional", bases: ["insured", "actual"] };
const penalty = { penaltyId: "7", valueDays: "2", executionPlan: [{ month: "2026-05" }] };

/** What an approval carries before anything was chosen: null waits for the user, undefined asks for nothing. */
test.each<[string, RequestType, FreeObject, object | null | undefined]>([
  ["leave", "leave", {}, undefined],
  ["a letter without a salary", "letter", { ...letter, salaryMode: "none" }, undefined],
  ["a letter's usual salary", "letter", { ...letter, defaultSalaryBasis: "actual" }, { salaryBasis: "actual" }],
  [
    "a letter whose usual salary is not offered",
    "letter",
    { ...letter, defaultSalaryBasis: "none" },
    { salaryBasis: "insured" },
  ],
  ["an advance, whose way of payment is chosen", "advance", {}, null],
  ["a resignation with its day", "resignation", { lastWorkingDay: "2026-06-30" }, { lastWorkingDay: "2026-06-30" }],
  ["a resignation without one", "resignation", {}, null],
  ["a penalty without an amount has no plan", "disciplinary_action", penalty, { penaltyId: "7", valueDays: "2" }],
  [
    "a deduction over some months",
    "disciplinary_action",
    { ...penalty, valueAmount: "900", valueCurrency: "SYP" },
    { ...penalty, valueAmount: { amount: "900", currency: "SYP" } },
  ],
  ["a penalty that is not there", "disciplinary_action", { valueDays: "2" }, null],
])("%s", (_, type, specific, fields) => {
  expect(decisionFieldsOf(type, specific, firstDecisionForm(specific, "2026-05-01"))).toEqual(fields);
});
