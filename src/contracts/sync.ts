import * as v from "valibot";
import { code, record } from "./values";

/** The user's own records of which the device keeps a copy. */
export const syncKinds = [
  "dailyAttendance",
  "attendanceCorrection",
  "overtime",
  "rosterEntry",
  "shiftSwap",
  "leaveRequest",
  "leaveBalance",
  "holiday",
  "meToday",
  "payslip",
] as const;

/** What changed since a cursor. Read loosely: a kind that this client does not know must not stop the others. */
export const SyncDelta = record({
  changes: v.array(
    record({
      kind: v.string(),
      id: v.string(),
      version: v.number(),
      op: code(["upsert", "delete"]),
      data: v.optional(v.record(v.string(), v.unknown())),
    }),
  ),
  cursor: v.string(),
  hasMore: v.boolean(),
  resync: v.boolean(), // the copy is out of date: drop it first
  serverTime: v.optional(v.string()),
});
export type SyncDelta = v.InferOutput<typeof SyncDelta>;
