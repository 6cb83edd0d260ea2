import { Text } from "@mantine/core";
import { Section } from "../../client/kit/page";
import { useT } from "../../client/prefs/translate";
import type { Employee } from "../../contracts/employees";
import type { Me } from "../../contracts/me";
import { type FileSection, fileTabs } from "../file/sections";
import type { OrgNames } from "../org-data";

type EmployeeOverviewProps = {
  employee: Employee;
  me: Me;
  names: OrgNames;
  /** The sections of the other tabs that the user is shown. */
  sections: FileSection[];
};

export const EmployeeOverview = ({ sections }: EmployeeOverviewProps) => <TabGuide sections={sections} />;

/** What each of the other tabs holds. */
function TabGuide({ sections }: Pick<EmployeeOverviewProps, "sections">) {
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
