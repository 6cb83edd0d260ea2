/*
 * Lists the payslips of one employee, each row linking to that employee's payslip within its run.
 * QueryView chooses between the rows, an empty state and PayslipsFailure, which gets the failure's
 * props and decides whether a retry is offered.
 */
import { useQuery } from "@tanstack/react-query";
import { isApiError } from "../../client/api/errors";
import { EmptyState, ErrorRetry, type FailureProps, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { MoneyList } from "../payroll-parts";
import { employeePayslipsQuery } from "./payslips-data";

/** The payslips in an employee's file. */
export function EmployeePayslipsPanel({ employee: { id: employeeId } }: { employee: { id: string } }) {
  const t = useT();
  const { month } = useFormat();
  const payslips = useQuery(employeePayslipsQuery(employeeId));
  // A row's `payrollRunId` is both its React key and half of its link, so the list relies on one
  // payslip per run for this employee.
  return (
    <QueryView
      query={payslips}
      Failure={PayslipsFailure}
      isEmpty={(list) => list.length === 0}
      empty={<EmptyState compact card title={t("payrollOutputs.payslip.none")} />}
    >
      {(list) => (
        <RowList label={t("employees.tabs.payslips")}>
          {list.map(({ payrollRunId, period, net }) => (
            <RowListItem
              key={payrollRunId}
              title={month(period)}
              meta={<MoneyList items={net} />}
              link={{ to: "/payroll/$runId/payslips/$employeeId", params: { runId: payrollRunId, employeeId } }}
            />
          ))}
        </RowList>
      )}
    </QueryView>
  );
}

/** Who sees only what a run adds up to learns so. */
function PayslipsFailure(failure: FailureProps) {
  const t = useT();
  // Just this code gets an explanation without a retry; other errors keep the retry, with the
  // failure's props passed on whole.
  if (!isApiError(failure.error, "PAYROLL_VISIBILITY_INSUFFICIENT")) return <ErrorRetry {...failure} />;
  return (
    <EmptyState
      compact
      card
      title={t("payrollOutputs.payslip.notFull")}
      description={t("payrollOutputs.payslip.notFullHint")}
    />
  );
}
