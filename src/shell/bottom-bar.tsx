import { UnstyledButton } from "@mantine/core";
import { useEventListener } from "@mantine/hooks";
import IconDots from "@tabler/icons-react/icons/IconDots";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { Link, useLocation } from "@tanstack/react-router";
import { useState } from "react";
import { useIsOpen } from "../client/kit/open-pages";
import { useT } from "../client/prefs/translate";
import classes from "./frame.module.css";
import { InboxMark } from "./inbox-mark";
import { navIcons } from "./nav-icons";
import {
  activeNavKey,
  bottomBarEntries,
  type NavGroup,
  type NavItem,
  routeMatchLength,
  type Space,
} from "./navigation";

type BottomBarProps = {
  space: Space;
  groups: NavGroup[];
  inboxCount: number;
  inboxDot: boolean;
  onRequest: () => void;
  onMore: () => void;
  moreOpen: boolean;
};

/** A phone's way around. It makes room while somebody types. */
export function BottomBar({ space, groups, inboxCount, inboxDot, onRequest, onMore, moreOpen }: BottomBarProps) {
  const t = useT();
  const isTyping = useIsTyping();
  const isOpen = useIsOpen();
  const activeKey = useLocation({
    select: ({ pathname }) => (routeMatchLength(pathname, "/inbox") > 0 ? "inbox" : activeNavKey(groups, pathname)),
  });

  const entries = groups.length > 0 ? bottomBarEntries(space, groups) : []; // whose it is, nobody knows yet

  const link = ({ key, to }: NavItem) => {
    const Icon = navIcons[key];
    return (
      <Link key={key} to={to} className={classes.barEntry} data-active={key === activeKey || undefined}>
        <span className={classes.barIcon}>
          <Icon size={22} stroke={1.7} aria-hidden />
          {key === "inbox" && <InboxMark count={inboxCount} dot={inboxDot} />}
        </span>
        {t(`nav.items.${key}`)}
      </Link>
    );
  };
  return (
    <nav aria-label={t("bottomNav.label")} className={classes.bottomBar} hidden={isTyping}>
      {entries.map((entry) => {
        if (entry.kind === "item") return isOpen(entry.item.to) && link(entry.item);
        if (entry.kind === "request")
          return (
            <UnstyledButton key="request" className={classes.barEntry} onClick={onRequest}>
              <span className={classes.barRequest}>
                <IconPlus size={26} aria-hidden />
              </span>
              {t("bottomNav.request")}
            </UnstyledButton>
          );
        return (
          <UnstyledButton key="more" className={classes.barEntry} aria-expanded={moreOpen} onClick={onMore}>
            <IconDots size={22} aria-hidden />
            {t("bottomNav.more")}
          </UnstyledButton>
        );
      })}
    </nav>
  );
}

const isField = (target: EventTarget | null) =>
  target instanceof HTMLElement &&
  (target.isContentEditable ||
    target.matches("textarea, select, input:not([type=checkbox], [type=radio], [type=button])"));

function useIsTyping() {
  const [isTyping, setIsTyping] = useState(false);
  useEventListener("focusin", ({ target }) => setIsTyping(isField(target)));
  useEventListener("focusout", ({ relatedTarget }) => setIsTyping(isField(relatedTarget)));
  return isTyping;
}
