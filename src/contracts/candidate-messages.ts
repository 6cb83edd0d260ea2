import * as v from "valibot";
import { offerLanguages } from "./shared-lists";
import { code, id, instant, nullableId, record } from "./values";

export const candidateMessageKinds = [
  "interview_invitation",
  "interview_changed",
  "interview_cancelled",
  "offer_sent",
  "regret",
] as const;
/** `manual`: the server sends nothing, the user copies the text. */
export const candidateMessageChannels = ["email", "whatsapp", "manual"] as const;
export const candidateMessageStatuses = ["queued", "sent", "failed", "copied"] as const;

export const MessagePreview = record({
  subject: v.string(),
  text: v.string(),
  channels: v.array(code(candidateMessageChannels)), // by which this candidate can be reached
});
export type MessagePreview = v.InferOutput<typeof MessagePreview>;

export const CandidateMessage = record({
  id,
  candidateId: id,
  jobApplicationId: nullableId,
  kind: code(candidateMessageKinds),
  channel: code(candidateMessageChannels),
  language: code(offerLanguages),
  status: code(candidateMessageStatuses),
  createdAt: instant,
});
export type CandidateMessage = v.InferOutput<typeof CandidateMessage>;
