import * as v from "valibot";
import { id, Money, record } from "./values";

/** The record, and the change to it, that a line comes from. */
export const ExplanationSource = record({ entityType: v.string(), entityId: v.string(), auditId: v.optional(id) });
export type ExplanationSource = v.InferOutput<typeof ExplanationSource>;

/** One step of a figure that the server explains. */
export type ExplanationNode = {
  code: string;
  params: Record<string, unknown>;
  value?: number | Money;
  source?: ExplanationSource;
  children?: ExplanationNode[];
};

export const ExplanationNode: v.GenericSchema<ExplanationNode> = record({
  code: v.string(),
  params: v.record(v.string(), v.unknown()),
  value: v.optional(v.union([v.number(), Money])),
  source: v.optional(ExplanationSource),
  children: v.optional(v.array(v.lazy(() => ExplanationNode))),
});
