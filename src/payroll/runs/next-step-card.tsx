/*
 * Shows where a run stands and offers the action its reader may take now. The status, the review
 * stage derived from it and the reader's access together choose the buttons and the sentence above
 * them. Simple actions go straight to the parent through onAct, while those that need a
 * confirmation or a reason ask it to open a dialog through onDialog. The parent owns the command,
 * so its pending state and error come back in as a prop.
 */
import { Button, Group, Progress, Text } from "@mantine/core";
import type { CommandState } from "../../client/api/command";
import { CommandError } from "../../client/kit/form";
import { Section } from "../../client/kit/page";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PayrollRun } from "../../contracts/payroll-runs";
import { type PayrollAccess, usePayrollAccess } from "../access";
import { RunStatusBadge } from "../payroll-parts";
import type { RunDialogName } from "./run-dialogs";
import { RunStepTracker } from "./run-step-tracker";
import { isRunBlocked, reviewStageOfStatus } from "./run-steps";
import {
  type ApprovalStage,
  approvePayrollRun,
  calculatePayrollRun,
  type RunAction,
  submitPayrollRun,
} from "./runs-data";

/**
 * Ties each review stage to the access flag that allows its approval. A new stage needs an entry
 * here, or mayApprove has no flag to look up.
 */
const approvesStage = { hr: "approveHr", finance: "approveFinance", executive: "approveExecutive" } as const;
const mayApprove = (access: PayrollAccess, stage: ApprovalStage) => access[approvesStage[stage]];

type NextStepCardProps = {
  run: PayrollRun;
  /** Of the last action that no dialog shows. */
  command: CommandState;
  /**
   * Takes a function that starts the request, not a running request, so nothing is sent until the
   * parent runs it.
   */
  onAct: (action: RunAction) => void;
  onDialog: (name: RunDialogName) => void;
};

/** Where a run stands, and what its reader does next. */
export function NextStepCard({ run, command, onAct, onDialog }: NextStepCardProps) {
  const t = useT();
  const access = usePayrollAccess();
  const { status } = run;
  // Set while the status is one of a review; otherwise empty, which switches off the approval
  // branches here and in NextStepText.
  const stage = reviewStageOfStatus[status];
  const isBlocked = isRunBlocked(run);
  // Builds a button that runs its action directly. All of them share the one command, so the
  // button shows as loading while any action of that command is pending.
  const act = (label: string, action: RunAction, disabled = false) => (
    <Button loading={command.pending} disabled={disabled} onClick={() => onAct(action)}>
      {label}
    </Button>
  );
  const sendBack = (name: RunDialogName) => (
    <Button variant="subtle" onClick={() => onDialog(name)}>
      {t("payroll.act.return")}
    </Button>
  );

  // Stays null when the status offers nothing or the reader lacks the right. That also turns the
  // card from highlighted to plain and leaves out the button row.
  let buttons = null;
  if (status === "draft" && access.prepare) buttons = act(t("payroll.act.calculate"), () => calculatePayrollRun(run));
  // A blocked run keeps the button visible but disabled, and the note further down says why.
  if (status === "calculated" && access.prepare)
    buttons = act(t("payroll.act.submit"), () => submitPayrollRun(run), isBlocked);
  // The approver of a stage can return the run even when it is blocked, because only the approval
  // is disabled.
  if (stage && mayApprove(access, stage))
    buttons = (
      <>
        {act(t(`payroll.act.approve.${stage}`), () => approvePayrollRun(run, stage), isBlocked)}
        {sendBack("return")}
      </>
    );
  // Returning from here uses a separate dialog name: an approved run is sent back by the locking
  // step, not by a review stage.
  if (status === "approved" && access.lock)
    buttons = (
      <>
        <Button disabled={isBlocked} onClick={() => onDialog("lock")}>
          {t("payroll.act.lock")}
        </Button>
        {sendBack("returnBeforeLock")}
      </>
    );
  if (status === "locked" && access.markPaid)
    buttons = <Button onClick={() => onDialog("paid")}>{t("payroll.act.markPaid")}</Button>;

  return (
    <Section
      title={t("payroll.next.title")}
      variant={buttons ? "highlight" : "card"}
      action={<RunStatusBadge status={status} />}
    >
      <RunStepTracker status={status} />
      {status === "calculating" ? <CalculationProgress progress={run.progress} /> : <NextStepText run={run} />}
      {isBlocked && (status === "calculated" || status === "approved" || stage) && (
        <Text size="sm" c="danger">
          {t("payroll.run.blockedNote")}
        </Text>
      )}
      <CommandError command={command} />
      {buttons && <Group gap="sm">{buttons}</Group>}
    </Section>
  );
}

function NextStepText({ run }: { run: PayrollRun }) {
  const t = useT();
  const { date } = useFormat();
  const access = usePayrollAccess();
  const stage = reviewStageOfStatus[run.status];
  const say = () => {
    // Review statuses are answered first, so the switch below need not list them.
    if (stage)
      return t(mayApprove(access, stage) ? "payroll.next.yourApproval" : "payroll.next.waiting", {
        step: t(`payroll.steps.${stage}`),
      });
    switch (run.status) {
      case "draft":
      case "calculated":
      case "cancelled":
        return t(`payroll.next.${run.status}`);
      case "approved":
        return t(access.lock ? "payroll.next.lock" : "payroll.next.waitingLock");
      case "locked":
        return t(access.markPaid ? "payroll.next.pay" : "payroll.next.waitingPay");
      // A calculating run does not get here, as the card shows its progress instead. What is left
      // is a paid run, with its date when that is known.
      default:
        return run.paidOn ? t("payroll.run.paidOn", { date: date(run.paidOn) }) : t("payroll.next.paid");
    }
  };
  return <Text>{say()}</Text>;
}

function CalculationProgress({ progress }: Pick<PayrollRun, "progress">) {
  const t = useT();
  const { decimal } = useFormat();
  // Before any progress is reported both counts are 0. The divisor is then raised to 1, which
  // gives 0 percent rather than NaN, and the count text stays hidden. With 30 of 120 done the bar
  // stands at 25.
  const { done, total } = progress ?? { done: 0, total: 0 };
  return (
    <div role="status">
      <Text mb="xs">{t("payroll.run.calculating")}</Text>
      <Progress animated value={(done / Math.max(total, 1)) * 100} aria-label={t("payroll.run.calculating")} />
      {total > 0 && (
        <Text size="sm" c="dimmed" mt="xs">
          {t("payroll.run.progress", { done: decimal(done, 0), total: decimal(total, 0) })}
        </Text>
      )}
    </div>
  );
}
