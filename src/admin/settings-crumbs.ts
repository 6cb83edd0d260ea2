import type { LinkItem } from "../client/kit/page";
import { useT } from "../client/prefs/translate";

/** The section of the company's settings that leads to a page. */
const settingsCrumbSections = {
  "/payroll/letterhead": "identity",
  "/org": "structure",
  "/employees/import": "employees",
  "/settings/vessa": "vessa",
  "/recipes": "vessa",
  "/zarnel-support": "zarnel",
  "/zarnel-billing": "zarnel",
  "/settings/system": "zarnel",
} as const;

/** The way from the company's settings down to a page. */
export function useSettingsCrumbs(path: string, label: string): (LinkItem | { label: string; to?: undefined })[] {
  const t = useT();
  const section = path in settingsCrumbSections && settingsCrumbSections[path as keyof typeof settingsCrumbSections];
  const title = section && t(`settings.sections.${section}.title`);
  return [
    { label: t("nav.items.companySettings"), to: "/settings" },
    ...(title && title !== label ? [{ label: title, to: "/settings", hash: section } as const] : []), // some are called alike
    { label },
  ];
}
