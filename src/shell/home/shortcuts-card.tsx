import { ButtonLink, type To } from "../../client/kit/link";
import { Section } from "../../client/kit/page";
import { useT } from "../../client/prefs/translate";
import classes from "./home.module.css";

export type Shortcut = { label: string; to: To };

/** The few things that this user does most. */
export function ShortcutsCard({ items }: { items: Shortcut[] }) {
  const t = useT();
  if (items.length === 0) return null;
  return (
    <Section variant="card" title={t("homes.shortcuts.title")}>
      <nav aria-label={t("homes.shortcuts.title")} className={classes.shortcuts}>
        {items.slice(0, 4).map(({ to, label }) => (
          <ButtonLink key={to} to={to} variant="light" size="sm">
            {label}
          </ButtonLink>
        ))}
      </nav>
    </Section>
  );
}
