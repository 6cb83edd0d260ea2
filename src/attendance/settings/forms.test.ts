/*
 * Checks the pure form logic behind the attendance settings without rendering anything: shift
 * lengths, the bodies sent for shifts and schedules, and the choice of the policy in force. Two
 * base forms, made from null as for new entries and given the required Arabic name, are spread
 * with one change at a time, so each case shows just the fields it depends on.
 */
import { expect, test } from "vitest";
import { type AttendancePolicy, defaultPolicy } from "../../contracts/attendance-policies";
import { policyInForce } from "./policy";
import { bodyOfSchedule, checkSchedule, scheduleForm } from "./schedule-form";
import { bodyOfShift, checkShift, requiredMinutes, shiftForm } from "./shift-form";

const shift = { ...shiftForm(null), nameAr: "ليلية" };

// 22:00 to 06:00 passes midnight and counts 480 minutes, less 30 of break, so 450. Equal times
// mean 1440 and not 0, and a missing time gives null. The last value tells whether the check puts
// an error on the start.
test.each([
  [
    "a night of eight hours with half an hour's break",
    { start: "22:00", end: "06:00", breakMinutes: "30" },
    450,
    false,
  ],
  ["the same time again is a whole day", { start: "09:00", end: "09:00" }, 1440, true],
  ["half an hour", { start: "08:00", end: "08:30" }, 30, true],
  ["two parts", { end: "12:00", isSplit: true }, 480, false],
  ["a time is missing", { end: "" }, null, true],
])("%s", (_, change, minutes, isWrong) => {
  const form = { ...shift, ...change };
  expect(requiredMinutes(form)).toBe(minutes);
  expect(Boolean(checkShift(form).start)).toBe(isWrong);
});

test("no grace is the policy's, and none at all is zero", () => {
  const body = bodyOfShift({ ...shift, graceLateMinutes: "", graceEarlyMinutes: "0" });
  expect(body).toMatchObject({ graceLateMinutes: null, graceEarlyMinutes: 0, nameEn: null, code: null });
  expect(body.segments).toHaveLength(1);
});

const schedule = { ...scheduleForm(null, "2026-06-10"), nameAr: "مكتب" };

test("a new schedule begins on the week's Sunday, and needs a shift", () => {
  // 2026-06-10 is a Wednesday, so the anchor goes back three days.
  expect(schedule.anchorDate).toBe("2026-06-07");
  expect(checkSchedule(schedule).cycle).toBe("attendance.schedules.cycleEmpty");
});

test("each kind sends what it is made of", () => {
  const hours = { ...schedule, kind: "flexible" as const, workdays: ["4", "0", "1"], hours: "7.5" };
  // The days are picked out of order and sent sorted; 7.5 hours times 60 is 450 minutes.
  expect(bodyOfSchedule(hours)).toMatchObject({ workdays: [0, 1, 4], dailyMinutes: 450, cycle: null, coreStart: null });
  // A core start without a core end is refused: both or neither.
  expect(checkSchedule({ ...hours, coreStart: "10:00" }).coreStart).toBe("attendance.schedules.coreInvalid");
  expect(checkSchedule({ ...hours, hours: "0" }).hours).toBeTruthy();
  // The core start typed here is dropped, because a pattern has no core hours.
  const pattern = bodyOfSchedule({ ...schedule, cycle: ["a", ""], coreStart: "10:00" });
  expect(pattern).toMatchObject({ cycle: ["a", null], workdays: null, coreStart: null });
});

test("the policy that began last holds, and a voided one never", () => {
  const row = (id: string, branchId: string | null, validFrom: string, rest = {}) =>
    ({
      ...defaultPolicy,
      id,
      branchId,
      validFrom,
      validTo: null,
      voidedAt: null,
      createdAt: "",
      ...rest,
    }) as AttendancePolicy;
  const rows = [
    row("company", null, "2025-01-01"),
    row("branch", "b", "2025-03-01", { nightStart: "21:00:00" }),
    row("voided", "b", "2025-04-01", { voidedAt: "2025-04-02T08:00:00Z" }),
    row("over", null, "2025-02-01", { validTo: "2025-02-28" }),
  ];
  // The branch's own row begins in March, so in February there is none. The function does not fall
  // back to the company's row; that is the caller's part.
  expect(policyInForce(rows, "b", "2025-02-15")).toBeUndefined();
  expect(policyInForce(rows, "b", "2025-05-01")).toMatchObject({ id: "branch", nightStart: "21:00" });
  // The end date is itself included, and of the two rows that cover the day the one begun later
  // wins.
  expect(policyInForce(rows, null, "2025-02-28")?.id).toBe("over");
  expect(policyInForce(rows, null, "2025-03-01")?.id).toBe("company");
});
