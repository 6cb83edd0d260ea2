import * as v from "valibot";
import { locale, numerals, record, theme } from "./values";

export const ChangePreferences = record({
  locale: v.nullish(locale),
  numerals: v.nullish(numerals),
  theme: v.nullish(theme),
});
export type ChangePreferences = v.InferInput<typeof ChangePreferences>;
