import type * as v from "valibot";
import { rawText, reasonFields } from "./body";
import { tidyRuleKeys } from "./tidy";
import { id, oneOf, record } from "./values";

export const DismissTidyItem = record({
  ruleKey: oneOf(tidyRuleKeys),
  employeeId: id,
  fingerprint: rawText(200),
  ...reasonFields,
});
export type DismissTidyItem = v.InferInput<typeof DismissTidyItem>;
