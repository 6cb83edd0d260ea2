import type * as v from "valibot";
import { expect, test } from "vitest";
import { ClearanceChecklist, defaultClearanceChecklist } from "./clearance-checklist";
import { LastWorkingDayInput } from "./decision-fields";
import { failures } from "./failures";
import { noticePeriodKind, terminationReasons } from "./offboarding";
import { CreateTermination, ResignationInput } from "./offboarding-bodies";

const id = "00000000-0000-0000-0000-000000000000";
const termination = {
  employeeId: id,
  noticeDate: "2026-03-01",
  lastWorkingDay: "2026-03-31",
  reasonCode: "retirement",
};
const [manager, hr] = defaultClearanceChecklist;
const coded = (count: number) => Array.from({ length: count }, (_, index) => ({ ...manager, code: `i${index}` }));

test.each([
  [CreateTermination, termination, []],
  [CreateTermination, { ...termination, reasonCode: "dismissal" }, ["reasonCode INVALID_VALUE"]],
  [
    ResignationInput,
    { leavingReasonCode: "bored" },
    ["lastWorkingDayProposed REQUIRED", "leavingReasonCode INVALID_VALUE"],
  ],
  [
    LastWorkingDayInput,
    { lastWorkingDay: "", noticeWaiverReason: " " },
    ["lastWorkingDay INVALID_DATE", "noticeWaiverReason INVALID_VALUE"],
  ],
  [ClearanceChecklist, defaultClearanceChecklist, []],
  [ClearanceChecklist, coded(20), []],
  [ClearanceChecklist, coded(21), ["TOO_BIG"]],
  [ClearanceChecklist, [hr, { ...manager, code: "hr" }], ["INVALID_VALUE"]],
  [
    ClearanceChecklist,
    [{ ...hr, code: "2nd", assignee: { kind: "queue" } }],
    ["0.code INVALID_FORMAT", "0.assignee.queueCode REQUIRED"],
  ],
])("%#: a body is refused at the right field", (schema: v.GenericSchema, body, expected) => {
  expect(failures(schema, body)).toEqual(expected);
});

test("notice is given by who resigns, and by the employer who ends or retires", () => {
  expect(
    terminationReasons.map((reason) => [reason, noticePeriodKind(reason)]).filter(([, kind]) => kind !== "none"),
  ).toEqual([
    ["resignation", "resignation"],
    ["employer_termination", "employer"],
    ["retirement", "employer"],
  ]);
});
