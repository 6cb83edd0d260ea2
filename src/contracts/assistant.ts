import * as v from "valibot";
import { ExplanationNode } from "./explanation";
import { code, id, instant, names, nullableText, record, whole } from "./values";

export const assistantMessageStatuses = ["answered", "fallback", "refused", "failed"] as const;
export const assistantRefusalCodes = ["decision_about_people", "out_of_scope", "no_data", "not_allowed"] as const;
export const answerNumberUnits = ["days", "hours", "minutes", "count", "percent", "money", "rate"] as const;
export const answerDateKinds = ["date", "month", "datetime"] as const;

export const AssistantConversation = record({
  id,
  version: whole,
  title: nullableText,
  lastMessageAt: instant,
  createdAt: instant,
});
export type AssistantConversation = v.InferOutput<typeof AssistantConversation>;

/** A piece of an answer's text, told so that it can be shown in the reader's language and digits. */
export const AnswerPart = v.variant("t", [
  record({ t: v.literal("text"), v: v.string() }),
  record({
    t: v.literal("number"),
    value: v.string(),
    unit: code(answerNumberUnits),
    currency: nullableText,
  }),
  record({ t: v.literal("date"), value: v.string(), kind: code(answerDateKinds) }),
  record({ t: v.literal("entity"), kind: v.string(), id, ...names, href: nullableText }),
  record({ t: v.literal("link"), href: v.string(), kind: v.string() }),
]);
export type AnswerPart = v.InferOutput<typeof AnswerPart>;

const parts = v.array(AnswerPart);
export const AnswerBlock = v.variant("type", [
  record({ type: v.literal("text"), parts }),
  record({ type: v.literal("list"), items: v.array(parts) }),
  record({ type: v.literal("explanation"), explanation: ExplanationNode }),
  record({ type: v.literal("plan"), actionPlanId: id }),
  record({ type: v.literal("refusal"), code: code(assistantRefusalCodes) }),
  record({ type: v.literal("facts"), tool: v.string(), rows: v.array(parts) }),
]);
export type AnswerBlock = v.InferOutput<typeof AnswerBlock>;

export const AssistantMessage = record({
  id,
  conversationId: id,
  role: code(["user", "assistant"]),
  status: v.nullable(code(assistantMessageStatuses)),
  purged: v.boolean(), // too old to be kept: its text is gone
  text: nullableText,
  blocks: v.nullable(v.array(AnswerBlock)),
  sources: v.array(record({ tool: v.string(), href: nullableText })),
  createdAt: instant,
});
export type AssistantMessage = v.InferOutput<typeof AssistantMessage>;

/** A question has been answered: the answer itself is read by its id. */
export const AssistantReply = record({
  userMessageId: id,
  assistantMessageId: id,
  status: code(assistantMessageStatuses),
});
export type AssistantReply = v.InferOutput<typeof AssistantReply>;
