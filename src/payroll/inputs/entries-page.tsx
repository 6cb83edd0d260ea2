/*
 * Shows one employee's entries for one month and opens the dialogs that add, void or split them.
 * The page holds the chosen employee and month and hands both to the list and to the add dialog,
 * so a new entry lands in the month on screen. The list loads its own rows and remembers which
 * row's action was asked for. Access to `prepare` decides whether the adding button and the row
 * actions are there at all.
 */
import { Button, NativeSelect } from "@mantine/core";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { FieldGrid } from "../../client/kit/form";
import { useKept } from "../../client/kit/kept";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { StatusBadge } from "../../client/kit/status-badge";
import { type Column, DataTable } from "../../client/kit/table";
import { monthsBack, todayIsoDate } from "../../client/prefs/days";
import { useFormat } from "../../client/prefs/format";
import { type Translate, useT } from "../../client/prefs/translate";
import type { PayrollEntry } from "../../contracts/payroll-entries";
import { EmployeePicker } from "../../employees/employee-picker";
import { usePayrollAccess } from "../access";
import { PayrollFrame } from "../payroll-frame";
import { PayrollMoney, WhyButton } from "../payroll-parts";
import { useLatestOpenRunMonth } from "../runs/runs-data";
import { payrollEntriesQuery } from "./entries-data";

/**
 * The three dialogs share one module, brought in by a dynamic import, so their code stays out of
 * this page's static imports.
 */
const AddEntryDialog = lazyDialog(() => import("./entry-dialogs"), "AddEntryDialog");
const VoidEntryDialog = lazyDialog(() => import("./entry-dialogs"), "VoidEntryDialog");
const SplitEntryDialog = lazyDialog(() => import("./entry-dialogs"), "SplitEntryDialog");

/** What one employee gets or gives once, month by month. */
export function EntriesPage() {
  const t = useT();
  const { month: monthLabel } = useFormat();
  const { prepare } = usePayrollAccess();
  // Until an employee is chosen the add button is disabled and a hint stands in for the list, so
  // no entries are requested.
  const [employeeId, setEmployeeId] = useKept("employee", "");
  const [picked, setPicked] = useKept("month", "");
  const [isAdding, setAdding] = useState(false);
  const months = monthsBack(todayIsoDate(), 14);
  const open = useLatestOpenRunMonth();
  // A month picked by hand wins, then the month of the latest open run, then the first in the
  // list. The open month is looked up in `months` and not used directly: if it lies outside the 14
  // offered, the select would have no option for it, so the first month is taken instead.
  const month = picked || months.find((each) => each === open) || (months[0] as string);
  return (
    <PayrollFrame
      description={t("payroll.entries.description")}
      primaryAction={
        prepare && (
          <Button leftSection={<IconPlus size={16} />} disabled={!employeeId} onClick={() => setAdding(true)}>
            {t("payroll.entries.add")}
          </Button>
        )
      }
    >
      <Section variant="card" title={t("payroll.entries.whose")}>
        <FieldGrid columns={2}>
          <EmployeePicker value={employeeId} onChange={setEmployeeId} />
          <NativeSelect
            label={t("payroll.month")}
            data={months.map((each) => ({ value: each, label: monthLabel(each) }))}
            value={month}
            onChange={({ currentTarget }) => setPicked(currentTarget.value)}
          />
        </FieldGrid>
      </Section>
      <Section title={t("payroll.entries.title")}>
        {employeeId ? (
          <Entries employeeId={employeeId} month={month} />
        ) : (
          <EmptyState
            compact
            card
            title={t("payroll.entries.pickFirst")}
            description={t("payroll.entries.pickFirstHint")}
          />
        )}
      </Section>
      {isAdding && <AddEntryDialog employeeId={employeeId} month={month} onClose={() => setAdding(false)} />}
    </PayrollFrame>
  );
}

/**
 * The action and its entry are kept together, so at most one dialog is open and it has its entry
 * from the start.
 */
type Asked = { about: "void" | "split"; entry: PayrollEntry };

function Entries({ employeeId, month }: { employeeId: string; month: string }) {
  const t = useT();
  const { prepare } = usePayrollAccess();
  const entries = useQuery(payrollEntriesQuery(employeeId, month));
  const [asked, setAsked] = useState<Asked | null>(null);
  const close = () => setAsked(null);
  return (
    <>
      <QueryView
        query={entries}
        isEmpty={(rows) => rows.length === 0}
        empty={
          <EmptyState
            compact
            card
            title={t("payroll.entries.empty")}
            description={prepare && t("payroll.entries.emptyHint")}
          />
        }
      >
        {(rows) => (
          <DataTable
            label={t("payroll.entries.title")}
            rows={rows}
            columns={columns}
            rowKey={({ id }) => id}
            rowLabel={(entry) => itemOf(entry, t)}
            actions={
              prepare &&
              ((entry) => {
                // An entry that is no longer active stays in the table but offers no actions.
                if (entry.status !== "active") return [];
                const split = t("payroll.entries.split");
                // Splitting is offered for deductions only. For a bonus the first item is `false`,
                // which leaves voiding alone.
                return [
                  entry.kind === "deduction" && {
                    label: split,
                    buttonName: split,
                    variant: "light",
                    // Keeps the row as it was when clicked, version included. If the list reloads
                    // while the dialog is open, the request still carries the version the user
                    // acted on.
                    onClick: () => setAsked({ about: "split", entry }),
                  },
                  {
                    label: t("payroll.entries.voidTitle"),
                    danger: true,
                    onClick: () => setAsked({ about: "void", entry }),
                  },
                ];
              })
            }
          />
        )}
      </QueryView>
      {asked?.about === "void" && <VoidEntryDialog entry={asked.entry} onClose={close} />}
      {asked?.about === "split" && <SplitEntryDialog entry={asked.entry} onClose={close} />}
    </>
  );
}

/**
 * The raw code is passed as the fallback, so an entry whose code has no translation still has a
 * name for its row.
 */
const itemOf = ({ code }: PayrollEntry, t: Translate) => t.or(`payroll.entries.codes.${code}`, code);

/**
 * Kept outside the component, so the array stays the same between renders. No hook can run here,
 * which is why the cells get `t` as an argument and the headers are translation keys.
 */
const columns: Column<PayrollEntry>[] = [
  { key: "item", header: "payroll.entries.code", cell: (entry, { t }) => itemOf(entry, t), phone: "title" },
  {
    key: "kind",
    header: "payroll.entries.kind",
    phone: "badge",
    // The voided badge stands beside the kind and does not replace it, so a voided deduction can
    // still be told from a voided bonus.
    cell: ({ kind, status }, { t }) => (
      <>
        <StatusBadge tone={kind === "one_time_earning" ? "success" : "warning"}>
          {t(`payroll.entries.kinds.${kind}`)}
        </StatusBadge>
        {status === "voided" && (
          <>
            {" "}
            <StatusBadge tone="neutral">{t("payroll.entries.voided")}</StatusBadge>
          </>
        )}
      </>
    ),
  },
  {
    key: "reason",
    header: "payroll.entries.reason",
    // Blank parts are dropped before joining, so no separator is left hanging: a reason and a note
    // give "Performance · note", a reason alone "Performance", and neither gives the dash.
    cell: ({ reasonCode, note }, { t }) =>
      [reasonCode && t.or(`payroll.reasons.${reasonCode}`, reasonCode), note].filter(Boolean).join(" · ") || "—",
  },
  {
    key: "amount",
    header: "payroll.amount",
    numeric: true,
    // The explanation follows where the entry came from (`sourceType`), not its code, so two
    // entries for the same item can explain themselves differently.
    cell: (entry, { t }) => (
      <>
        <strong>
          <PayrollMoney value={entry.amount} />
        </strong>{" "}
        <WhyButton label={itemOf(entry, t)} text={t(`payroll.entries.why.${entry.sourceType}`)} />
      </>
    ),
  },
];
