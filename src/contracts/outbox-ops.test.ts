import { expect, test } from "vitest";
import { failures } from "./failures";
import { OutboxBatchResult, outboxOpBody, outboxOpPath } from "./outbox-ops";

test("an operation's fields go into its path, each as one segment, and the others into its body", () => {
  const op = { attendanceCorrectionId: "a/b", note: "خطأ", id: "1" };
  expect(outboxOpPath("attendanceCorrectionCancel", op)).toBe("/me/attendance-corrections/a%2Fb/cancel");
  expect(outboxOpBody("attendanceCorrectionCancel", op)).toEqual({ note: "خطأ", id: "1" });
  expect(outboxOpPath("punch", op)).toBe("/me/punches/batch");
  expect(outboxOpBody("leaveRequest", op)).toEqual(op);
});

test.each([{}, { punchId: "" }, { punchId: 7 }])("an operation without its path's field cannot be sent: %j", (op) => {
  expect(() => outboxOpPath("punchSelfie", op)).toThrow(new Error("Missing punchId"));
});

test("a batch's answer is read whatever the code of a refusal, but not without one", () => {
  const answer = (result: object) => ({ results: [{ id: "1", ...result }], serverTime: "2026-03-01T07:30:00Z" });
  expect(failures(OutboxBatchResult, answer({ status: "rejected", code: "NEVER_HEARD_OF" }))).toEqual([]);
  expect(failures(OutboxBatchResult, answer({ status: "rejected" }))).toEqual(["results.0.code REQUIRED"]);
});
