import * as v from "valibot";
import { ExplanationNode } from "./explanation";
import { code, decimal, id, instant, month, record, whole } from "./values";

export const toolCallOutcomes = ["ok", "not_found", "denied", "invalid_args", "error"] as const;

/** One line of the log of what the assistant's model has called. */
export const ToolCallEntry = record({
  id,
  messageId: id,
  actorUserId: id,
  tool: v.string(),
  args: v.record(v.string(), v.unknown()),
  outcome: code(toolCallOutcomes),
  resultCount: v.nullable(whole),
  subjectEmployeeIds: v.array(id),
  fieldGroups: v.array(v.string()),
  durationMs: whole,
  createdAt: instant,
});
export type ToolCallEntry = v.InferOutput<typeof ToolCallEntry>;

/** What `payslip.myDifference` gives. */
export const MyPayDifference = record({
  previous: v.nullable(record({ payrollRunId: id, month })),
  net: v.nullable(record({ SYP: ExplanationNode, USD: ExplanationNode })),
});
export type MyPayDifference = v.InferOutput<typeof MyPayDifference>;

/** What `policy.advance` gives. Null means no limit. */
export const AdvancePolicy = record({
  maxAmountBasicMultiple: v.nullable(decimal),
  maxInstallments: v.nullable(whole),
  minServiceMonths: v.nullable(whole),
  maxOpenAdvances: v.nullable(whole),
});
export type AdvancePolicy = v.InferOutput<typeof AdvancePolicy>;
