/*
 * Lists the people in a calculated run, with a search, a status filter, and a dialog that explains
 * one person's pay. EmployeesTab holds the search and filter and puts both into the query, so
 * filtering is done by the request and not on the loaded rows. PeopleTable shows the result and
 * has two ways onward: a row click opens the payslip page, and the action button opens the
 * explanation in place. The columns sit outside the components, as they depend on nothing but the
 * row and the helpers passed to each cell.
 */
import { Stack, Text } from "@mantine/core";
import { useDebouncedValue } from "@mantine/hooks";
import IconHelp from "@tabler/icons-react/icons/IconHelp";
import { useQuery } from "@tanstack/react-query";
import { useNavigate } from "@tanstack/react-router";
import { useState } from "react";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { StatusBadge } from "../../client/kit/status-badge";
import { type Column, DataTable } from "../../client/kit/table";
import { Toolbar, ToolbarFilter } from "../../client/kit/toolbar";
import { useT } from "../../client/prefs/translate";
import type { RunEmployee } from "../../contracts/payroll-run-details";
import type { PayrollRun } from "../../contracts/payroll-runs";
import { moneyValuesToShow } from "../amounts";
import { MoneyList, NotYetNotice } from "../payroll-parts";
import { RunEmployeeLabel } from "./run-employee-label";
import { isRunNotCalculated } from "./run-steps";
import { runEmployeesQuery } from "./runs-data";

/**
 * Loaded by dynamic import, so the dialog's code stays out of this module's own bundle; the name
 * must match that module's export.
 */
const RunEmployeeWhyDialog = lazyDialog(() => import("./run-employee-why"), "RunEmployeeWhyDialog");

/** Everybody in the run, with what they are paid and why. */
export function EmployeesTab({ run }: { run: PayrollRun }) {
  const t = useT();
  const [search, setSearch] = useState("");
  // The empty string stands for no filter, beside the two real statuses.
  const [status, setStatus] = useState<RunEmployee["status"] | "">("");
  // The field shows `search` at once, while the query waits until typing has paused for 300 ms.
  // Trimming comes first, so going from "ali" to "ali " sends no new request.
  const [q] = useDebouncedValue(search.trim(), 300);
  const isEarly = isRunNotCalculated(run);
  // The query is called before the early return to keep the hook order, and `enabled` holds it
  // back until the run is calculated.
  const people = useQuery({ ...runEmployeesQuery(run, q, status), enabled: !isEarly });
  if (isEarly) return <NotYetNotice title={t("payroll.employees.notYet")} />;
  return (
    <Stack>
      <Toolbar
        search={{ value: search, onChange: setSearch, placeholder: t("payroll.employees.search") }}
        filters={
          <ToolbarFilter
            label={t("payroll.employees.status")}
            value={status}
            onChange={setStatus}
            options={(["ok", "error"] as const).map((value) => ({ value, label: t(`payroll.employees.${value}`) }))}
          />
        }
        count={people.data?.length}
      />
      <QueryView
        query={people}
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState compact card title={t("payroll.employees.empty")} />}
      >
        {(rows) => <PeopleTable run={run} rows={rows} />}
      </QueryView>
    </Stack>
  );
}

function PeopleTable({ run, rows }: { run: PayrollRun; rows: RunEmployee[] }) {
  const t = useT();
  const navigate = useNavigate();
  // The row whose explanation is open. Null unmounts the dialog, so it starts afresh for the next
  // person.
  const [asked, setAsked] = useState<RunEmployee | null>(null);
  // Rows respond to clicks only if at least one of them has an `employeeId`; otherwise
  // `onRowClick` is false and the table gets no handler.
  return (
    <>
      <DataTable
        label={t("payroll.employees.title")}
        rows={rows}
        columns={columns}
        rowKey={({ runEmployeeId }) => runEmployeeId}
        rowLabel={({ employeeCode }) => employeeCode}
        onRowClick={
          rows.some(({ employeeId }) => employeeId) &&
          (({ employeeId }) => {
            // The handler is shared by the whole table, so a row without an id can still be
            // clicked when others have one; it then does nothing.
            if (employeeId)
              void navigate({ to: "/payroll/$runId/payslips/$employeeId", params: { runId: run.id, employeeId } });
          })
        }
        actions={(person) => [
          {
            label: t("payroll.why"),
            buttonName: `${t("payroll.why")}: ${person.employeeCode}`,
            icon: <IconHelp size={16} />,
            onClick: () => setAsked(person),
          },
        ]}
      />
      {asked && <RunEmployeeWhyDialog run={run} person={asked} onClose={() => setAsked(null)} />}
    </>
  );
}

/**
 * PeopleTable can use this although it is defined further down, because rendering starts after the
 * module has been evaluated. Headers are translation keys, not finished text, and cells get `t`
 * and `decimal` as arguments since no hook can run out here.
 */
const columns: Column<RunEmployee>[] = [
  {
    key: "employee",
    header: "payroll.employee",
    cell: (person) => <RunEmployeeLabel person={person} />,
    phone: "title",
  },
  {
    key: "status",
    header: "payroll.employees.status",
    phone: "badge",
    // Status and staleness are independent: a row can be "ok" and still carry the stale badge,
    // followed by its reasons.
    cell: ({ status, staleReasons }, { t }) => (
      <>
        <StatusBadge tone={status === "ok" ? "success" : "danger"}>{t(`payroll.employees.${status}`)}</StatusBadge>
        {staleReasons.length > 0 && (
          <>
            {" "}
            <StatusBadge tone="warning">{t("payroll.employees.stale")}</StatusBadge>{" "}
            <Text span size="sm" c="dimmed">
              {staleReasons.map((reason) => t(`payroll.staleReasons.${reason}`)).join("، ")}
            </Text>
          </>
        )}
      </>
    ),
  },
  {
    key: "net",
    header: "payroll.run.totals.net",
    numeric: true,
    // Shows a net only for "ok" rows. Others show how many issues they have, so a row with two
    // issues reads as a count of 2 in place of an amount.
    cell: ({ status, net, issues }, { t, decimal }) =>
      status === "ok" ? (
        <MoneyList items={moneyValuesToShow(net)} />
      ) : (
        t("payroll.employees.issueCount", { count: decimal(issues.length, 0) })
      ),
  },
];
