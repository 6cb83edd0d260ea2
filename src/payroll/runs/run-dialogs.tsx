/*
 * Picks the dialog for an action on a run and turns its confirmation into a request. Apart from
 * the pay date, each dialog passes a deferred action to onAct and shows the parent's command, so
 * pending state and errors are shared with the page. The pay date dialog runs a command of its
 * own. Both ways of returning a run end in one reason dialog and differ in the step they name.
 */
import { Text } from "@mantine/core";
import { useState } from "react";
import type { CommandState } from "../../client/api/command";
import { DateField } from "../../client/kit/date-field";
import { ConfirmDialog, FormDialog } from "../../client/kit/dialogs";
import { ReasonDialog } from "../../client/kit/reason-fields";
import { useT } from "../../client/prefs/translate";
import type { PayrollRun } from "../../contracts/payroll-runs";
import { reviewStageOfStatus } from "./run-steps";
import {
  cancelPayrollRun,
  changeRunPayDate,
  lockPayrollRun,
  markPayrollRunPaid,
  type RunAction,
  returnPayrollRun,
  useRunCommand,
} from "./runs-data";

/**
 * The parent keeps one of these names as its state, so at most one dialog is open at a time.
 */
export type RunDialogName = "payDate" | "return" | "returnBeforeLock" | "cancel" | "lock" | "paid";

type RunDialogProps = {
  name: RunDialogName;
  run: PayrollRun;
  /**
   * The same command that runs what onAct receives; the dialogs read their pending state and error
   * from it.
   */
  command: CommandState;
  /** The day that was chosen last, kept while the page is open. */
  paidOn: string;
  onPaidOn: (day: string) => void;
  onAct: (action: RunAction) => void;
  onClose: () => void;
};

/**
 * Maps the step that sends a run back to the action whose reasons are asked for. The key lock
 * stands for a return after all approvals, which belongs to no review stage.
 */
const returnedBy = {
  hr: "payroll.payrollRun.returnedByHr",
  finance: "payroll.payrollRun.returnedByFinance",
  executive: "payroll.payrollRun.returnedByExecutive",
  lock: "payroll.payrollRun.returnedBeforeLock",
} as const;

/** What a run asks before it moves. */
export function RunDialog({ name, run, command, paidOn, onPaidOn, onAct, onClose }: RunDialogProps) {
  const t = useT();
  const shared = { command, onClose };
  // Left out of the shared props because this dialog does not use the parent's command.
  if (name === "payDate") return <PayDateDialog run={run} onClose={onClose} />;
  if (name === "lock")
    return (
      <ConfirmDialog
        title={t("payroll.act.lock")}
        confirmLabel={t("payroll.act.lock")}
        onConfirm={() => onAct(() => lockPayrollRun(run))}
        {...shared}
      >
        {t("payroll.act.lockIntro")}
      </ConfirmDialog>
    );
  // Confirming without a day does nothing, since an empty paidOn stops before onAct; no request
  // goes out and the dialog stays open.
  if (name === "paid")
    return (
      <ConfirmDialog
        title={t("payroll.act.markPaid")}
        confirmLabel={t("payroll.act.markPaid")}
        onConfirm={() => paidOn && onAct(() => markPayrollRunPaid(run, paidOn))}
        {...shared}
      >
        <Text size="sm">{t("payroll.act.paidIntro")}</Text>
        <DateField withAsterisk label={t("payroll.act.paidOn")} value={paidOn} onChange={onPaidOn} />
      </ConfirmDialog>
    );
  if (name === "cancel")
    return (
      <ReasonDialog
        action="payroll.payrollRun.cancelled"
        labels={["payroll"]}
        title={t("payroll.act.cancelTitle")}
        intro={t("payroll.act.cancelIntro")}
        submitLabel={t("payroll.act.cancel")}
        danger
        onSubmit={(reason) => onAct(() => cancelPayrollRun(run, reason))}
        {...shared}
      />
    );
  // Only the two return names are left here. For "return" the step follows from the run's current
  // status: in the finance review it is "finance", which picks returnedByFinance and is also sent
  // with the request. If the status has no review stage, for instance after a reload, nothing is
  // rendered.
  const step = name === "returnBeforeLock" ? "lock" : reviewStageOfStatus[run.status];
  return (
    step && (
      <ReasonDialog
        action={returnedBy[step]}
        labels={["payroll"]}
        title={t("payroll.act.returnTitle")}
        intro={t("payroll.act.returnIntro")}
        submitLabel={t("payroll.act.return")}
        onSubmit={(reason) => onAct(() => returnPayrollRun(run, step, reason))}
        {...shared}
      />
    )
  );
}

function PayDateDialog({ run, onClose }: { run: PayrollRun; onClose: () => void }) {
  const t = useT();
  // Starts from the run's present pay date and is not reset when the run reloads. Submitting stays
  // disabled while the field is empty or equals the run's date, so an unchanged date is not sent.
  const [payDate, setPayDate] = useState(run.payDate);
  // Gets onClose as its callback, as the page's own command gets its close function.
  const command = useRunCommand(run.id, onClose);
  return (
    <FormDialog
      title={t("payroll.run.changePayDate")}
      submitLabel={t("payroll.run.changePayDate")}
      disabled={!payDate || payDate === run.payDate}
      command={command}
      onSubmit={() => command.run(() => changeRunPayDate(run, payDate))}
      onClose={onClose}
    >
      <DateField withAsterisk label={t("payroll.run.payDate")} value={payDate} onChange={setPayDate} />
    </FormDialog>
  );
}
