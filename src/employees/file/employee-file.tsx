import { Alert, Card } from "@mantine/core";
import IconBriefcase from "@tabler/icons-react/icons/IconBriefcase";
import IconCash from "@tabler/icons-react/icons/IconCash";
import IconClock from "@tabler/icons-react/icons/IconClock";
import IconLayoutDashboard from "@tabler/icons-react/icons/IconLayoutDashboard";
import IconLock from "@tabler/icons-react/icons/IconLock";
import IconUser from "@tabler/icons-react/icons/IconUser";
import { Suspense } from "react";
import { Loading } from "../../client/kit/query-view";
import { TabsBar } from "../../client/kit/tabs";
import { useT } from "../../client/prefs/translate";
import { useBiometricDevicesEnabled } from "../../client/session/features-data";
import { MfaChallenge } from "../../client/session/mfa-challenge";
import type { Employee } from "../../contracts/employees";
import type { Me } from "../../contracts/me";
import type { Session } from "../../contracts/session";
import { useOrgNames } from "../org-data";
import { EmployeeOverview } from "../overview/employee-overview";
import { CollapsibleSection } from "./collapsible-section";
import { fileAccess } from "./file-access";
import { FileHeader } from "./file-header";
import { fileSections, fileTabs } from "./sections";
import { useFilePlace } from "./use-file-place";

const icons = { overview: IconLayoutDashboard, person: IconUser, work: IconBriefcase, pay: IconCash, time: IconClock };

type EmployeeFileProps = { employee: Employee; me: Me; session: Session };

/** Who it is, and five tabs of sections: `sections.ts` lists them. */
export function EmployeeFile({ employee, me, session }: EmployeeFileProps) {
  const t = useT();
  const names = useOrgNames(me);
  const access = fileAccess(me, session, employee);
  const hasDevices = useBiometricDevicesEnabled(access.reads("devicePin.manage", "attendanceDevice.read"));
  const shown = fileSections.flatMap((section) => {
    const isOff = section.name === "devicePins" && !hasDevices;
    const sight = !isOff && section.Content && section.shows(access);
    return sight ? [{ ...section, sight }] : [];
  });
  const { tab, open, change, choose, toggle, startChanging } = useFilePlace(employee.id, shown);

  const sectionsOf = (name: typeof tab) => shown.filter((section) => section.tab === name);
  const isLocked = (name: typeof tab) =>
    name !== "overview" && sectionsOf(name).every(({ sight }) => sight === "locked");
  const tabs = fileTabs
    .filter((name) => name === "overview" || sectionsOf(name).length > 0)
    .map((name) => {
      const Icon = isLocked(name) ? IconLock : icons[name];
      return { value: name, label: t(`employees.profile.tabs.${name}`), icon: <Icon size={18} /> };
    });

  const challenge = (
    <Card maw={480}>
      <MfaChallenge session={session} />
    </Card>
  );
  return (
    <>
      <FileHeader employee={employee} names={names} access={access} onChange={startChanging} />
      {employee.status === "archived" && <Alert color="neutral">{t("employees.archivedNote")}</Alert>}
      <TabsBar tabs={tabs} value={tab} onChange={choose}>
        {tab === "overview" ? (
          <EmployeeOverview employee={employee} access={access} names={names} sections={shown} />
        ) : isLocked(tab) ? (
          challenge
        ) : (
          sectionsOf(tab).map(({ name, edits, sight, Content }) => (
            <CollapsibleSection
              key={`${name} ${change.count}`}
              id={`employee-${name}`}
              title={t(`employees.tabs.${name}`)}
              open={open.includes(name)}
              onToggle={() => toggle(name)}
            >
              {sight === "locked" || !Content ? (
                challenge
              ) : (
                <Suspense fallback={<Loading />}>
                  <Content
                    employee={employee}
                    access={access}
                    canEdit={edits !== undefined && access.mayChange(edits)}
                    startChanging={change.section?.name === name}
                  />
                </Suspense>
              )}
            </CollapsibleSection>
          ))
        )}
      </TabsBar>
    </>
  );
}
