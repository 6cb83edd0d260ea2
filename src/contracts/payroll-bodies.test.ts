import { expect, test } from "vitest";
import { CreateAdvance, SetAdvanceInstallment } from "./advances-bodies";
import { failures } from "./failures";
import { CreateMissionAllowancePolicy } from "./mission-allowance-policies-bodies";
import { CreatePayrollEntry, SplitPayrollEntry } from "./payroll-entries-bodies";
import { PayrollRunListQuery } from "./payroll-runs-bodies";

const id = "00000000-0000-0000-0000-000000000000";
const amount = { amount: "1500", currency: "USD" };
const entry = { employeeId: id, month: "2026-03", kind: "deduction", code: "damage", amount };
const split = (...months: string[]) => ({ months: months.map((month) => ({ month, amount: "5" })) });
const advance = {
  employeeId: id,
  amount,
  installmentAmount: "500",
  firstMonth: "2026-03",
  disbursedOn: "2026-02-28",
  disbursementMethod: "cash",
};
const policy = { category: "abroad", dailyAmount: amount, validFrom: "2026-01-01" };

test.each([
  [CreatePayrollEntry, entry, []],
  [CreatePayrollEntry, { ...entry, kind: "penalty" }, ["kind INVALID_VALUE"]],
  [
    CreatePayrollEntry,
    { ...entry, amount: { amount: "0.00", currency: "EUR" } },
    ["amount.amount TOO_SMALL", "amount.currency INVALID_VALUE"],
  ],
  [SplitPayrollEntry, split("2026-01", "2026-02"), []],
  [SplitPayrollEntry, split("2026-01"), ["months TOO_SMALL"]],
  [SplitPayrollEntry, split("2026-01", "2026-02", "2026-01"), ["months INVALID_VALUE"]],
  [SplitPayrollEntry, split(...Array.from({ length: 13 }, (_, index) => `${2020 + index}-01`)), ["months TOO_BIG"]],
  [CreateAdvance, advance, []],
  [CreateAdvance, { ...advance, installmentAmount: "0" }, ["installmentAmount TOO_SMALL"]],
  [SetAdvanceInstallment, { month: "2026-03", installmentDue: "0" }, []],
  [
    SetAdvanceInstallment,
    { month: "2026-13", installmentDue: "-1" },
    ["month INVALID_DATE", "installmentDue TOO_SMALL"],
  ],
  [CreateMissionAllowancePolicy, { ...policy, partialDayRate: "1" }, []],
  [CreateMissionAllowancePolicy, { ...policy, partialDayRate: "1.01" }, ["partialDayRate INVALID_VALUE"]],
  [CreateMissionAllowancePolicy, { ...policy, partialDayRate: "-0.5" }, ["partialDayRate INVALID_VALUE"]],
  [PayrollRunListQuery, { year: "26" }, ["year INVALID_FORMAT"]],
])("%#: a body is refused at the right field", (schema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});
