import { useLocation, useNavigate } from "@tanstack/react-router";
import { useState } from "react";
import { employeeLink } from "../employee-link";
import { type FileSection, type FileTab, fileSections, fileTabs } from "./sections";

type SectionName = FileSection["name"];

/** Where `?tab=` leads: it names a tab or a section. */
export function parseFileTabParam(name: unknown): { tab: FileTab; section?: SectionName } {
  const tab = fileTabs.find((each) => each === name);
  const section = fileSections.find((each) => each.name === name);
  if (tab || !section) return { tab: tab ?? "overview" };
  return { tab: section.tab, section: section.name };
}

type Opened = { [Tab in FileTab]?: SectionName[] };

const withOpen = (opened: Opened, { tab, section }: ReturnType<typeof parseFileTabParam>): Opened =>
  section ? { ...opened, [tab]: [...(opened[tab] ?? []), section] } : opened;

/** The tab that the address names, and its open sections, which are remembered while the page stays. */
export function useFilePlace(employeeId: string, shown: FileSection[]) {
  const navigate = useNavigate();
  const address = useLocation({ select: ({ search }) => (search as { tab?: unknown }).tab });
  const wanted = parseFileTabParam(address);
  const tab = shown.some((section) => section.tab === wanted.tab) ? wanted.tab : "overview";

  const [seen, setSeen] = useState(address);
  const [opened, setOpened] = useState(() => withOpen({}, wanted));
  // What the user came to change. Counted, because each time starts its section afresh.
  const [change, setChange] = useState({ section: null as FileSection | null, count: 0 });
  if (seen !== address) {
    setSeen(address);
    setOpened(withOpen(opened, wanted));
    // Left by a tab, a link, Back or Forward: whoever returns finds the section without its dialog.
    if (change.section?.tab !== wanted.tab) setChange({ ...change, section: null });
  }

  const names = shown.filter((section) => section.tab === tab).map(({ name }) => name);
  const remembered = names.filter((name) => opened[tab]?.includes(name));
  const isUntouched = remembered.length === 0 && opened[tab]?.length !== 0;
  const open = isUntouched ? names.slice(0, 1) : remembered;

  const choose = (next: FileTab) => {
    if (next === tab) return;
    void navigate({
      ...employeeLink(employeeId),
      search: next === "overview" ? {} : { tab: next },
      resetScroll: false,
    });
  };
  return {
    tab,
    open,
    change,
    choose,
    toggle: (name: SectionName) => {
      setOpened({ ...opened, [tab]: open.includes(name) ? open.filter((each) => each !== name) : [...open, name] });
      setChange({ ...change, section: null });
    },
    /** Opens a section with its change begun. */
    startChanging: (name: SectionName) => {
      const section = shown.find((each) => each.name === name);
      if (!section) return;
      setOpened(withOpen(opened, { tab: section.tab, section: section.name }));
      setChange({ section, count: change.count + 1 });
      choose(section.tab);
    },
  };
}
