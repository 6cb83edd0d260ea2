import * as v from "valibot";
import { assistantRefusalCodes } from "./assistant";
import { assistantProviders } from "./assistant-settings";
import { changeOf, listFrom, rawText, trimmed } from "./body";
import { companySettings } from "./settings-registry";
import { matching, month, oneOf, record, wrong } from "./values";

export const AskAssistant = record({ text: trimmed(1000) });
export type AskAssistant = v.InferInput<typeof AskAssistant>;

const model = trimmed(100);
export const SetAssistantKey = record({
  provider: oneOf(assistantProviders),
  model,
  apiKey: matching(/^\S{10,400}$/),
});
export type SetAssistantKey = v.InferInput<typeof SetAssistantKey>;

export const ChangeAssistantSettings = changeOf({
  model,
  userDailyQuestions: companySettings.vessaUserDailyQuestions.schema,
  monthlyTokenLimit: companySettings.vessaMonthlyTokenLimit.schema,
  pricePerMillionTokens: companySettings.vessaPricePerMillionTokens.schema,
  retentionDays: companySettings.vessaRetentionDays.schema,
});
export type ChangeAssistantSettings = v.InferInput<typeof ChangeAssistantSettings>;

export const AssistantUsageQuery = record({ month: v.optional(month) });
export type AssistantUsageQuery = v.InferInput<typeof AssistantUsageQuery>;

/** What the server takes from the language model. The references are to what its tools gave in the same turn. */
export const ModelAnswer = record({
  blocks: listFrom(
    1,
    12,
    v.variant(
      "type",
      [
        record({ type: v.literal("text"), text: rawText(1500, 0) }),
        record({ type: v.literal("explanation"), ref: matching(/^E\d{1,4}$/) }),
        record({ type: v.literal("list"), items: listFrom(0, 20, rawText(300, 0)) }),
        record({ type: v.literal("plan"), ref: matching(/^A\d{1,4}$/) }),
        record({ type: v.literal("refusal"), code: oneOf(assistantRefusalCodes) }),
      ],
      wrong("INVALID_VALUE"),
    ),
  ),
});
export type ModelAnswer = v.InferOutput<typeof ModelAnswer>;
