import { expect, test } from "vitest";
import { failures } from "./failures";
import { CreateHoliday } from "./holidays-bodies";
import { AdjustLeaveBalance, SetOpeningBalances } from "./leave-balances-bodies";
import { EmployeeLeaveRequestInput, LeaveRequestInput } from "./leave-requests-bodies";
import { isAccruingEntitlement } from "./leave-types";
import { ChangeLeaveType, CreateLeaveType } from "./leave-types-bodies";

const id = "00000000-0000-0000-0000-000000000000";
const type = {
  code: "custom_study",
  unit: "day",
  entitlement: { kind: "per_event", days: [], maxOccurrences: null },
  payTiers: [{ fromDay: 1, rate: "1" }],
  approvalSteps: ["manager", "hr"],
};
const tiers = (...days: number[]) => ({ payTiers: days.map((fromDay) => ({ fromDay, rate: "0.5" })) });
const allowance = (days?: unknown) => ({ entitlement: { kind: "yearly_allowance", days } });
const leave = { leaveTypeId: id, startDate: "2026-03-01", endDate: "2026-03-01" };
const row = { employeeId: id, leaveTypeId: id, days: "-2" };

test.each([
  [CreateLeaveType, type, []],
  [CreateLeaveType, { ...type, code: "study" }, ["code INVALID_FORMAT"]],
  [ChangeLeaveType, {}, ["REQUIRED"]],
  [ChangeLeaveType, { requiresAttachmentAfterDays: null }, []],
  [ChangeLeaveType, tiers(1, 30, 90), []],
  [ChangeLeaveType, tiers(), ["payTiers TOO_SMALL"]],
  [ChangeLeaveType, tiers(2), ["payTiers INVALID_VALUE"]],
  [ChangeLeaveType, tiers(1, 30, 30), ["payTiers INVALID_VALUE"]],
  [ChangeLeaveType, { payTiers: [{ fromDay: 1, rate: "1.1" }] }, ["payTiers.0.rate INVALID_DECIMAL"]],
  [ChangeLeaveType, { approvalSteps: ["hr"] }, []],
  [ChangeLeaveType, { approvalSteps: ["hr", "manager"] }, ["approvalSteps INVALID_VALUE"]],
  [ChangeLeaveType, { approvalSteps: ["manager", "manager"] }, ["approvalSteps INVALID_VALUE"]],
  [ChangeLeaveType, { approvalSteps: [] }, ["approvalSteps INVALID_VALUE"]],
  [ChangeLeaveType, allowance("0.5"), []],
  [ChangeLeaveType, allowance("0.00"), ["entitlement.days INVALID_VALUE"]],
  [ChangeLeaveType, allowance("0.00000"), ["entitlement.days INVALID_DECIMAL"]],
  [ChangeLeaveType, allowance(), ["entitlement.days REQUIRED"]],
  [ChangeLeaveType, { entitlement: { kind: "endless" } }, ["entitlement.kind INVALID_VALUE"]],
  [CreateHoliday, { startDate: "2026-02-30" }, ["startDate INVALID_DATE", "endDate REQUIRED"]],
  [CreateHoliday, { ...leave, branchIds: Array(201).fill(id) }, ["branchIds TOO_BIG"]],
  [LeaveRequestInput, { ...leave, startTime: "7:30", note: " " }, ["startTime INVALID_FORMAT", "note INVALID_VALUE"]],
  [EmployeeLeaveRequestInput, leave, ["employeeId REQUIRED"]],
  [AdjustLeaveBalance, { days: "-0.5", effectiveOn: "2026-01-01" }, []],
  [AdjustLeaveBalance, { days: "-0.0", effectiveOn: "2026-01-01" }, ["days INVALID_VALUE"]],
  [SetOpeningBalances, { rows: Array(1000).fill(row) }, []],
  [SetOpeningBalances, { rows: Array(1001).fill(row) }, ["rows TOO_BIG"]],
])("%#: a body is refused at the right field", (schema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});

test("only types that keep a balance can be opened with one", () => {
  const kinds = ["accrual_annual", "yearly_allowance", "per_event", "from_type", "unlimited", "credit_only"] as const;
  expect(kinds.filter((kind) => isAccruingEntitlement({ kind }))).toEqual([
    "accrual_annual",
    "yearly_allowance",
    "credit_only",
  ]);
});
