import { useIsOpen } from "./open-pages";
import type { LinkItem } from "./page";
import { LinkTabs } from "./tabs";

/** The pages behind one entry of the menu; a single one needs no bar. `may && { … }` leaves a page out. */
export function PersonalTabs({ tabs, label }: { tabs: (LinkItem | false)[]; label: string }) {
  const isOpen = useIsOpen();
  const shown = tabs.filter((tab) => tab !== false && isOpen(tab.to)) as LinkItem[];
  return shown.length > 1 ? <LinkTabs tabs={shown} label={label} /> : null;
}
