import { useQuery } from "@tanstack/react-query";
import { attendanceAccess } from "../../attendance/access";
import { leaveBalancesQuery, useLeaveTypes } from "../../attendance/leave-data";
import { Stat, StatGrid } from "../../client/kit/details";
import { useIsOpen } from "../../client/kit/open-pages";
import { PageShell, Section } from "../../client/kit/page";
import { EmptyState, Loading, QueryView } from "../../client/kit/query-view";
import { RowList } from "../../client/kit/row-list";
import { todayIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import { RequestRow } from "../../requests/request-parts";
import { myOpenRequestsQuery } from "../../requests/requests-data";
import { AllScreensList } from "./all-screens-list";
import { AskCard } from "./ask-card";
import { ComingUp } from "./coming-up";
import { CountStat } from "./count-stat";
import { LastPayslip } from "./last-payslip";
import { HoursStat, MissingPunchAlert, MyDayCard } from "./my-day";
import { TwoColumns } from "./two-columns";
import { useGreeting } from "./use-greeting";

/** The employee's own day. */
export function MyTodayHome() {
  const { weekday } = useFormat();
  const me = useMe();
  const { mine } = attendanceAccess(me);
  const isEmployee = Boolean(me?.user.employeeId);
  return (
    <PageShell kind="detail" title={useGreeting()} description={weekday(todayIsoDate())}>
      {mine && <MissingPunchAlert />}
      <StatGrid cols={mine ? 4 : 3}>
        <LeaveStat />
        {mine && <HoursStat />}
        <RequestsStat />
        <CountStat kind="waiting" />
      </StatGrid>
      <TwoColumns
        main={
          <>
            {mine && <MyDayCard />}
            <OpenRequests />
          </>
        }
        side={
          <>
            <AskCard />
            {isEmployee && <LastPayslip />}
            <ComingUp />
          </>
        }
      />
      <AllScreensList />
    </PageShell>
  );
}

function LeaveStat() {
  const t = useT();
  const { decimal } = useFormat();
  const isOpen = useIsOpen();
  const balances = useQuery(leaveBalancesQuery(null));
  const types = useLeaveTypes();
  const annual = types.data?.find(({ entitlement }) => entitlement.kind === "accrual_annual");
  const balance = balances.data?.data.find(({ leaveTypeId }) => leaveTypeId === annual?.id);
  const isLoading = balances.isLoading || types.isLoading;
  return (
    <Stat
      label={t("today.stats.balance")}
      hint={t("today.stats.balanceHint")}
      value={isLoading ? <Loading variant="inline" /> : balance ? decimal(balance.available) : "—"}
      link={isOpen("/leave") ? { to: "/leave" } : undefined}
    />
  );
}

function RequestsStat() {
  const t = useT();
  const isOpen = useIsOpen();
  return (
    <Stat
      label={t("today.stats.requests")}
      hint={t("today.stats.requestsHint")}
      value={useQuery(myOpenRequestsQuery).data?.length ?? <Loading variant="inline" />}
      link={isOpen("/me/requests") ? { to: "/me/requests" } : undefined}
    />
  );
}

function OpenRequests() {
  const t = useT();
  const isOpen = useIsOpen();
  const more = isOpen("/me/requests") ? ({ to: "/me/requests", label: t("today.requests.all") } as const) : undefined;
  return (
    <Section title={t("today.requests.title")} more={more}>
      <QueryView
        query={useQuery(myOpenRequestsQuery)}
        isEmpty={(requests) => requests.length === 0}
        empty={<EmptyState compact card title={t("today.requests.none")} />}
      >
        {(requests) => (
          <RowList label={t("today.requests.title")}>
            {requests.slice(0, 4).map((request) => (
              <RequestRow key={request.id} request={request} />
            ))}
          </RowList>
        )}
      </QueryView>
    </Section>
  );
}
