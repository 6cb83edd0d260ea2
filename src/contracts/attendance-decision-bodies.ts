import * as v from "valibot";
import { trimmed } from "./body";
import { oneOf, record } from "./values";

/** How a correction, overtime or a shift swap is decided. */
export const decision = { decision: oneOf(["approve", "reject"]), note: v.optional(trimmed(500)) };
export const AttendanceDecision = record(decision);
export type AttendanceDecision = v.InferInput<typeof AttendanceDecision>;
