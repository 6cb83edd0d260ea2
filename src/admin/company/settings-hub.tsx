/*
 * Lays out the company's settings as a list of sections beside the one that is open. No state is
 * kept here: the address hash picks the section, and the links in the list change that hash. A
 * wide screen shows list and section together, while a phone shows one or the other with a link
 * back to the list.
 */
import IconChevronLeft from "@tabler/icons-react/icons/IconChevronLeft";
import { Link } from "@tanstack/react-router";
import { BackLink, PageShell, Section } from "../../client/kit/page";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { useIsPhone } from "../../client/kit/table";
import { useT } from "../../client/prefs/translate";
import classes from "./settings.module.css";
import type { SettingsSection } from "./settings-sections";

type SettingsHubProps = { sections: SettingsSection[]; hash: string };

/** The company's settings in sections; the address says which is open. */
export function SettingsHub({ sections, hash }: SettingsHubProps) {
  const t = useT();
  const isPhone = useIsPhone();
  // An empty or unknown hash opens the first section on a wide screen and nothing on a phone,
  // which is how the phone gets its list. With no sections at all nothing is open on either.
  const open = sections.find(({ key }) => key === hash) ?? (isPhone ? undefined : sections[0]);
  return (
    <PageShell
      title={t("nav.items.companySettings")}
      description={t("settings.companyIntro")}
      moreActions={[{ label: t("shell.preferences"), to: "/settings", hash: "me" }]}
    >
      {isPhone && open && <BackLink label={t("settings.sections.all")} to="/settings" />}
      <div className={classes.hub}>
        {!(isPhone && open) && <SettingsSectionNav sections={sections} open={open?.key ?? null} />}
        {open && <SettingsSectionPanel key={open.key} section={open} />}
      </div>
    </PageShell>
  );
}

/**
 * `open` is null when no section is open, and then no link is marked as current. A false
 * `data-open` is turned into undefined so that the attribute is absent rather than "false".
 */
function SettingsSectionNav({ sections, open }: { sections: SettingsSection[]; open: string | null }) {
  const t = useT();
  return (
    <nav aria-label={t("settings.sections.label")} className={classes.nav}>
      {sections.map(({ key, icon: Icon }) => (
        <Link
          key={key}
          to="/settings"
          hash={key}
          className={classes.section}
          data-open={key === open || undefined}
          aria-current={key === open ? "page" : undefined}
        >
          <Icon size={20} aria-hidden />
          <span>
            {t(`settings.sections.${key}.title`)}
            <small>{t(`settings.sections.${key}.description`)}</small>
          </span>
          <IconChevronLeft size={16} className={classes.forward} aria-hidden />
        </Link>
      ))}
    </nav>
  );
}

/**
 * The hub keys this by section, so opening another one mounts a new panel and unsaved edits do not
 * carry over. The cast on `to` is for the type checker alone; the link still goes to the screen's
 * own address.
 */
function SettingsSectionPanel({ section: { key, links, content } }: { section: SettingsSection }) {
  const t = useT();
  return (
    <Section title={t(`settings.sections.${key}.title`)} description={t(`settings.sections.${key}.description`)}>
      {links.length > 0 && (
        <RowList label={t("settings.sections.screens")}>
          {links.map((link) => (
            <RowListItem
              key={link.key}
              link={{ to: link.to } as { to: "/settings" }}
              title={t(`settings.links.${link.key}.title`)}
              meta={t(`settings.links.${link.key}.description`)}
              actions={<IconChevronLeft size={16} className={classes.forward} aria-hidden />}
            />
          ))}
        </RowList>
      )}
      {content}
    </Section>
  );
}
