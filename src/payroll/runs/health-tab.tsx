/*
 * Shows a run's health checks once it is calculated, and a notice before that. HealthTab fetches
 * the checks and lists them. When one of them has the code ENGINE_INPUT_ERROR, it also mounts
 * InputErrorsList, whose own query then fetches the people concerned.
 */
import { Stack } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { useT } from "../../client/prefs/translate";
import type { PayrollRun } from "../../contracts/payroll-runs";
import { NotYetNotice, PayrollCheckList } from "../payroll-parts";
import { RunEmployeeLabel } from "./run-employee-label";
import { isRunNotCalculated } from "./run-steps";
import { runEmployeesQuery, runHealthQuery } from "./runs-data";

/** What the server found wrong or worth a look in the run. */
export function HealthTab({ run }: { run: PayrollRun }) {
  const t = useT();
  const isEarly = isRunNotCalculated(run);
  // Hooks must run on every render, so the query stands before the early return and is switched
  // off through enabled instead of being skipped.
  const health = useQuery({ ...runHealthQuery(run), enabled: !isEarly });
  if (isEarly) return <NotYetNotice title={t("payroll.health.notYet")} />;
  return (
    <QueryView
      query={health}
      isEmpty={({ checks }) => checks.length === 0}
      empty={<EmptyState compact card title={t("payroll.health.allGood")} />}
    >
      {({ checks }) => (
        <Stack>
          <PayrollCheckList kind="health" items={checks} />
          {checks.some(({ code }) => code === "ENGINE_INPUT_ERROR") && <InputErrorsList run={run} />}
        </Stack>
      )}
    </QueryView>
  );
}

/** Whom the run could not count, and what to put right. */
function InputErrorsList({ run }: { run: PayrollRun }) {
  const t = useT();
  const { data: people = [] } = useQuery(runEmployeesQuery(run, "", "error"));
  // An answer still loading or failed falls back to the empty list above, so this part stays
  // hidden then too, without disturbing the checks.
  if (people.length === 0) return null;
  // One code can occur several times in a person's issues; the Set below keeps the first of each,
  // so A, A, B reads as the texts of A and B.
  const textOf = (code: string) => t.or(`payroll.issues.${code}`, code);
  return (
    <RowList label={t("payroll.health.inputErrors")}>
      {people.map((person) => (
        <RowListItem
          key={person.runEmployeeId}
          title={<RunEmployeeLabel person={person} />}
          meta={[...new Set(person.issues.map(({ code }) => code))].map(textOf).join(" ")}
        />
      ))}
    </RowList>
  );
}
