import type { checkInPhrases } from "./check-ins";
import type { reminderKinds } from "./recipes";

/** Short lines that people and the server send by their code. */
export const phraseTexts: Record<
  (typeof checkInPhrases)[number] | (typeof reminderKinds)[number],
  { ar: string; en: string }
> = {
  thinking_of_you: { ar: "عم نطمّن عليك", en: "Thinking of you" },
  get_well: { ar: "إن شاء الله بخير", en: "Hope you are well" },
  miss_you: { ar: "اشتقنالك بالشغل", en: "We miss you at work" },
  missingDocument: { ar: "ارفع وثائقك الناقصة", en: "upload your missing documents" },
  overdueApproval: { ar: "في موافقات متأخرة ناطرتك", en: "approvals are overdue for you" },
  missingPunch: { ar: "صحّح بصمتك الناقصة", en: "fix your missing punches" },
  unreadAnnouncement: { ar: "في إعلان مهم ناطر قراءتك", en: "an important announcement awaits you" },
  probationDecision: { ar: "في تقييمات تجربة ناطرة قرارك", en: "probation reviews await your decision" },
};
