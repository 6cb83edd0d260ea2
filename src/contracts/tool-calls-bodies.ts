import * as v from "valibot";
import { pageQuery, rawText } from "./body";
import { day, id, record } from "./values";

export const ToolCallQuery = record({
  ...pageQuery,
  userId: v.optional(id),
  tool: v.optional(rawText(64)),
  from: v.optional(day),
  to: v.optional(day),
});
export type ToolCallQuery = v.InferInput<typeof ToolCallQuery>;
