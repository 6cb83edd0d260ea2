import * as v from "valibot";
import { names, record } from "./values";

/** What everyone may know of the company, before anyone has signed in. */
export const TenantPublicInfo = record({
  ...names,
  defaultLocale: v.picklist(["ar", "en"]),
  defaultNumerals: v.picklist(["latn", "arab"]),
  defaultTheme: v.picklist(["light", "dark", "system"]),
  tone: v.picklist(["warm", "formal"]),
  loginMethods: v.array(v.picklist(["password", "code"])),
  mode: v.picklist(["cloud", "onprem"]),
});
export type TenantPublicInfo = v.InferOutput<typeof TenantPublicInfo>;
