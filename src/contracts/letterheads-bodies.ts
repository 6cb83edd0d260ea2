import * as v from "valibot";
import { boolean, changeOf, flag, optionalText, printQuery, rawText } from "./body";
import { letterheadModes } from "./letterheads";
import { id, nullableId, oneOf, record } from "./values";

const letterhead = {
  mode: oneOf(letterheadModes),
  logoFileId: v.nullish(id),
  headerImageFileId: v.nullish(id),
  footerImageFileId: v.nullish(id),
  addressAr: optionalText(300),
  addressEn: optionalText(300),
  phone: optionalText(40),
  email: optionalText(200),
  website: optionalText(200),
  showCommercialRegister: boolean,
  showTaxNumber: boolean,
  accentColor: v.nullish(rawText(20, 0)),
};

export const LetterheadInput = record({ legalEntityId: nullableId, ...letterhead });
export type LetterheadInput = v.InferInput<typeof LetterheadInput>;
export const LetterheadPatch = changeOf(letterhead);
export type LetterheadPatch = v.InferInput<typeof LetterheadPatch>;

export const LetterheadListQuery = record({ includeArchived: v.optional(flag) });
export type LetterheadListQuery = v.InferInput<typeof LetterheadListQuery>;
export const LetterheadPreviewQuery = record({ legalEntityId: v.optional(id), ...printQuery });
export type LetterheadPreviewQuery = v.InferInput<typeof LetterheadPreviewQuery>;
