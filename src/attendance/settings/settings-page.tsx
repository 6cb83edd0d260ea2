/*
 * Puts the attendance settings behind one row of tabs, offering the tabs that the signed-in
 * person's access opens. The page owns two pieces of state: the chosen tab and whether something
 * is being added. The button in the page header only sets the adding flag; the open panel receives
 * it, shows its own dialog and reports back through onAdding when that closes. A person with no
 * tab at all gets a note in place of the panels.
 */
import { Button } from "@mantine/core";
import IconAdjustmentsHorizontal from "@tabler/icons-react/icons/IconAdjustmentsHorizontal";
import IconCalendarRepeat from "@tabler/icons-react/icons/IconCalendarRepeat";
import IconClock from "@tabler/icons-react/icons/IconClock";
import IconDeviceTablet from "@tabler/icons-react/icons/IconDeviceTablet";
import IconFingerprint from "@tabler/icons-react/icons/IconFingerprint";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useState } from "react";
import { useSettingsCrumbs } from "../../admin/settings-crumbs";
import { useKept } from "../../client/kit/kept";
import { PageShell } from "../../client/kit/page";
import { TabsBar } from "../../client/kit/tabs";
import { useT } from "../../client/prefs/translate";
import { useBiometricDevicesEnabled } from "../../client/session/features-data";
import { useMe } from "../../client/session/session-data";
import { useOrgNames } from "../../employees/org-data";
import { attendanceAccess } from "../access";
import { AttendanceHubNote } from "../attendance-hub";
import { PolicyTab } from "./policy-tab";
import { WorkSchedulesPanel } from "./schedules-panel";
import { ShiftsPanel } from "./shifts-panel";
import { StationsTab } from "./stations-tab";

const icons = {
  shifts: IconClock,
  schedules: IconCalendarRepeat,
  policy: IconAdjustmentsHorizontal,
  stations: IconDeviceTablet,
};
type Tab = keyof typeof icons;

/** What attendance is judged by, and the tablets that take it. */
export function AttendanceSettingsPage() {
  const t = useT();
  const me = useMe();
  const names = useOrgNames(me);
  const { shifts, stations, manageStations } = attendanceAccess(me);
  const hasDevices = useBiometricDevicesEnabled(stations);
  const title = t("attendance.settings.title");
  const breadcrumbs = useSettingsCrumbs("/attendance-settings", title);
  // The order counts: the first entry is the tab that opens when none has been chosen. One flag
  // opens three tabs together, so someone with only the stations flag starts on stations.
  const tabs: Tab[] = [
    ...(shifts ? (["shifts", "schedules", "policy"] as const) : []),
    ...(stations ? (["stations"] as const) : []),
  ];
  // Null stands for no choice yet, which leaves the default to be worked out from access at each
  // render.
  const [chosen, choose] = useKept<Tab | null>("tab", null);
  const [isAdding, setAdding] = useState(false);
  // Stands below the hooks because React needs the same ones called in the same order at every
  // render, with or without a person.
  if (!me) return null;

  // Undefined when the person may open no tab, which the markup below checks before using it.
  const tab = chosen ?? tabs[0];
  // Shifts and schedules need no further right here, stations need manageStations, and the policy
  // has nothing to add.
  const canAdd = tab === "stations" ? manageStations : tab !== "policy";
  return (
    <PageShell
      title={title}
      description={t("attendance.settings.intro")}
      breadcrumbs={breadcrumbs}
      moreActions={[
        stations && hasDevices && { label: t("devices.title"), icon: <IconFingerprint size={18} />, to: "/devices" },
      ]}
      primaryAction={
        tab &&
        tab !== "policy" &&
        canAdd && (
          <Button leftSection={<IconPlus size={18} />} onClick={() => setAdding(true)}>
            {t(`attendance.${tab}.add`)}
          </Button>
        )
      }
    >
      {tab ? (
        <TabsBar
          label={title}
          tabs={tabs.map((value) => {
            const Icon = icons[value];
            return { value, label: t(`attendance.settings.tabs.${value}`), icon: <Icon size={18} /> };
          })}
          value={tab}
          onChange={(next) => {
            // The adding flag is shared by the panels, so it is dropped on a change of tab; left
            // on, it would open the next panel's dialog at once.
            choose(next);
            setAdding(false);
          }}
        >
          {tab === "shifts" && <ShiftsPanel adding={isAdding} onAdding={setAdding} />}
          {tab === "schedules" && <WorkSchedulesPanel adding={isAdding} onAdding={setAdding} />}
          {tab === "policy" && <PolicyTab names={names} />}
          {tab === "stations" && (
            <StationsTab canManage={manageStations} names={names} adding={isAdding} onAdding={setAdding} />
          )}
        </TabsBar>
      ) : (
        <AttendanceHubNote text={t("attendance.noAccess")} />
      )}
    </PageShell>
  );
}
