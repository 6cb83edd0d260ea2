import * as v from "valibot";
import { id, Money, record } from "./values";

/** One step of a figure that the server explains. */
export type ExplanationNode = {
  code: string;
  params: Record<string, unknown>;
  value?: number | Money;
  source?: { entityType: string; entityId: string; auditId?: string };
  children?: ExplanationNode[];
};

export const ExplanationNode: v.GenericSchema<ExplanationNode> = record({
  code: v.string(),
  params: v.record(v.string(), v.unknown()),
  value: v.optional(v.union([v.number(), Money])),
  source: v.optional(record({ entityType: v.string(), entityId: v.string(), auditId: v.optional(id) })),
  children: v.optional(v.array(v.lazy(() => ExplanationNode))),
});
