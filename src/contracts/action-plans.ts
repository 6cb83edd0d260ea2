import * as v from "valibot";
import { assistantRecipeKeys } from "./recipes";
import { code, id, instant, names, nullableInstant, record, whole } from "./values";

export const actionPlanStatuses = [
  "proposed",
  "executing",
  "done",
  "partially_failed",
  "failed",
  "cancelled",
  "expired",
] as const;
export const planSources = ["recipe", "vessa"] as const;
export const planStepOutcomes = ["done", "failed", "skipped"] as const;

export const PlanFinding = record({
  code: v.string(),
  severity: v.optional(code(["blocking", "warning", "info"])),
  count: whole,
  link: v.nullish(v.string()),
  employeeIds: v.optional(v.array(id)),
  entityId: v.nullish(id),
  date: v.nullish(v.string()),
  overdue: v.optional(v.boolean()),
  sentRecently: v.optional(v.boolean()), // reminded in the last day, and not again
});
export type PlanFinding = v.InferOutput<typeof PlanFinding>;

const map = v.record(v.string(), v.unknown());

export const PlanStep = record({
  stepKey: v.string(),
  command: v.string(), // what the server runs, with `input` as its body
  input: map,
  titleKey: v.string(),
  params: v.record(v.string(), v.nullable(v.union([v.string(), v.number()]))),
});
export type PlanStep = v.InferOutput<typeof PlanStep>;

export const PlanStepResult = record({
  stepKey: v.string(),
  outcome: code(planStepOutcomes),
  code: v.optional(v.string()), // why it failed
  entityId: v.optional(v.string()), // the record it made
});
export type PlanStepResult = v.InferOutput<typeof PlanStepResult>;

/** What the server has prepared. Nothing runs until the user confirms it. */
export const AssistantPlan = record({
  id,
  version: whole,
  via: code(planSources),
  recipeKey: v.nullable(code(assistantRecipeKeys)),
  status: code(actionPlanStatuses),
  args: map,
  findings: v.array(PlanFinding),
  steps: v.array(PlanStep),
  selectedStepKeys: v.nullable(v.array(v.string())),
  results: v.array(PlanStepResult),
  expiresAt: instant,
  confirmedAt: nullableInstant,
  finishedAt: nullableInstant,
  createdAt: instant,
  people: v.record(v.string(), record(names)), // by the ids that findings and steps speak of
});
export type AssistantPlan = v.InferOutput<typeof AssistantPlan>;
