import { PersonalTabs } from "../client/kit/personal-tabs";
import { useT } from "../client/prefs/translate";
import { useMe } from "../client/session/session-data";
import { attendanceAccess } from "./access";

/** Between an employee's month and leave. */
export function MyAttendanceTabs() {
  const t = useT();
  const me = useMe();
  if (!me?.user.employeeId) return null;
  return (
    <PersonalTabs
      label={t("nav.items.myAttendance")}
      tabs={[
        attendanceAccess(me).mine && { to: "/my-attendance", label: t("myPages.tabs.month") },
        { to: "/leave", label: t("myPages.tabs.leave") },
      ]}
    />
  );
}
