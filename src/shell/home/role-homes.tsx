import type { ReactNode } from "react";
import { StatGrid } from "../../client/kit/details";
import type { To } from "../../client/kit/link";
import { useIsOpen } from "../../client/kit/open-pages";
import { PageShell } from "../../client/kit/page";
import { todayIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission } from "../../client/session/session-data";
import type { Me } from "../../contracts/me";
import type { Permission } from "../../contracts/permissions";
import type homesTexts from "../../messages/en/homes.json";
import { buildNavModel } from "../navigation";
import { AllScreensList } from "./all-screens-list";
import { CountStat } from "./count-stat";
import { ExpiringStat } from "./expiring-stat";
import { type HomeRole, homeRoleOf } from "./home-role";
import { type Shortcut, ShortcutsCard } from "./shortcuts-card";
import { TeamStat, TeamTodaySection } from "./team-today";
import { TwoColumns } from "./two-columns";
import { useGreeting } from "./use-greeting";
import { WaitingList } from "./waiting-list";

type ShortcutRow = [name: keyof (typeof homesTexts)["shortcuts"], to: To, ...anyOf: Permission[]];
type Dashboard = { cols?: number; stats?: ReactNode; main?: ReactNode; shortcuts: ShortcutRow[] };

/** What each role looks at first in the morning. */
const homeDashboards: Record<HomeRole, Dashboard> = {
  manager: {
    cols: 4,
    stats: (
      <>
        <TeamStat group="present" />
        <TeamStat group="late" />
        <TeamStat group="away" />
        <CountStat kind="decide" />
      </>
    ),
    main: <TeamTodaySection />,
    shortcuts: [
      ["mission", "/missions", "mission.assign"],
      ["roster", "/roster", "roster.read"],
      ["teamReport", "/reports", "report.read"],
    ],
  },
  hr: {
    cols: 5,
    stats: (
      <>
        <CountStat kind="decide" />
        <TeamStat group="late" />
        <ExpiringStat />
        <CountStat kind="overdue" />
        <CountStat kind="desk" />
      </>
    ),
    main: <TeamTodaySection only="late" />,
    shortcuts: [
      ["addEmployee", "/employees", "employee.create"],
      ["announce", "/announcements", "announcement.publish"],
      ["rates", "/payroll/rates", "exchangeRate.manage"],
      ["reports", "/reports", "report.read"],
    ],
  },
  finance: {
    shortcuts: [
      ["run", "/payroll", "payrollRun.read"],
      ["bank", "/payment-transitions", "paymentAccount.manage"],
      ["reports", "/reports", "report.read.payroll", "report.read"],
    ],
  },
  executive: {
    shortcuts: [
      ["reports", "/reports", "report.read", "report.read.executive"],
      ["announce", "/announcements", "announcement.publish"],
      ["employees", "/employees", "employee.read"],
    ],
  },
  admin: {
    shortcuts: [
      ["addUser", "/admin/users", "userRole.assign"],
      ["flows", "/admin/approval-flows", "approvalFlow.manage"],
      ["audit", "/admin/audit-log", "auditLog.read"],
    ],
  },
  other: { shortcuts: [] },
};

const inboxStats = (
  <>
    <CountStat kind="decide" />
    <CountStat kind="overdue" />
    <CountStat kind="waiting" />
  </>
);

export function RoleHome({ me }: { me: Me }) {
  const t = useT();
  const { weekday } = useFormat();
  const { cols = 3, stats = inboxStats, main } = homeDashboards[homeRoleOf(me)];
  return (
    <PageShell kind="detail" title={useGreeting()} description={t("homes.subtitle", { date: weekday(todayIsoDate()) })}>
      <StatGrid cols={cols}>{stats}</StatGrid>
      <TwoColumns
        main={
          <>
            <WaitingList />
            {hasPermission(me, "dailyAttendance.read") && main}
          </>
        }
        side={<ShortcutsCard items={useShortcuts(me)} />}
      />
      <AllScreensList />
    </PageShell>
  );
}

function useShortcuts(me: Me): Shortcut[] {
  const t = useT();
  const isOpen = useIsOpen();
  const role = homeRoleOf(me);
  if (role !== "other")
    return homeDashboards[role].shortcuts
      .filter(([, to, ...anyOf]) => isOpen(to) && anyOf.some((permission) => hasPermission(me, permission)))
      .map(([name, to]) => ({ to, label: t(`homes.shortcuts.${name}`) }));
  return (buildNavModel(me, isOpen).menus.work ?? [])
    .flatMap(({ items }) => items)
    .filter(({ key, locked }) => key !== "home" && key !== "inbox" && !locked)
    .map(({ key, to }) => ({ to, label: t(`nav.items.${key}`) }));
}
