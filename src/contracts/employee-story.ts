import * as v from "valibot";
import { ExplanationSource } from "./explanation";
import { day, Money, record } from "./values";

/** An employee's story in sentences: each line is a message and its values. */
export const Explanation = record({
  asOf: day,
  lines: v.array(
    record({
      code: v.string(),
      params: v.record(v.string(), v.nullable(v.union([v.string(), v.number(), Money]))),
      source: v.optional(ExplanationSource),
    }),
  ),
});
export type Explanation = v.InferOutput<typeof Explanation>;
