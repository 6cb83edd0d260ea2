import { Button } from "@mantine/core";
import { useState } from "react";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { ButtonLink } from "../../client/kit/link";
import { useIsOpen } from "../../client/kit/open-pages";
import { Section } from "../../client/kit/page";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import { shortcutIcons } from "../nav-icons";
import { requestShortcuts } from "../navigation";
import classes from "./home.module.css";

const LeaveRequestDialog = lazyDialog(() => import("../../attendance/leave-request-dialog"), "LeaveRequestDialog");

/** What the employee can ask for, one press away. */
export function AskCard() {
  const t = useT();
  const isOpen = useIsOpen();
  const me = useMe();
  const [isAskingLeave, setAskingLeave] = useState(false);
  const employeeId = me?.user.employeeId;
  const shortcuts = requestShortcuts(me).filter(({ to }) => isOpen(to));
  if (!employeeId || shortcuts.length === 0) return null;
  return (
    <Section variant="card" title={t("today.ask.title")}>
      <div className={classes.shortcuts}>
        {shortcuts.map(({ key, to }) => {
          const Icon = shortcutIcons[key];
          const looks = { variant: "light", size: "sm", leftSection: <Icon size={18} stroke={1.7} /> };
          const label = t(`bottomNav.sheet.${key}`);
          return key === "leave" ? (
            <Button
              key={key}
              {...looks}
              onPointerEnter={LeaveRequestDialog.preload}
              onClick={() => setAskingLeave(true)}
            >
              {label}
            </Button>
          ) : (
            <ButtonLink key={key} to={to} {...looks}>
              {label}
            </ButtonLink>
          );
        })}
      </div>
      {isAskingLeave && (
        <LeaveRequestDialog
          employeeId={employeeId}
          mine
          canAttach={hasPermission(me, "file.upload")}
          onClose={() => setAskingLeave(false)}
        />
      )}
    </Section>
  );
}
