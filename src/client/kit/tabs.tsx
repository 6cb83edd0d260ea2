import { Tabs } from "@mantine/core";
import { Link, useLocation } from "@tanstack/react-router";
import type { ReactNode } from "react";
import { useT } from "../prefs/translate";
import classes from "./kit.module.css";
import type { LinkItem } from "./page";
import { NumberText } from "./values";

type TabsBarProps<Value extends string> = {
  /** `mark` stands after the label, in place of a count. */
  tabs: { value: Value; label: string; count?: number; mark?: ReactNode; icon?: ReactNode }[];
  value: Value;
  onChange: (value: Value) => void;
  /** The accessible name of the strip. */
  label?: string;
  /** The current tab's content. */
  children: ReactNode;
};

/** On a phone the strip is longer than the screen, and a link may lead to its far end. */
function bringIntoView(tab: HTMLElement | null) {
  const strip = tab?.parentElement;
  if (!strip) return;
  const middleOf = (element: HTMLElement) => {
    const { left, width } = element.getBoundingClientRect();
    return left + width / 2;
  };
  const scroll = () => {
    strip.scrollLeft += middleOf(tab) - middleOf(strip);
  };
  requestAnimationFrame(scroll); // earlier, the page would be laid out twice
}

export function TabsBar<Value extends string>({ tabs, value, onChange, label, children }: TabsBarProps<Value>) {
  const t = useT();
  return (
    <Tabs value={value} onChange={(chosen) => chosen && onChange(chosen as Value)} keepMounted={false}>
      <Tabs.List aria-label={label ?? t("ui.tabs")} className={classes.tabsList}>
        {tabs.map((tab) => (
          <Tabs.Tab
            key={tab.value}
            ref={tab.value === value ? bringIntoView : undefined}
            value={tab.value}
            leftSection={tab.icon}
            className={classes.tab}
          >
            <TabLabel {...tab} />
            {tab.mark}
          </Tabs.Tab>
        ))}
      </Tabs.List>
      <Tabs.Panel value={value} pt="lg">
        {children}
      </Tabs.Panel>
    </Tabs>
  );
}

type LinkTabsProps = { tabs: (LinkItem & { count?: number; icon?: ReactNode })[]; label?: string };

/** Tabs that are pages of their own. */
export function LinkTabs({ tabs, label }: LinkTabsProps) {
  const t = useT();
  const path = useLocation({ select: ({ pathname }) => pathname });
  const active = activeTab(
    tabs.map(({ to }) => to),
    path,
  );
  return (
    <nav aria-label={label ?? t("ui.tabs")} className={classes.linkTabs}>
      {tabs.map(({ label: name, count, icon, ...target }) => (
        <Link
          key={target.to}
          {...target}
          ref={target.to === active ? bringIntoView : undefined}
          className={classes.linkTab}
          activeOptions={{ exact: true }} // by itself it would mark every tab whose path begins this one
          data-active={target.to === active || undefined}
          aria-current={target.to === active ? "page" : undefined}
        >
          {icon}
          <TabLabel label={name} count={count} />
        </Link>
      ))}
    </nav>
  );
}

/** The tab whose address leads furthest toward the path. */
export const activeTab = (tabs: string[], path: string) =>
  tabs
    .filter((to) => path === to || path.startsWith(`${to}/`))
    .reduce<string | undefined>((longest = "", to) => (to.length > longest.length ? to : longest), undefined);

const TabLabel = ({ label, count }: { label: string; count?: number }) => (
  <>
    {label}
    {count ? (
      <span className={classes.tabCount}>
        <NumberText value={count} />
      </span>
    ) : null}
  </>
);
