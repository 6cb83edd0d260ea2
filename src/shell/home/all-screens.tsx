import { Link } from "@tanstack/react-router";
import { useT } from "../../client/prefs/translate";
import classes from "./home.module.css";
import { useAllScreens } from "./use-all-screens";

export function AllScreens() {
  const t = useT();
  return (
    <nav aria-label={t("today.allScreens")} className={classes.screens}>
      {useAllScreens().map(({ to, label, Icon }) => (
        <Link key={to} to={to} className={classes.screen}>
          <Icon size={18} stroke={1.7} aria-hidden />
          {t(label)}
        </Link>
      ))}
    </nav>
  );
}
