/*
 * Shows a run's approval path as one sentence, then the step it waits for, then the decisions made
 * so far. The path and the waiting step come from the run passed in, while the decisions are
 * queried, so the upper part is there even while the list loads or fails. Step names go through
 * one helper, which keeps them the same in all three places.
 */
import { Stack, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { StatusBadge } from "../../client/kit/status-badge";
import { factLine, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { PayrollRun } from "../../contracts/payroll-runs";
import { awaitedStepOfStatus } from "./run-steps";
import { type DecisionStep, runApprovalsQuery } from "./runs-data";

/** The way through the approvals, whose turn it is, and what was decided. */
export function ApprovalsTab({ run }: { run: PayrollRun }) {
  const t = useT();
  const { moment, decimal } = useFormat();
  const approvals = useQuery(runApprovalsQuery(run));
  const nameOf = (step: DecisionStep) => t(`payroll.steps.${step}`);
  // Empty for a status that waits for nobody; the text then falls back to the hint about the first
  // step, if that applies.
  const awaited = awaitedStepOfStatus[run.status];
  // Undefined when the run has no approval steps, in which case the hint is left out.
  const [first] = run.approvalSteps;
  // The hint tells who comes first after submitting, so it makes sense only in these two statuses.
  const isBefore = run.status === "draft" || run.status === "calculated";
  // Locking ends the path but is not among `approvalSteps`, so it is added here: two steps give a
  // path of three names, and none gives the lock alone. `as const` keeps the literal type that
  // `nameOf` needs.
  const steps = [...run.approvalSteps, "lock" as const].map(nameOf).join(t("payroll.approvals.pathSeparator"));
  return (
    <Stack>
      <div>
        <Text>{t("payroll.approvals.path", { steps })}</Text>
        {awaited ? (
          <Text fw={500}>{t("payroll.approvals.waiting", { step: nameOf(awaited) })}</Text>
        ) : (
          isBefore &&
          first && <Text c="dimmed">{t("payroll.approvals.firstAfterSubmit", { step: nameOf(first) })}</Text>
        )}
      </div>
      <QueryView
        query={approvals}
        isEmpty={(list) => list.length === 0}
        empty={<EmptyState compact card title={t("payroll.approvals.empty")} />}
      >
        {(list) => (
          <RowList label={t("payroll.approvals.title")}>
            {list.map(({ id, step, decision, round, createdAt, reasonCode, note }) => (
              <RowListItem
                key={id}
                title={t(`payroll.approvals.${decision}`, { step: nameOf(step) })}
                badges={
                  <StatusBadge tone={decision === "approved" ? "success" : "warning"}>
                    {t("payroll.approvals.round", { n: decimal(round, 0) })}
                  </StatusBadge>
                }
                meta={factLine(
                  moment(createdAt),
                  reasonCode && t.or(`payroll.reasons.${reasonCode}`, reasonCode),
                  note,
                )}
              />
            ))}
          </RowList>
        )}
      </QueryView>
    </Stack>
  );
}
