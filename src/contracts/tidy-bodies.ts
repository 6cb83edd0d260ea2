import * as v from "valibot";
import { reasonFields } from "./body";
import { tidyRuleKeys } from "./tidy";
import { id, oneOf, record, wrong } from "./values";

export const DismissTidyItem = record({
  ruleKey: oneOf(tidyRuleKeys),
  employeeId: id,
  fingerprint: v.pipe(
    v.string(wrong("INVALID_VALUE")),
    v.minLength(1, "INVALID_VALUE"),
    v.maxLength(200, "INVALID_VALUE"),
  ),
  ...reasonFields,
});
export type DismissTidyItem = v.InferInput<typeof DismissTidyItem>;
