import * as v from "valibot";
import { id, record, wrong } from "./values";

/** The kinds that are alike in answers and bodies. */
export const plainResolvers = [
  record({
    kind: v.literal("subject_manager"),
    level: v.optional(v.picklist([1, 2], "INVALID_VALUE"), 1), // 2: the manager's manager
  }),
  record({ kind: v.literal("queue"), workQueueId: id }),
  record({ kind: v.literal("person"), userId: id }),
  record({ kind: v.literal("subject") }),
] as const;

/** Who a step or a task goes to. */
export const StepResolver = v.variant(
  "kind",
  [
    ...plainResolvers,
    record({ kind: v.literal("permission_holders"), permissions: v.array(v.string()) }), // any one of them
    record({ kind: v.literal("request_party"), role: v.string() }), // somebody whom the request names
  ],
  wrong("INVALID_VALUE"),
);
export type StepResolver = v.InferOutput<typeof StepResolver>;
