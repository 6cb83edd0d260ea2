/*
 * Explains one person's pay in a dialog. The detail query brings the status, the result and the
 * issues; the labels found in the result's lines are looked up as pay component names and provided
 * through a context around the content. Below that, a failed calculation shows its issues, and a
 * successful one shows earnings, deductions and the explanation of the whole. Each line can open
 * its own explanation.
 */
import { Stack, Text } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useMemo } from "react";
import { Dialog } from "../../client/kit/dialogs";
import { QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { isolateLtr } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { EngineLine, RunEmployee, RunEmployeeDetail } from "../../contracts/payroll-run-details";
import type { PayrollRun } from "../../contracts/payroll-runs";
import { PayComponentNamesContext, useExplanationText, usePayComponentNames } from "../explanation";
import { ExplainButton, PayrollExplanationTree } from "../explanation-parts";
import { PayrollMoney } from "../payroll-parts";
import { useRunEmployeeName } from "./run-employee-label";
import { runEmployeeQuery } from "./runs-data";

type RunEmployeeWhyDialogProps = { run: PayrollRun; person: RunEmployee; onClose: () => void };

/** One person's pay, line by line. */
export function RunEmployeeWhyDialog({ run, person, onClose }: RunEmployeeWhyDialogProps) {
  const t = useT();
  const name = useRunEmployeeName()(person);
  // The title is put together as plain text, so the code is isolated inside the string rather than
  // wrapped in a component. Without a name, the code stands alone.
  const code = isolateLtr(person.employeeCode);
  const detail = useQuery(runEmployeeQuery(run, person.runEmployeeId));
  // Undefined until the detail has arrived, and also when the person has no result; the labels
  // below are then undefined too.
  const lines = detail.data?.result?.lines;
  // Lines without a label add nothing: labels A, null, B give A, B. The memo keeps the same array
  // as long as the lines are the same, so that a mere render does not hand the name lookup a new
  // one.
  const labels = useMemo(() => lines?.flatMap(({ label }) => label ?? []), [lines]);
  return (
    <Dialog
      size="lg"
      title={t("payroll.employees.whyTitle", { who: name ? `${name} ${code}` : code })}
      onClose={onClose}
    >
      <PayComponentNamesContext value={usePayComponentNames(labels)}>
        <QueryView query={detail}>{(answer) => <RunEmployeeExplanation detail={answer} />}</QueryView>
      </PayComponentNamesContext>
    </Dialog>
  );
}

function RunEmployeeExplanation({ detail: { status, result, issues } }: { detail: RunEmployeeDetail }) {
  const t = useT();
  // The missing result is tested as well as the status, because everything below reads from the
  // result. An issue is keyed by path and code together, since one code can occur at several
  // paths.
  if (status === "error" || !result)
    return (
      <Stack gap="xs">
        <Text>{t("payroll.employees.errorBody")}</Text>
        {issues.map(({ path, code }) => (
          <Text key={`${path} ${code}`} size="sm">
            {t.or(`payroll.issues.${code}`, code)}
          </Text>
        ))}
      </Stack>
    );
  // Filtering keeps the order of the result's lines. A line with an effect other than the two
  // asked for below appears in neither list.
  const linesOf = (effect: EngineLine["effect"]) => result.lines.filter((line) => line.effect === effect);
  return (
    <Stack>
      <Lines title={t("payroll.employees.earnings")} lines={linesOf("earning")} />
      <Lines title={t("payroll.employees.deductions")} lines={linesOf("deduction")} />
      <PayrollExplanationTree explanation={result.explanation} />
    </Stack>
  );
}

function Lines({ title, lines }: { title: string; lines: EngineLine[] }) {
  // Called before the early return, because hooks must run in the same order on each render, even
  // when the list goes from empty to filled.
  const textOf = useExplanationText();
  if (lines.length === 0) return null;
  return (
    <div>
      <Text fw={600} mb="xs">
        {title}
      </Text>
      <RowList label={title}>
        {lines.map(({ explanation, amount }, index) => {
          // Serves both as the row's title and as the title of its explanation, so the two read
          // alike.
          const text = textOf(explanation);
          return (
            <RowListItem
              // biome-ignore lint/suspicious/noArrayIndexKey: lines have no id, and their order is fixed
              key={index}
              title={text}
              actions={
                <>
                  <Text span size="sm" fw={600}>
                    <PayrollMoney value={amount} />
                  </Text>
                  <ExplainButton explanation={explanation} title={text} />
                </>
              }
            />
          );
        })}
      </RowList>
    </div>
  );
}
