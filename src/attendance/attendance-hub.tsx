import type { ReactNode } from "react";
import type { MenuItems } from "../client/kit/actions-menu";
import { PageShell } from "../client/kit/page";
import { PersonalTabs } from "../client/kit/personal-tabs";
import { EmptyState } from "../client/kit/query-view";
import { useT } from "../client/prefs/translate";
import { useMe } from "../client/session/session-data";
import type { Me } from "../contracts/me";
import { leadsOnlyTeam } from "../employees/access";
import { attendanceAccess, canApproveLeave, canOpenRoster, runsAttendance } from "./access";

type AttendanceHubFrameProps = {
  description: string;
  primaryAction?: ReactNode;
  moreActions?: MenuItems;
  children: ReactNode;
};

/** Around the pages on which others' attendance and leave are looked after. */
export function AttendanceHubFrame({ children, ...header }: AttendanceHubFrameProps) {
  const t = useT();
  const me = useMe();
  const title = t(attendanceHubTitle(me));
  const { team, decidesCorrections, approvesOvertime, closesMonth } = attendanceAccess(me);
  return (
    <PageShell title={title} {...header}>
      <PersonalTabs
        label={title}
        tabs={[
          team && { to: "/attendance", label: t("attendance.hub.today") },
          team && { to: "/attendance/exceptions", label: t("attendance.hub.exceptions") },
          canOpenRoster(me) && { to: "/roster", label: t("attendance.hub.roster") },
          canApproveLeave(me) && { to: "/leave/approvals", label: t("attendance.hub.leave") },
          (decidesCorrections || approvesOvertime) && {
            to: "/attendance/requests",
            label: t("attendance.hub.requests"),
          },
          closesMonth && { to: "/attendance/month", label: t("attendance.hub.month") },
        ]}
      />
      {children}
    </PageShell>
  );
}

/** What the menu calls the entry that leads here, also one that waits for the second factor. */
function attendanceHubTitle(me: Me | null) {
  const widened = me && { ...me, permissions: [...me.permissions, ...me.pendingPermissions] };
  const isTeam = !runsAttendance(widened) && (leadsOnlyTeam(me) || leadsOnlyTeam(widened));
  return isTeam ? "nav.items.team" : "nav.items.attendanceLeave";
}

/** Why there is nothing to see here. */
export const AttendanceHubNote = ({ text }: { text: string }) => <EmptyState compact card title={text} />;
