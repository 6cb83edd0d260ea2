import type { PayrollRun } from "../../contracts/payroll-runs";
import type { ApprovalStage, DecisionStep } from "./runs-data";

type Status = PayrollRun["status"];

export const runTrackerSteps = ["readiness", "calculate", "review", "approve", "lock", "pay"] as const;

/** The step that a run stands at; past the last one it is paid. A cancelled run stands nowhere. */
export const runStepIndex: Record<Status, number> = {
  draft: 1,
  calculating: 1,
  calculated: 2,
  hr_review: 3,
  finance_review: 3,
  executive_review: 3,
  approved: 4,
  locked: 5,
  paid: 6,
  cancelled: -1,
};

export const reviewStageOfStatus: { [Name in Status]?: ApprovalStage } = {
  hr_review: "hr",
  finance_review: "finance",
  executive_review: "executive",
};

/** Whose decision a run waits for. */
export const awaitedStepOfStatus: { [Name in Status]?: DecisionStep } = { ...reviewStageOfStatus, approved: "lock" };

/** A run that was cancelled before its calculation has no figures either. */
export const isRunNotCalculated = ({ status, totals }: PayrollRun) =>
  status === "draft" || status === "calculating" || (status === "cancelled" && !totals);

export const isRunBlocked = ({ health }: PayrollRun) => (health?.blocking ?? 0) > 0;
