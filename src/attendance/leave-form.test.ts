import { expect, test } from "vitest";
import { bodyOfLeave, checkLeave, emptyLeave, type LeaveForm } from "./leave-form";

const annual = { code: "annual", unit: "day" } as const;
const hourly = { code: "hourly", unit: "hour" } as const;
const required = "employees.form.required";
const days = { leaveTypeId: "a", startDate: "2026-04-12", endDate: "2026-04-14" };
const times = { startTime: "09:30", endTime: "11:00" };

test.each<[Partial<LeaveForm>, typeof annual | typeof hourly | undefined, object]>([
  [{}, undefined, { leaveTypeId: required, startDate: required, endDate: required }],
  [days, annual, {}],
  [{ ...days, endDate: "2026-04-11" }, annual, { endDate: "leave.request.datesInvalid" }],
  [{ ...days, endDate: "" }, hourly, { startTime: required, endTime: required }],
  [{ ...days, ...times }, hourly, {}],
  [{ ...days, ...times, endTime: "09:30" }, hourly, { endTime: "leave.request.timesInvalid" }],
])("%#: each wrong field has its message", (form, type, expected) => {
  const errors = Object.entries(checkLeave({ ...emptyLeave, ...form }, type)).filter(([, wrong]) => wrong);
  expect(Object.fromEntries(errors)).toEqual(expected);
});

test("what was typed for the other unit is not sent", () => {
  const form = { ...emptyLeave, ...days, ...times, note: "  " };
  const sent = { leaveTypeId: "a", startDate: "2026-04-12", showTypeToColleagues: false };
  expect(bodyOfLeave(form, annual)).toEqual({ ...sent, endDate: "2026-04-14" });
  expect(bodyOfLeave(form, hourly)).toEqual({ ...sent, endDate: "2026-04-12", ...times });
});
