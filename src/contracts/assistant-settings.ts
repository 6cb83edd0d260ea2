import * as v from "valibot";
import { code, day, decimal, month, nullableInstant, nullableText, record, whole } from "./values";

export const assistantProviders = ["gemini", "openai_compatible", "anthropic"] as const;
export const assistantKeyStatuses = ["no_key", "active", "invalid", "quota"] as const;

const usd = v.literal("USD"); // what providers bill in

export const AssistantSettings = record({
  version: whole,
  enabled: v.boolean(),
  provider: v.nullable(code(assistantProviders)),
  model: nullableText,
  keyHint: nullableText, // the key itself is never given back
  status: code(assistantKeyStatuses),
  statusCheckedAt: nullableInstant,
  suggestedModels: v.record(v.string(), v.array(v.string())), // by provider
  egress: v.boolean(), // whether the server reaches the outside at all
  limits: record({
    userDailyQuestions: whole,
    monthlyTokenLimit: v.nullable(whole),
    pricePerMillionTokens: v.nullable(record({ input: decimal, output: decimal, currency: usd })),
    retentionDays: whole,
  }),
});
export type AssistantSettings = v.InferOutput<typeof AssistantSettings>;

const counts = {
  questions: whole,
  answered: whole,
  failed: whole,
  inputTokens: whole,
  outputTokens: whole,
  toolCalls: whole,
};
/** Of one month. */
export const AssistantUsage = record({
  month,
  days: v.array(record({ day, ...counts })),
  totals: record(counts),
  activeUsers: whole,
  limit: v.nullable(whole),
  remaining: v.nullable(whole),
  estimatedCost: v.nullable(record({ amount: v.string(), currency: usd })),
  topTools: v.array(record({ tool: v.string(), count: whole })),
});
export type AssistantUsage = v.InferOutput<typeof AssistantUsage>;
