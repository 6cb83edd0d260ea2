import type { RequestType } from "./request-types";

export const requestTypeNames: Record<RequestType, { ar: string; en: string }> = {
  leave: { ar: "إجازة", en: "leave" },
  attendance_correction: { ar: "تصحيح دوام", en: "attendance correction" },
  overtime: { ar: "إضافي", en: "overtime" },
  shift_swap: { ar: "تبديل وردية", en: "shift swap" },
  letter: { ar: "كتاب رسمي", en: "letter" },
  mission: { ar: "مهمة", en: "mission" },
  ticket: { ar: "تذكرة", en: "ticket" },
  profile_change: { ar: "تعديل بيانات", en: "profile change" },
  document_update: { ar: "تجديد وثيقة", en: "document update" },
  advance: { ar: "سلفة", en: "advance" },
  announcement: { ar: "إعلان", en: "announcement" },
  disciplinary_action: { ar: "جزاء", en: "disciplinary action" },
  disciplinary_appeal: { ar: "تظلّم", en: "appeal" },
  resignation: { ar: "استقالة", en: "resignation" },
  termination: { ar: "إنهاء خدمة", en: "termination" },
  vacancy: { ar: "شاغر", en: "vacancy" },
  job_offer: { ar: "عرض عمل", en: "job offer" },
};
