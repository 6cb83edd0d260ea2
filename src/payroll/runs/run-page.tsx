/*
 * Loads one run by the id in the route and lays out its page: next step, notes, summary and tabs.
 * The page owns a single command for the run's actions and the name of the open dialog, and passes
 * both down. Actions from the card, the menu and most dialogs all meet in act. The command's error
 * shows in one place at a time, in the dialog while one is open and otherwise on the card.
 */
import { Alert } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useParams } from "@tanstack/react-router";
import { useState } from "react";
import { KeyValueList } from "../../client/kit/details";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { PageShell, Section } from "../../client/kit/page";
import { QueryView } from "../../client/kit/query-view";
import { DateText, LtrText } from "../../client/kit/values";
import { todayIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PayrollRun } from "../../contracts/payroll-runs";
import { useOrgNames } from "../../employees/org-data";
import { usePayrollAccess } from "../access";
import { rateText } from "../inputs/exchange-rate";
import { NextStepCard } from "./next-step-card";
import type { RunDialogName } from "./run-dialogs";
import { RunTabs } from "./run-tabs";
import { RunTotalsPanel } from "./run-totals";
import { calculatePayrollRun, payrollRunQuery, type RunAction, useRunCommand } from "./runs-data";

/**
 * Loaded on demand, so the code of the dialogs is not part of the page's first load. The type
 * import above is erased and does not pull it in.
 */
const RunDialog = lazyDialog(() => import("./run-dialogs"), "RunDialog");

/** A month's pay of a legal entity, from draft to paid. */
export function RunPage() {
  const t = useT();
  const { month } = useFormat();
  // Not tied to one route, so the id may be missing as far as the types know; the default keeps it
  // a string.
  const { runId = "" } = useParams({ strict: false });
  const { me, prepare } = usePayrollAccess();
  const names = useOrgNames(me);
  const query = useQuery(payrollRunQuery(runId));
  const [dialog, setDialog] = useState<RunDialogName | null>(null);
  // Lives here because the dialog is unmounted when it closes and would forget the chosen day. The
  // function form reads today's date on the first render only.
  const [paidOn, setPaidOn] = useState(() => todayIsoDate());
  const close = () => setDialog(null);
  // Shared by the card, the menu and the dialogs, apart from the pay date dialog. While a dialog
  // is open, the card below gets a copy without the error, so the same message does not show
  // twice.
  const command = useRunCommand(runId, close);
  const run = query.data;

  const act = (action: RunAction) => command.run(action);
  const open = (name: RunDialogName) => {
    // Clears what an earlier action left behind; otherwise its error, so far on the card, would
    // move into the dialog that opens.
    command.reset();
    setDialog(name);
  };
  // False while the run loads, while it is being calculated and from the first review on. Menu
  // entries guarded by it then become false instead of an object.
  const isEditable = run?.status === "draft" || run?.status === "calculated";
  // Until the run is there, a general title fills both the heading and the last breadcrumb.
  const title = run ? month(run.month) : t("payroll.run.title");
  return (
    <PageShell
      kind="detail"
      title={title}
      description={names.legalEntity(run?.legalEntityId)}
      breadcrumbs={[{ to: "/payroll", label: t("payroll.title") }, { label: title }]}
      moreActions={
        run && prepare
          ? [
              run.status === "calculated" && {
                label: t("payroll.act.recalculate"),
                disabled: command.pending,
                // Runs without a dialog. It is offered for a calculated run only, since a draft
                // has its Calculate button on the card.
                onClick: () => act(() => calculatePayrollRun(run)),
              },
              isEditable && { label: t("payroll.run.changePayDate"), onClick: () => open("payDate") },
              isEditable && { label: t("payroll.act.cancel"), danger: true, onClick: () => open("cancel") },
            ]
          : []
      }
    >
      <QueryView query={query} loading="page" isKept>
        {(current) => (
          <>
            <NextStepCard
              run={current}
              command={dialog ? { ...command, error: null } : command}
              onAct={act}
              onDialog={open}
            />
            <RunNotes run={current} />
            <Section variant="card" title={t("payroll.run.summary")}>
              <RunTotalsPanel totals={current.totals} />
              <RunTerms run={current} />
            </Section>
            <RunTabs run={current} />
          </>
        )}
      </QueryView>
      {run && dialog && (
        <RunDialog
          name={dialog}
          run={run}
          command={command}
          paidOn={paidOn}
          onPaidOn={setPaidOn}
          onAct={act}
          onClose={() => {
            // Reset goes with closing: once no dialog is open the card shows the command's error
            // again, and that of an abandoned dialog would appear there.
            command.reset();
            close();
          }}
        />
      )}
    </PageShell>
  );
}

/**
 * The two notes are independent and can show together. A failed calculation counts while the run
 * is a draft, so a kept error code is ignored later. The stale warning ends with locking, and a
 * reason without a translation is given as its bare code.
 */
function RunNotes({ run: { status, lastErrorCode, stale } }: { run: PayrollRun }) {
  const t = useT();
  return (
    <>
      {status === "draft" && lastErrorCode && (
        <Alert color="danger" role="alert">
          {t("payroll.run.failed", { reason: t.or(`payroll.health.codes.${lastErrorCode}`, lastErrorCode) })}
        </Alert>
      )}
      {stale && status !== "locked" && status !== "paid" && (
        <Alert color="warning" role="status">
          {t("payroll.run.stale")}
        </Alert>
      )}
    </>
  );
}

function RunTerms({ run: { status, payDate, exchangeRate, rulePack } }: { run: PayrollRun }) {
  const t = useT();
  const { number } = useFormat();
  // Tells apart two reasons for a missing rate. A draft or calculating run will get its rate at
  // the calculation; in any other status, cancelled included, the run is said to have none.
  const isFrozen = status !== "draft" && status !== "calculating";
  // A rate that is present wins whatever the status, so even a draft shows it.
  const rate = exchangeRate
    ? rateText(exchangeRate.rate, { t, number })
    : t(isFrozen ? "payroll.run.noRate" : "payroll.run.rateAtCalculation");
  return (
    <KeyValueList
      columns={2}
      label={t("payroll.run.terms")}
      items={[
        { label: t("payroll.run.payDate"), value: <DateText value={payDate} /> },
        { label: t("payroll.run.rate"), value: rate },
        { label: t("payroll.run.rules"), value: rulePack && <LtrText>{rulePack.version}</LtrText> },
      ]}
    />
  );
}
