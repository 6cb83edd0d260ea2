import { expect, test } from "vitest";
import { FileCorrection, RequestCorrection } from "./attendance-corrections-bodies";
import { AttendancePolicyBody } from "./attendance-policies-bodies";
import { failures } from "./failures";
import { DecideOvertime } from "./overtime-bodies";
import { SaveRosterEntries } from "./rosters-bodies";
import { ChangeShift, ChangeWorkSchedule, CreateShift } from "./schedules-bodies";

const id = "00000000-0000-0000-0000-000000000000";
const night = { start: "22:00", end: "06:00" };
const shift = { nameAr: "ليلي", segments: [night], color: "#1a2B3c" };
const correction = { workDate: "2026-03-01", kind: "add_punch", reasonCode: "forgot" };
const entry = { employeeId: id, workDate: "2026-03-01", shiftId: null };

test.each([
  [CreateShift, shift, []],
  [CreateShift, { ...shift, nameAr: null }, ["nameAr REQUIRED"]],
  [CreateShift, { ...shift, segments: [night, night, night] }, ["segments TOO_BIG"]],
  [
    CreateShift,
    { ...shift, segments: [{ start: "24:00" }] },
    ["segments.0.start INVALID_FORMAT", "segments.0.end REQUIRED"],
  ],
  [CreateShift, { ...shift, color: "#12345g" }, ["color INVALID_FORMAT"]],
  [ChangeShift, { reasonCode: "other" }, ["REQUIRED"]],
  [ChangeWorkSchedule, { cycle: Array(56).fill(null), workdays: [0, 6] }, []],
  [ChangeWorkSchedule, { cycle: [], workdays: [7] }, ["cycle TOO_SMALL", "workdays.0 TOO_BIG"]],
  [AttendancePolicyBody, { validFrom: "2026-01-01", overtimeRoundingMinutes: 15 }, []],
  [
    AttendancePolicyBody,
    { overtimeRoundingMinutes: 20 },
    ["validFrom REQUIRED", "overtimeRoundingMinutes INVALID_VALUE"],
  ],
  [SaveRosterEntries, { entries: Array(2000).fill(entry) }, []],
  [SaveRosterEntries, { entries: Array(2001).fill(entry) }, ["entries TOO_BIG"]],
  [DecideOvertime, { decision: "approve", approvedQuantity: "1.5" }, []],
  [DecideOvertime, { decision: "approve", approvedQuantity: "10000" }, ["approvedQuantity INVALID_DECIMAL"]],
  [RequestCorrection, { ...correction, punchAt: "2026-13-01T07:00:00Z" }, ["punchAt INVALID_DATE"]],
  [FileCorrection, correction, ["employeeId REQUIRED"]],
])("%#: a body is refused at the right field", (schema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});
