import * as v from "valibot";
import { locale, names, numerals, record, theme } from "./values";

/** What everyone may know of the company, before anyone has signed in. */
export const TenantPublicInfo = record({
  ...names,
  defaultLocale: locale,
  defaultNumerals: numerals,
  defaultTheme: theme,
  tone: v.picklist(["warm", "formal"]),
  loginMethods: v.array(v.picklist(["password", "code"])),
  mode: v.picklist(["cloud", "onprem"]),
});
export type TenantPublicInfo = v.InferOutput<typeof TenantPublicInfo>;
