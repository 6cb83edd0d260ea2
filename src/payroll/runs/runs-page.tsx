/*
 * Lists the payroll runs of one legal entity at a time and opens a run when its row is clicked.
 * The entities come from the organisation chart, so a user who may not read it gets the same empty
 * state as one for whom no entity is listed. `Entities` holds the chosen entity, `EntityRuns`
 * loads its runs, and `RunsSection` filters them by year. The card for a new run gets the same
 * loaded list, but appears just for users who may prepare payroll.
 */
import { NativeSelect } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { useNavigate } from "@tanstack/react-router";
import { useState } from "react";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { type Column, DataTable } from "../../client/kit/table";
import { Toolbar, ToolbarFilter } from "../../client/kit/toolbar";
import { monthOf, todayIsoDate } from "../../client/prefs/days";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { OrgChartSnapshot } from "../../contracts/org-chart";
import type { PayrollRun } from "../../contracts/payroll-runs";
import { canReadOrgChart } from "../../employees/access";
import { orgChartQuery } from "../../employees/org-data";
import { usePayrollAccess } from "../access";
import { moneyValuesToShow } from "../amounts";
import { PayrollFrame } from "../payroll-frame";
import { MoneyList, RunStatusBadge } from "../payroll-parts";
import { NewRunCard } from "./new-run-card";
import { payrollRunsQuery } from "./runs-data";

/** The months of each legal entity's pay, and the way to the next one. */
export function RunsPage() {
  const t = useT();
  const { me, templates, letterhead } = usePayrollAccess();
  const mayRead = canReadOrgChart(me);
  // Hooks must run on every render, so the query stands before the return for a missing user and
  // is held back by `enabled` instead.
  const chart = useQuery({ ...orgChartQuery, enabled: mayRead });
  if (!me) return null;
  return (
    <PayrollFrame
      description={t("payroll.description")}
      moreActions={[
        templates && { label: t("payroll.sections.templates"), to: "/payroll/templates" },
        letterhead && { label: t("payroll.sections.letterhead"), to: "/payroll/letterhead" },
      ]}
    >
      {mayRead ? (
        <QueryView query={chart} isKept>
          {({ legalEntities }) => <Entities legalEntities={legalEntities} />}
        </QueryView>
      ) : (
        <NoEntity />
      )}
    </PayrollFrame>
  );
}

function NoEntity() {
  const t = useT();
  return <EmptyState card title={t("payroll.noEntity")} description={t("payroll.noEntityHint")} />;
}

function Entities({ legalEntities }: Pick<OrgChartSnapshot, "legalEntities">) {
  const t = useT();
  const nameOf = useLocalizedName();
  const [chosen, setChosen] = useState("");
  // Before a choice, or when the chosen entity is no longer in the list, the first one counts. An
  // empty list gives undefined, which the next line handles.
  const entity = legalEntities.find(({ id }) => id === chosen) ?? legalEntities[0];
  if (!entity) return <NoEntity />;
  return (
    <>
      {legalEntities.length > 1 && (
        <NativeSelect
          label={t("payroll.entity")}
          maw={360}
          data={legalEntities.map((each) => ({ value: each.id, label: nameOf(each) }))}
          value={entity.id}
          onChange={({ currentTarget }) => setChosen(currentTarget.value)}
        />
      )}
      <EntityRuns key={entity.id} legalEntityId={entity.id} />
    </>
  );
}

/**
 * Its parent keys it by the entity, so a change of entity mounts it anew: a year picked for one
 * entity does not carry over to the next.
 */
function EntityRuns({ legalEntityId }: { legalEntityId: string }) {
  const { prepare } = usePayrollAccess();
  const runs = useQuery(payrollRunsQuery(legalEntityId));
  return (
    <QueryView query={runs} isKept>
      {(list) => (
        <>
          {prepare && <NewRunCard legalEntityId={legalEntityId} runs={list} />}
          <RunsSection runs={list} />
        </>
      )}
    </QueryView>
  );
}

/**
 * Months are text with the year in front: "2026-05" gives "2026".
 */
const yearOf = ({ month }: PayrollRun) => month.slice(0, 4);

function RunsSection({ runs }: { runs: PayrollRun[] }) {
  const t = useT();
  const { digits } = useFormat();
  const navigate = useNavigate();
  const { prepare } = usePayrollAccess();
  // Null means that nobody has picked a year yet, while an empty string is a pick of its own: all
  // years.
  const [picked, setPicked] = useState<string | null>(null);

  // Each year once, newest first; four-digit years sort correctly as text.
  const years = [...new Set(runs.map(yearOf))].sort().reverse();
  const thisYear = monthOf(todayIsoDate()).slice(0, 4);
  // `??` lets a picked empty string stand. Without a pick, this year is used if it has runs or if
  // there are none at all; otherwise all years are shown. In 2026, runs of 2025 and 2024 give "",
  // so the list does not open empty, while no runs give "2026" for the title.
  const year = picked ?? (years.includes(thisYear) || years.length === 0 ? thisYear : "");
  // `filter` makes a new array even when all years are shown, so the sort, newest month first,
  // leaves the list in the query cache untouched.
  const shown = runs
    .filter((run) => !year || yearOf(run) === year)
    .sort((one, other) => (one.month < other.month ? 1 : -1));
  return (
    <Section title={year ? t("payroll.runs.title", { year: digits(year) }) : t("payroll.runs.all")}>
      {years.length > 1 && (
        <Toolbar
          filters={
            <ToolbarFilter
              label={t("payroll.runs.year")}
              allLabel={t("payroll.runs.allYears")}
              value={year}
              onChange={setPicked}
              options={years.map((each) => ({ value: each, label: digits(each) }))}
            />
          }
          count={shown.length}
        />
      )}
      {shown.length > 0 ? (
        <DataTable
          label={t("payroll.runs.label")}
          rows={shown}
          columns={columns}
          rowKey={({ id }) => id}
          onRowClick={({ id }) => void navigate({ to: "/payroll/$runId", params: { runId: id } })}
        />
      ) : (
        <EmptyState
          compact
          card
          title={t("payroll.runs.empty")}
          description={t(prepare ? "payroll.runs.emptyHint" : "payroll.runs.emptyRead")}
        />
      )}
    </Section>
  );
}

/**
 * Stands outside the component, so every render passes the same array. The table hands each cell
 * the row and the helpers for texts and formats. A run without totals shows a dash in both number
 * columns, which keeps it apart from a total of zero.
 */
const columns: Column<PayrollRun>[] = [
  { key: "month", header: "payroll.month", cell: (run, { month }) => month(run.month), phone: "title" },
  {
    key: "status",
    header: "payroll.runs.status",
    cell: ({ status }) => <RunStatusBadge status={status} />,
    phone: "badge",
  },
  {
    key: "employees",
    header: "payroll.run.totals.employees",
    numeric: true,
    cell: ({ totals }, { t, decimal }) =>
      totals ? t("payroll.runs.employees", { count: decimal(totals.employeeCount, 0) }) : "—",
  },
  {
    key: "net",
    header: "payroll.run.totals.net",
    numeric: true,
    cell: ({ totals }) => (totals ? <MoneyList items={moneyValuesToShow(totals.net)} /> : "—"),
  },
];
