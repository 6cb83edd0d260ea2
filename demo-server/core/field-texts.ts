import type { FieldCode } from "../../src/contracts/values";

/** What people read at a field. */
export const fieldTexts: Record<FieldCode, { ar: string; en: string }> = {
  REQUIRED: { ar: "هالحقل مطلوب.", en: "This field is required." },
  INVALID_DECIMAL: { ar: "اكتب رقم.", en: "Enter a number." },
  INVALID_DATE: { ar: "هالتاريخ مو صحيح.", en: "This date is not valid." },
  INVALID_FORMAT: { ar: "مو مكتوب بالشكل الصحيح.", en: "This is not written in the right form." },
  INVALID_VALUE: { ar: "هالقيمة مو مقبولة.", en: "This value is not accepted." },
  TOO_SMALL: { ar: "هالقيمة أصغر من المسموح.", en: "This is less than allowed." },
  TOO_BIG: { ar: "العدد أكبر من المسموح.", en: "These are more than allowed." },
  UNKNOWN_FIELD: { ar: "هالحقل مو مطلوب هون.", en: "This field does not belong here." },
};
