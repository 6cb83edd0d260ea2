import type { Assignment } from "../../src/contracts/assignments";
import type { Dependant } from "../../src/contracts/dependants";
import type { PayComponent } from "../../src/contracts/pay-components";
import type { EmployeeInsurance, EmployeeTaxStatus, PayComponentValue } from "../../src/contracts/pay-profile";
import type { PaymentPlan } from "../../src/contracts/payment-plans";
import type { TidyDismissal } from "../../src/contracts/tidy";
import type { Currency } from "../../src/contracts/values";
import type { Clock } from "../core/clock";
import { datedRows } from "../core/dated-rows";
import type { MakeTable, Stored } from "../core/table";
import { seedCustomFields } from "./custom-fields";
import { payComponentSeed } from "./pay-components";

type FileRow = Stored & { employeeId: string; validFrom: string; validTo: string | null; voidedAt: string | null };
type FileTable = Pick<ReturnType<typeof datedRows<FileRow>>, "where" | "setPeriod">;
export type FileRows = { name: string; table: FileTable; rows: FileRow[] };

/** Every component is paid on its own, and in each currency. */
export const payLine = (employeeId: string, payComponentId: string, currency: Currency) =>
  `${employeeId} ${payComponentId} ${currency}`;

/** What an employee's file holds besides the record itself. */
export function makeFileTables(table: MakeTable, clock: Clock) {
  const ofEmployee = ({ employeeId }: { employeeId: string }) => employeeId;
  const dated = <Row>(name: string) => table<Row & FileRow>(name, "NOT_FOUND");
  const assignments = datedRows(dated<Assignment>("assignments"), clock, ofEmployee);
  const payValues = datedRows(dated<PayComponentValue>("pay-values"), clock, (row) =>
    payLine(row.employeeId, row.payComponentId, row.amount.currency),
  );
  const insurances = datedRows(dated<EmployeeInsurance>("insurances"), clock, ofEmployee);
  const taxStatuses = datedRows(dated<EmployeeTaxStatus>("tax-statuses"), clock, ofEmployee);

  const paymentPlans = datedRows(dated<PaymentPlan>("payment-plans"), clock, ofEmployee);

  return {
    assignments,
    payValues,
    insurances,
    taxStatuses,
    paymentPlans,
    /** All of them, under the names that the history gives them. An exit ends their rows, a corrected hire date moves them. */
    datedFile: {
      assignment: assignments,
      payComponentValue: payValues,
      employeeInsurance: insurances,
      employeeTaxStatus: taxStatuses,
      paymentPlan: paymentPlans,
    } satisfies Record<string, FileTable> as Record<string, FileTable>,
    /** What an exit has ended, by employee, in case it was a mistake. */
    closedFiles: new Map<string, FileRows[]>(),
    payComponents: table<PayComponent>("pay-components", "NOT_FOUND", payComponentSeed),
    dependants: table<Dependant>("dependents", "NOT_FOUND"),
    customFields: seedCustomFields(table),
    tidyDismissals: table<TidyDismissal>("tidy-dismissals", "NOT_FOUND"),
  };
}
