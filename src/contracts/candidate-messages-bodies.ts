import * as v from "valibot";
import { boolean } from "./body";
import { candidateMessageChannels, candidateMessageKinds } from "./candidate-messages";
import { offerLanguages } from "./shared-lists";
import { id, oneOf, record } from "./values";

const message = {
  kind: oneOf(candidateMessageKinds),
  applicationId: id,
  interviewRoundId: v.optional(id),
  language: v.optional(oneOf(offerLanguages)),
};

export const MessagePreviewQuery = record(message);
export type MessagePreviewQuery = v.InferInput<typeof MessagePreviewQuery>;

export const SendCandidateMessage = record({
  ...message,
  channel: oneOf(candidateMessageChannels),
  override: v.optional(boolean),
});
export type SendCandidateMessage = v.InferInput<typeof SendCandidateMessage>;
