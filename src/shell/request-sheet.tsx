import IconChecklist from "@tabler/icons-react/icons/IconChecklist";
import { Link } from "@tanstack/react-router";
import type { IsOpen } from "../client/kit/open-pages";
import { useT } from "../client/prefs/translate";
import { useMe } from "../client/session/session-data";
import classes from "./frame.module.css";
import { BottomSheet } from "./lazy-dialogs";
import { shortcutIcons } from "./nav-icons";
import { requestShortcuts } from "./navigation";

type RequestSheetProps = { isOpen: IsOpen; onClose: () => void };

/** What an employee can ask for, one tap away. */
export function RequestSheet({ isOpen, onClose }: RequestSheetProps) {
  const t = useT();
  const shortcuts = requestShortcuts(useMe()).filter(({ to }) => isOpen(to));
  return (
    <BottomSheet title={t("bottomNav.sheet.title")} onClose={onClose}>
      <nav aria-label={t("bottomNav.sheet.title")} className={classes.shortcuts}>
        {shortcuts.map(({ key, to }) => {
          const Icon = shortcutIcons[key];
          return (
            <Link key={key} to={to} className={classes.shortcut} onClick={onClose}>
              <Icon size={22} stroke={1.7} aria-hidden />
              {t(`bottomNav.sheet.${key}`)}
            </Link>
          );
        })}
        {isOpen("/me/requests") && (
          <Link to="/me/requests" className={classes.shortcut} onClick={onClose}>
            <IconChecklist size={22} stroke={1.7} aria-hidden />
            {t("bottomNav.sheet.all")}
          </Link>
        )}
      </nav>
    </BottomSheet>
  );
}
