import IconCheck from "@tabler/icons-react/icons/IconCheck";
import IconX from "@tabler/icons-react/icons/IconX";
import type { UseQueryResult } from "@tanstack/react-query";
import { type ReactNode, useState } from "react";
import { useCommand } from "../../client/api/command";
import type { MenuAction, RowAction } from "../../client/kit/actions-menu";
import { ErrorAlert } from "../../client/kit/error-alert";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { type Column, DataTable } from "../../client/kit/table";
import { Toolbar } from "../../client/kit/toolbar";
import { factLine, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { DecideOvertime } from "../../contracts/overtime-bodies";
import { useKnownOrgNames } from "../../employees/org-data";
import { refreshAttendance } from "../attendance-data";

const DecisionDialog = lazyDialog(() => import("./decision-dialog"), "DecisionDialog");

type Item = { id: string; employeeId: string; workDate: string; status: string };

export type RequestListProps<Status> = {
  status: Status;
  /** The reader's own employee, whose requests others decide. */
  own: string | null;
  toolbar: { filters: ReactNode; end: ReactNode };
};

type ListProps<Row extends Item> = Omit<RequestListProps<unknown>, "status"> & {
  view: "corrections" | "overtime";
  query: UseQueryResult<Row[]>;
  columns: Column<Row>[];
  decide: (row: Row, body: DecideOvertime) => Promise<unknown>;
  /** What was computed, where less of it can be approved. */
  quantityOf?: (row: Row) => string;
};

/** Requests of one kind: approved in the row itself, refused or cut in a dialog. */
export function RequestList<Row extends Item>(props: ListProps<Row>) {
  const { view, query, columns, own, toolbar, decide, quantityOf } = props;
  const t = useT();
  const { weekday } = useFormat();
  const { person } = useKnownOrgNames();
  const [asked, ask] = useState<{ row: Row; mode: "reject" | "partial" } | null>(null);
  usePreload(DecisionDialog, query.isFetched);
  const approval = useCommand({
    send: (row: Row) => decide(row, { decision: "approve" }),
    refresh: refreshAttendance,
    refreshOnFailure: true,
  });

  const open = (row: Row, mode: "reject" | "partial") => {
    approval.reset();
    ask({ row, mode });
  };
  const actionsOf = (row: Row): RowAction[] => {
    if (row.status !== "pending" || row.employeeId === own) return [];
    const less: MenuAction = { label: t("attendance.requests.partial"), onClick: () => open(row, "partial") };
    return [
      {
        label: t("attendance.requests.approve"),
        buttonName: t("attendance.requests.approve"),
        variant: "light",
        icon: <IconCheck size={16} />,
        pending: approval.pending && approval.input?.id === row.id,
        onClick: () => approval.run(row),
      },
      ...(quantityOf ? [less] : []),
      {
        label: t("attendance.requests.reject"),
        icon: <IconX size={16} />,
        danger: true,
        onClick: () => open(row, "reject"),
      },
    ];
  };
  const nothing = (
    <EmptyState
      compact
      card
      title={t(`attendance.requests.empty.${view}`)}
      description={t("attendance.requests.emptyHint")}
    />
  );
  return (
    <>
      <Toolbar {...toolbar} count={query.data?.length} />
      {approval.error && <ErrorAlert error={approval.error} />}
      <QueryView query={query} isKept isEmpty={(rows) => rows.length === 0} empty={nothing}>
        {(rows) => (
          <DataTable
            label={t(`attendance.requests.${view}`)}
            rows={rows}
            rowKey={({ id }) => id}
            rowLabel={({ employeeId, workDate }) =>
              factLine(person(employeeId) ?? t("attendance.someone"), weekday(workDate))
            }
            columns={columns}
            actions={actionsOf}
          />
        )}
      </QueryView>
      {asked && (
        <DecisionDialog
          mode={asked.mode}
          maxQuantity={quantityOf?.(asked.row)}
          decide={(body) => decide(asked.row, body)}
          onClose={() => ask(null)}
        />
      )}
    </>
  );
}
