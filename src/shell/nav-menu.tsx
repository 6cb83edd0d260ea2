import { UnstyledButton, VisuallyHidden } from "@mantine/core";
import IconBriefcase from "@tabler/icons-react/icons/IconBriefcase";
import IconLock from "@tabler/icons-react/icons/IconLock";
import IconUserCircle from "@tabler/icons-react/icons/IconUserCircle";
import { Link, useLocation } from "@tanstack/react-router";
import { useId } from "react";
import { useT } from "../client/prefs/translate";
import classes from "./frame.module.css";
import { InboxMark } from "./inbox-mark";
import { navIcons } from "./nav-icons";
import { activeNavKey, type NavGroup, type NavItem, type Space } from "./navigation";

type NavMenuProps = {
  space: Space;
  groups: NavGroup[];
  inboxCount: number;
  onPick: () => void;
  onLocked: (item: NavItem) => void;
};

export function NavMenu({ space, groups, inboxCount, onPick, onLocked }: NavMenuProps) {
  const t = useT();
  const activeKey = useLocation({ select: ({ pathname }) => activeNavKey(groups, pathname) });
  const SpaceIcon = space === "work" ? IconBriefcase : IconUserCircle;
  return (
    <nav aria-label={t("nav.main")}>
      <p className={classes.spaceTag}>
        <SpaceIcon size={16} aria-hidden />
        {t("shell.space.tag")} <b>{t(`shell.space.${space}`)}</b>
      </p>
      {groups.map((group) => (
        <Group key={group.key} title={group.key && t(`nav.groups.${group.key}`)}>
          {group.items.map((item) => (
            <li key={item.key}>
              <Entry
                item={item}
                isActive={item.key === activeKey}
                inboxCount={inboxCount}
                onPick={onPick}
                onLocked={onLocked}
              />
            </li>
          ))}
        </Group>
      ))}
    </nav>
  );
}

function Group({ title, children }: { title: string | null; children: React.ReactNode }) {
  const id = useId();
  return (
    <>
      {title && (
        <p id={id} className={classes.navGroup}>
          {title}
        </p>
      )}
      <ul aria-labelledby={title ? id : undefined} className={classes.navList}>
        {children}
      </ul>
    </>
  );
}

type EntryProps = Omit<NavMenuProps, "space" | "groups"> & { item: NavItem; isActive: boolean };

function Entry({ item, isActive, inboxCount, onPick, onLocked }: EntryProps) {
  const t = useT();
  const Icon = navIcons[item.key];
  const content = (
    <>
      <Icon size={20} stroke={1.7} aria-hidden />
      <span className={classes.navLabel}>{t(`nav.items.${item.key}`)}</span>
      {item.key === "inbox" && <InboxMark count={inboxCount} />}
    </>
  );
  if (item.locked)
    return (
      <UnstyledButton
        className={classes.navItem}
        data-locked
        title={t("shell.locked")}
        onClick={() => {
          onPick();
          onLocked(item);
        }}
      >
        {content}
        <IconLock size={16} aria-hidden />
        <VisuallyHidden>{t("shell.locked")}</VisuallyHidden>
      </UnstyledButton>
    );
  return (
    <Link
      to={item.to}
      className={classes.navItem}
      data-active={isActive || undefined}
      aria-current={isActive ? "page" : undefined}
      activeProps={{ "aria-current": isActive ? "page" : undefined }}
      onClick={onPick}
    >
      {content}
      {isActive && <Star />}
    </Link>
  );
}

const Star = () => (
  <svg viewBox="0 0 10 10" width={10} height={10} className={classes.star} aria-hidden="true">
    <path d="M5 0Q5.6 4.4 10 5 5.6 5.6 5 10 4.4 5.6 0 5 4.4 4.4 5 0" fill="currentColor" />
  </svg>
);
