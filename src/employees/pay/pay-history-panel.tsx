import { SegmentedControl } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { type ReactNode, useState } from "react";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList } from "../../client/kit/row-list";
import { MoneyAmount } from "../../client/kit/values";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { AuditedAction } from "../../contracts/audited-actions";
import type {
  EmployeeInsurance,
  EmployeeTaxStatus,
  PayComponentValue,
  PayHistoryTable,
} from "../../contracts/pay-profile";
import { DatedRowItem, VoidRowDialog } from "../dated-rows";
import { FilePart } from "../list-section";
import { payComponentsQuery } from "./pay-components-data";
import { type PayTable, payHistoryQuery, payTables, voidPayRecord } from "./pay-data";

const payRowVoidCommands = {
  components: "employees.payComponentValue.voided",
  insurance: "employees.employeeInsurance.voided",
  taxStatus: "employees.employeeTaxStatus.voided",
} as const satisfies Record<PayTable, AuditedAction>;

export type PayRow = { table: PayTable; rowId: string };

type PayHistoryPanelProps = { employeeId: string; onVoid: false | ((row: PayRow) => void) };

/** All that an employee's pay has been, and will be. */
export function PayHistoryPanel({ employeeId, onVoid }: PayHistoryPanelProps) {
  const t = useT();
  const [table, setTable] = useState<PayTable>("components");
  const history = useQuery(payHistoryQuery(employeeId, table));
  const title = t("employees.pay.history");
  return (
    <FilePart
      title={title}
      action={
        <SegmentedControl
          aria-label={title}
          data={payTables.map((value) => ({ value, label: t(`employees.pay.tables.${value}`) }))}
          value={table}
          onChange={setTable}
        />
      }
    >
      <QueryView
        query={history}
        isEmpty={({ data }) => data.length === 0}
        empty={
          <EmptyState
            compact
            card
            title={t("employees.pay.noHistory")}
            description={t("employees.pay.noHistoryHint")}
          />
        }
      >
        {(shown) => (
          <RowList label={title}>
            <PayRows history={shown} onVoid={onVoid && ((rowId) => onVoid({ table, rowId }))} />
          </RowList>
        )}
      </QueryView>
    </FilePart>
  );
}

type PayRowVoidDialogProps = PayRow & { employeeId: string; onClose: () => void };

export const PayRowVoidDialog = ({ employeeId, table, rowId, onClose }: PayRowVoidDialogProps) => (
  <VoidRowDialog
    employeeId={employeeId}
    action={payRowVoidCommands[table]}
    send={(reason) => voidPayRecord(table, rowId, reason)}
    onClose={onClose}
  />
);

type PayRowsProps = { history: PayHistoryTable; onVoid: false | ((id: string) => void) };

function PayRows({ history, onVoid }: PayRowsProps) {
  const t = useT();
  const { number } = useFormat();
  const nameOf = useLocalizedName();
  const catalogue = useQuery({ ...payComponentsQuery, enabled: history.table === "components" });
  const component = ({ payComponentId }: PayComponentValue) => {
    const known = catalogue.data?.find(({ id }) => id === payComponentId);
    return known && (nameOf(known) || known.code);
  };
  const insurance = ({ insured, basis }: EmployeeInsurance) =>
    t(insured ? `employees.pay.bases.${basis ?? "full"}` : "employees.pay.notInsured");
  const taxStatus = ({ spouseAllowance, childrenCount, taxBearer }: EmployeeTaxStatus) =>
    t("employees.pay.taxSummary", {
      spouse: t(spouseAllowance ? "employees.yes" : "employees.no"),
      children: number(childrenCount),
      bearer: t(`employees.pay.taxBearers.${taxBearer}`),
    });

  const item = (row: PayHistoryTable["data"][number], title: ReactNode, meta?: string) => (
    <DatedRowItem key={row.id} row={row} title={title} meta={meta} onVoid={onVoid && (() => onVoid(row.id))} />
  );
  if (history.table === "components")
    return history.data.map((row) => item(row, <MoneyAmount value={row.amount} />, component(row)));
  if (history.table === "insurance") return history.data.map((row) => item(row, insurance(row)));
  return history.table === "taxStatus" && history.data.map((row) => item(row, taxStatus(row)));
}
