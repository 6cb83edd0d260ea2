import * as v from "valibot";
import { oneOf, record } from "./values";

export const ChangePreferences = record({
  locale: v.nullish(oneOf(["ar", "en"])),
  numerals: v.nullish(oneOf(["latn", "arab"])),
  theme: v.nullish(oneOf(["light", "dark", "system"])),
});
export type ChangePreferences = v.InferInput<typeof ChangePreferences>;
