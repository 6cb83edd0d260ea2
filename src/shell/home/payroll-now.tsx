import { Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import type { ReactNode } from "react";
import { KeyValueList, Stat } from "../../client/kit/details";
import { ButtonLink } from "../../client/kit/link";
import { useIsOpen } from "../../client/kit/open-pages";
import { Section } from "../../client/kit/page";
import { ErrorRetry, Loading, QueryView } from "../../client/kit/query-view";
import { StatusBadge } from "../../client/kit/status-badge";
import { DateText } from "../../client/kit/values";
import { todayIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission } from "../../client/session/session-data";
import type { PayrollRun } from "../../contracts/payroll-runs";
import { canReadOrgChart } from "../../employees/access";
import { orgChartQuery } from "../../employees/org-data";
import { usePayrollAccess } from "../../payroll/access";
import { ratesOfDayQuery } from "../../payroll/inputs/rates-data";
import { suggestRunMonth } from "../../payroll/months";
import { PayrollCheckList, RunStatusBadge } from "../../payroll/payroll-parts";
import { payrollReadinessQuery, payrollRunsQuery } from "../../payroll/runs/runs-data";
import { transitionSummaryQuery } from "../../payroll/transitions/transitions-data";

/** The month that the first legal entity pays next, with its run when there is one. */
function useCurrentRun() {
  const { me, read } = usePayrollAccess();
  const mayReadChart = read && canReadOrgChart(me);
  const chart = useQuery({ ...orgChartQuery, enabled: mayReadChart });
  const legalEntityId = chart.data?.legalEntities[0]?.id ?? "";
  const runs = useQuery({ ...payrollRunsQuery(legalEntityId), enabled: legalEntityId !== "" });
  const month = runs.data && suggestRunMonth(runs.data, todayIsoDate());
  return {
    legalEntityId,
    month,
    run: runs.data?.find((run) => run.month === month && run.status !== "cancelled"),
    failed: [chart, runs].find(({ isError }) => isError),
    hasNoEntity: !mayReadChart || chart.data?.legalEntities.length === 0,
  };
}
type CurrentRun = ReturnType<typeof useCurrentRun>;

function Gate({ current: { month, failed, hasNoEntity }, children }: { current: CurrentRun; children: ReactNode }) {
  const t = useT();
  if (failed) return <ErrorRetry error={failed.error} onRetry={() => void failed.refetch()} />;
  if (hasNoEntity)
    return (
      <Text size="sm" c="dimmed">
        {t("homes.payroll.noEntity")}
      </Text>
    );
  return month ? children : <Loading />;
}

/** What HR still has to see to before the month can be paid. */
export function PayrollReadinessCard() {
  const t = useT();
  const { number, month: monthLabel } = useFormat();
  const current = useCurrentRun();
  const { legalEntityId, month } = current;
  const readiness = useQuery({
    ...payrollReadinessQuery(legalEntityId, month ?? ""),
    enabled: month !== undefined,
  });
  const missing = readiness.data?.items.filter(({ severity }) => severity !== "info").length;
  return (
    <Section
      variant="highlight"
      title={month ? t("homes.payroll.title", { month: monthLabel(month) }) : t("homes.payroll.all")}
      action={
        missing !== undefined && (
          <StatusBadge tone={missing ? "warning" : "success"}>
            {missing ? t("homes.payroll.missing", { n: number(missing) }) : t("homes.payroll.ready")}
          </StatusBadge>
        )
      }
      more={{ to: "/payroll", label: t("homes.payroll.all") }}
    >
      <Gate current={current}>
        <QueryView
          query={readiness}
          isEmpty={({ items }) => items.length === 0}
          empty={<Text>{t("homes.payroll.allGood")}</Text>}
        >
          {({ items }) => <PayrollCheckList kind="readiness" items={items} />}
        </QueryView>
      </Gate>
    </Section>
  );
}

/** How far the month's pay has come, for those who approve it. */
export function PayrollRunCard({ myStep }: { myStep: PayrollRun["status"] }) {
  const t = useT();
  const { month: monthLabel } = useFormat();
  const current = useCurrentRun();
  const { month, run } = current;
  const isMine = run?.status === myStep;
  return (
    <Section
      variant={isMine ? "highlight" : "card"}
      title={month ? t("homes.run.title", { month: monthLabel(month) }) : t("homes.run.all")}
      action={run && <RunStatusBadge status={run.status} />}
      more={{ to: "/payroll", label: t("homes.run.all") }}
    >
      <Gate current={current}>
        {run ? (
          <>
            {isMine && (
              <div>
                <StatusBadge tone="warning">{t("homes.run.yourStep")}</StatusBadge>
              </div>
            )}
            <KeyValueList items={[{ label: t("homes.run.payDate"), value: <DateText value={run.payDate} /> }]} />
            <div>
              <ButtonLink variant="light" to="/payroll/$runId" params={{ runId: run.id }}>
                {t("homes.run.open")}
              </ButtonLink>
            </div>
          </>
        ) : (
          <Text c="dimmed">{t("homes.run.none")}</Text>
        )}
      </Gate>
    </Section>
  );
}

export function FinanceStats() {
  const { me, rates } = usePayrollAccess();
  return (
    <>
      <RunStat />
      {hasPermission(me, "paymentAccount.manage") && <BankStat />}
      {rates && <RateStat />}
    </>
  );
}

function RunStat() {
  const t = useT();
  const { read } = usePayrollAccess();
  const { run, month, failed, hasNoEntity } = useCurrentRun();
  const isKnown = month || hasNoEntity || !read;
  return (
    <Stat
      label={t("homes.stats.run")}
      value={failed ? "—" : run ? t(`payroll.status.${run.status}`) : isKnown ? t("homes.stats.runNone") : <Waiting />}
      tone={run?.status === "finance_review" ? "action" : "default"}
      link={{ to: "/payroll" }}
    />
  );
}

const Waiting = () => <Loading variant="inline" />;

/** Of those who are paid by bank or should be; closed accounts count for nobody. */
function useBankMove() {
  const summary = useQuery(transitionSummaryQuery("bank"));
  const { none = 0, not_requested = 0, requested = 0, opened = 0, confirmed = 0 } = summary.data ?? {};
  return { summary, done: confirmed, missing: none + not_requested + requested + opened };
}

function BankStat() {
  const t = useT();
  const { number } = useFormat();
  const isOpen = useIsOpen();
  const { summary, done, missing } = useBankMove();
  return (
    <Stat
      label={t("homes.stats.bank")}
      hint={summary.data && t("homes.stats.bankHint", { done: number(done), total: number(done + missing) })}
      value={summary.data ? missing : summary.isLoading ? <Waiting /> : "—"}
      link={isOpen("/payment-transitions") ? { to: "/payment-transitions" } : undefined}
    />
  );
}

export function BankMoveCard() {
  const t = useT();
  const { number } = useFormat();
  const isOpen = useIsOpen();
  const { summary, done, missing } = useBankMove();
  return (
    <Section variant="card" title={t("homes.bank.title")}>
      <QueryView query={summary} loading="inline">
        {() => (
          <>
            <Text>{t("homes.bank.body", { done: number(done), total: number(done + missing) })}</Text>
            {isOpen("/payment-transitions") && (
              <div>
                <ButtonLink variant="light" size="compact-md" to="/payment-transitions">
                  {t("homes.bank.open")}
                </ButtonLink>
              </div>
            )}
          </>
        )}
      </QueryView>
    </Section>
  );
}

function RateStat() {
  const t = useT();
  const { number } = useFormat();
  const isOpen = useIsOpen();
  const rates = useQuery(ratesOfDayQuery(todayIsoDate()));
  const rate = rates.data?.data.find(({ voidedAt }) => !voidedAt);
  const isMissing = rates.data !== undefined && !rate;
  return (
    <Stat
      label={t("homes.stats.rate")}
      hint={t("homes.stats.rateHint")}
      value={
        rate ? (
          number(rate.rate, { maximumFractionDigits: 6 })
        ) : isMissing ? (
          t("homes.stats.rateMissing")
        ) : rates.isLoading ? (
          <Waiting />
        ) : (
          "—"
        )
      }
      tone={isMissing ? "action" : "default"}
      link={isOpen("/payroll/rates") ? { to: "/payroll/rates" } : undefined}
    />
  );
}
