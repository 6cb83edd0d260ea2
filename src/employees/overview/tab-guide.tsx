import { Text } from "@mantine/core";
import { Section } from "../../client/kit/page";
import { useT } from "../../client/prefs/translate";
import { type FileSection, fileTabs } from "../file/sections";

/** What each of the other tabs holds. */
export function TabGuide({ sections }: { sections: FileSection[] }) {
  const t = useT();
  const tabs = fileTabs
    .map((tab) => ({ tab, held: sections.filter((section) => section.tab === tab) }))
    .filter(({ held }) => held.length > 0);
  if (tabs.length === 0) return null;
  return (
    <Section variant="card" title={t("employees.profile.guide")}>
      {tabs.map(({ tab, held }) => (
        <Text key={tab} size="sm" c="dimmed">
          <b>{t(`employees.profile.tabs.${tab}`)}</b>
          {t("employees.profile.guideSep")}
          {held.map(({ name }) => t(`employees.tabs.${name}`)).join(t("employees.profile.listSep"))}
        </Text>
      ))}
    </Section>
  );
}
