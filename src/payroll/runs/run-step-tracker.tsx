import { Text } from "@mantine/core";
import IconCheck from "@tabler/icons-react/icons/IconCheck";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PayrollRun } from "../../contracts/payroll-runs";
import classes from "./run.module.css";
import { runStepIndex, runTrackerSteps } from "./run-steps";

/** How far a run has come. */
export function RunStepTracker({ status }: Pick<PayrollRun, "status">) {
  const t = useT();
  const { number } = useFormat();
  const reached = runStepIndex[status];
  // A negative index marks a status that has no place among the steps, so nothing is drawn.
  if (reached < 0) return null;
  // Undefined when the index lies past the last step, which means that all are done. Then no step
  // is current and the summary says so.
  const current = runTrackerSteps[reached];
  return (
    <div>
      <ol aria-label={t("payroll.steps.label")} className={classes.steps}>
        {runTrackerSteps.map((step, index) => {
          const state = index < reached ? "done" : index === reached ? "current" : "todo";
          return (
            <li key={step} data-state={state} aria-current={state === "current" ? "step" : undefined}>
              <span className={classes.stepName}>
                {state === "done" && <IconCheck size={14} aria-hidden className={classes.stepCheck} />}
                {t(`payroll.steps.names.${step}`)}
              </span>
              <span className={classes.stepState}>{t(`payroll.steps.states.${state}`)}</span>
            </li>
          );
        })}
      </ol>
      <Text size="sm" fw={500} aria-hidden className={classes.stepLine}>
        {current
          ? t("payroll.steps.of", {
              n: number(reached + 1),
              total: number(runTrackerSteps.length),
              name: t(`payroll.steps.names.${current}`),
            })
          : t("payroll.steps.allDone")}
      </Text>
    </div>
  );
}
