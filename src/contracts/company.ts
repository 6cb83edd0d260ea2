import * as v from "valibot";
import { code, locale, names, numerals, record, theme } from "./values";

/** What everyone may know of the company, before anyone has signed in. */
export const TenantPublicInfo = record({
  ...names,
  defaultLocale: locale,
  defaultNumerals: numerals,
  defaultTheme: theme,
  tone: code(["warm", "formal"]),
  loginMethods: v.array(code(["password", "code"])),
  mode: code(["cloud", "onprem"]),
});
export type TenantPublicInfo = v.InferOutput<typeof TenantPublicInfo>;
