import * as v from "valibot";
import { ExplanationNode } from "./explanation";
import { payrollStaleReasons } from "./shared-lists";
import { code, id, listOf, month, nullableId, nullableInstant, record, stored } from "./values";

export const retroStatuses = ["pending", "included", "settled", "cancelled"] as const;

/** What a change in a locked month makes payable in a later one. */
export const RetroItem = record({
  ...stored,
  employeeId: v.optional(id), // left out for readers who may not see the people
  employeeCode: v.string(),
  originalMonth: month,
  originalRunId: id,
  baseRetroItemId: nullableId,
  preview: record({
    net: record({ SYP: ExplanationNode, USD: ExplanationNode }),
    employerCostSypEquivalent: ExplanationNode,
  }),
  status: code(retroStatuses),
  includedRunId: nullableId, // the run that pays it
  triggeredBy: id,
});
export type RetroItem = v.InferOutput<typeof RetroItem>;

/** A locked month of an employee that has changed since. */
export const RetroCandidate = record({
  employeeId: id,
  employeeCode: v.string(),
  month,
  payrollRunId: id,
  reasons: v.array(code(payrollStaleReasons)),
  since: nullableInstant,
});
export type RetroCandidate = v.InferOutput<typeof RetroCandidate>;
export const RetroCandidates = listOf(RetroCandidate);
