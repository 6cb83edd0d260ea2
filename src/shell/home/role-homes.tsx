import { type ReactNode, Suspense } from "react";
import { Stat, StatGrid } from "../../client/kit/details";
import { lazyPart } from "../../client/kit/lazy-part";
import type { To } from "../../client/kit/link";
import { useIsOpen } from "../../client/kit/open-pages";
import { PageShell } from "../../client/kit/page";
import { Loading } from "../../client/kit/query-view";
import { todayIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission } from "../../client/session/session-data";
import type { Me } from "../../contracts/me";
import type { Permission } from "../../contracts/permissions";
import type homesTexts from "../../messages/en/homes.json";
import { type PayrollAccess, payrollAccess } from "../../payroll/access";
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

// Only those who see to payroll download what shows it.
const payrollNow = () => import("./payroll-now");
const FinanceStats = lazyPart(payrollNow, "FinanceStats");
const PayrollReadinessCard = lazyPart(payrollNow, "PayrollReadinessCard");
const PayrollRunCard = lazyPart(payrollNow, "PayrollRunCard");
const BankMoveCard = lazyPart(payrollNow, "BankMoveCard");
const ExchangeRateBanner = lazyPart(() => import("../../payroll/inputs/exchange-rate-banner"), "ExchangeRateBanner");

type ShortcutRow = [name: keyof (typeof homesTexts)["shortcuts"], to: To, ...anyOf: Permission[]];
type Dashboard = {
  cols?: number;
  stats?: ReactNode;
  /** Today's team, for those who may see it. */
  team?: ReactNode;
  main?: (access: PayrollAccess) => ReactNode;
  side?: (access: PayrollAccess) => ReactNode;
  shortcuts: ShortcutRow[];
};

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
    team: <TeamTodaySection />,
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
    team: <TeamTodaySection only="late" />,
    side: ({ read }) => read && <PayrollReadinessCard />,
    shortcuts: [
      ["addEmployee", "/employees", "employee.create"],
      ["announce", "/announcements", "announcement.publish"],
      ["rates", "/payroll/rates", "exchangeRate.manage"],
      ["reports", "/reports", "report.read"],
    ],
  },
  finance: {
    cols: 4,
    stats: (
      <>
        <CountStat kind="decide" />
        <Suspense fallback={<Stat label="" value={<Loading variant="inline" />} />}>
          <FinanceStats />
        </Suspense>
      </>
    ),
    main: ({ read }) => read && <PayrollRunCard myStep="finance_review" />,
    side: ({ me }) => hasPermission(me, "paymentAccount.manage") && <BankMoveCard />,
    shortcuts: [
      ["run", "/payroll", "payrollRun.read"],
      ["bank", "/payment-transitions", "paymentAccount.manage"],
      ["reports", "/reports", "report.read.payroll", "report.read"],
    ],
  },
  executive: {
    main: ({ read }) => read && <PayrollRunCard myStep="executive_review" />,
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
  const { cols = 3, stats = inboxStats, team, main, side } = homeDashboards[homeRoleOf(me)];
  const payroll = payrollAccess(me);
  return (
    <PageShell kind="detail" title={useGreeting()} description={t("homes.subtitle", { date: weekday(todayIsoDate()) })}>
      {payroll.rates && (
        <Suspense>
          <ExchangeRateBanner />
        </Suspense>
      )}
      <StatGrid cols={cols}>{stats}</StatGrid>
      <TwoColumns
        main={
          <>
            <WaitingList />
            {hasPermission(me, "dailyAttendance.read") && team}
            <Suspense fallback={<Loading />}>{main?.(payroll)}</Suspense>
          </>
        }
        side={
          <>
            <Suspense fallback={<Loading />}>{side?.(payroll)}</Suspense>
            <ShortcutsCard items={useShortcuts(me)} />
          </>
        }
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
