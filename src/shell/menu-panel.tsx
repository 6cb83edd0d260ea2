import { ActionIcon, Avatar } from "@mantine/core";
import IconAdjustments from "@tabler/icons-react/icons/IconAdjustments";
import IconLogout from "@tabler/icons-react/icons/IconLogout";
import { createLink } from "@tanstack/react-router";
import type { ComponentProps, ReactNode } from "react";
import { initials } from "../client/kit/initials";
import { useT } from "../client/prefs/translate";
import classes from "./frame.module.css";

type MenuPanelProps = {
  name: string;
  nav: ReactNode;
  /** The way to punch, above the user. */
  punch?: ReactNode;
  onPick: () => void;
  onSignOut: () => void;
  signingOut: boolean;
};

/** A menu with its user at the foot. */
export function MenuPanel({ name, nav, punch, onPick, onSignOut, signingOut }: MenuPanelProps) {
  const t = useT();
  return (
    <div className={classes.menuPanel}>
      <div className={classes.menuScroll}>{nav}</div>
      {punch && <div className={classes.punchSlot}>{punch}</div>}
      <div className={classes.userRow}>
        <Avatar radius="xl" size={36} color="#7b4d5e" variant="filled">
          {initials(name)}
        </Avatar>
        <span className={classes.userName}>{name}</span>
        <ActionLink
          to="/settings"
          hash="me"
          title={t("shell.preferences")}
          aria-label={t("shell.preferences")}
          onClick={onPick}
        >
          <IconAdjustments size={20} stroke={1.7} />
        </ActionLink>
        <ActionIcon
          size="lg"
          className={classes.navAction}
          title={t("auth.logout")}
          aria-label={t("auth.logout")}
          loading={signingOut}
          onClick={onSignOut}
        >
          <IconLogout size={20} stroke={1.7} className={classes.turned} />
        </ActionIcon>
      </div>
    </div>
  );
}

const ActionLink = createLink((props: Omit<ComponentProps<"a">, "color" | "size">) => (
  <ActionIcon component="a" size="lg" {...props} className={classes.navAction} />
));
