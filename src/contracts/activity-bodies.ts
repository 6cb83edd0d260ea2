import * as v from "valibot";
import { pageQuery } from "./body";
import { id, instant, matching, record } from "./values";

export const ActivityQuery = record({
  ...pageQuery,
  since: v.optional(instant),
  subjectEmployeeId: v.optional(id),
  action: v.optional(matching(/^[a-zA-Z.]{1,100}$/)),
});
export type ActivityQuery = v.InferInput<typeof ActivityQuery>;
