import * as v from "valibot";
import { oneOf, record, wrong } from "./values";

/** How long a step may take, or how soon a ticket is to be answered. */
export const FlowDuration = record({
  value: v.pipe(
    v.number(wrong("INVALID_VALUE")),
    v.integer("INVALID_VALUE"),
    v.minValue(1, "TOO_SMALL"),
    v.maxValue(365, "TOO_BIG"),
  ),
  unit: oneOf(["working_days", "hours"]),
});
export type FlowDuration = v.InferOutput<typeof FlowDuration>;
