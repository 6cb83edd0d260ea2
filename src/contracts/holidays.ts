import * as v from "valibot";
import { day, id, listOf, names, nullableInstant, nullableText, record, stored, whole } from "./values";

export const Holiday = record({
  ...stored,
  ...names,
  startDate: day,
  endDate: day,
  branchIds: v.array(id), // none: every branch
  templateCode: nullableText, // the suggestion that it came from
  note: nullableText,
  archivedAt: nullableInstant,
});
export type Holiday = v.InferOutput<typeof Holiday>;

export const HolidaySuggestion = record({
  code: v.string(),
  name: record({ ar: v.string(), en: v.string() }),
  startDate: day,
  endDate: day,
  days: whole,
  expected: v.boolean(), // to be confirmed by the official announcement
  alreadyAdded: v.boolean(),
});
export type HolidaySuggestion = v.InferOutput<typeof HolidaySuggestion>;
export const HolidaySuggestionList = listOf(HolidaySuggestion);
