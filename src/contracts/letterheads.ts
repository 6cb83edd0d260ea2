import * as v from "valibot";
import { code, nullableId, nullableInstant, nullableText, record, stored } from "./values";

export const letterheadModes = ["composed", "image"] as const;

export const Letterhead = record({
  ...stored,
  legalEntityId: nullableId, // null: the whole company's
  mode: code(letterheadModes),
  logoFileId: nullableId,
  headerImageFileId: nullableId,
  footerImageFileId: nullableId,
  addressAr: nullableText,
  addressEn: nullableText,
  phone: nullableText,
  email: nullableText,
  website: nullableText,
  showCommercialRegister: v.boolean(),
  showTaxNumber: v.boolean(),
  accentColor: nullableText,
  archivedAt: nullableInstant,
});
export type Letterhead = v.InferOutput<typeof Letterhead>;
