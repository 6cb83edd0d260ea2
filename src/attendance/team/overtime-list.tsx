/*
 * Shows overtime entries as rows of the shared request list. The columns turn an entry into cells,
 * with the quantity as a component of its own because it needs hooks. OvertimeList adds the query
 * for the chosen status, the deciding function and computedOf, through which RequestList can read
 * an entry's computed quantity.
 */
import { useQuery } from "@tanstack/react-query";
import { StatusBadge, type Tone } from "../../client/kit/status-badge";
import type { Column } from "../../client/kit/table";
import { factLine, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Overtime } from "../../contracts/overtime";
import { dayOvertimeKinds } from "../../contracts/shared-lists";
import { decideOvertime, overtimeQuery } from "../attendance-requests-data";
import { PersonName } from "./person-name";
import { RequestList, type RequestListProps } from "./request-list";

const tones: Record<Overtime["status"], Tone> = { pending: "warning", approved: "success", rejected: "danger" };

const columns: Column<Overtime>[] = [
  {
    key: "employee",
    header: "attendance.requests.columns.employee",
    cell: ({ employeeId }) => <PersonName id={employeeId} />,
    phone: "title",
  },
  {
    key: "day",
    header: "attendance.requests.columns.day",
    cell: ({ workDate }, { weekday }) => weekday(workDate),
    width: 190,
  },
  {
    key: "what",
    header: "attendance.requests.columns.what",
    // Only a manual origin is marked; for any other the second fact is false and just the kind is
    // given.
    cell: ({ kind, origin }, { t }) =>
      factLine(t(`attendance.overtimeKinds.${kind}`), origin === "manual" && t("attendance.requests.manual")),
  },
  {
    key: "quantity",
    header: "attendance.requests.columns.quantity",
    cell: (entry) => <Quantity entry={entry} />,
    numeric: true,
  },
  {
    key: "status",
    header: "attendance.requests.columns.status",
    cell: ({ status }, { t }) => (
      <StatusBadge tone={tones[status]}>{t(`attendance.requests.overtimeStatus.${status}`)}</StatusBadge>
    ),
    phone: "badge",
  },
];

/** Digit for digit as the server has it, and how much of it was approved. */
function Quantity({ entry: { kind, status, computedQuantity, approvedQuantity } }: { entry: Overtime }) {
  const t = useT();
  const { digits } = useFormat();
  // Kinds listed in dayOvertimeKinds are measured in days, all others in hours.
  const unit = dayOvertimeKinds.some((one) => one === kind) ? "days" : "hours";
  // The number serves only as the count for the translation. The visible figure is made from the
  // text, so "1.50" gives a count of 1.5 while digits still receives "1.50".
  const withUnit = (quantity: string) =>
    t(`attendance.requests.${unit}`, { count: Number(quantity), n: digits(quantity) });
  // Compared as text, so both quantities must be written with the same decimals. Computed "2.50"
  // with approved "2.00" shows both amounts; equal ones, or an entry not approved, show the
  // computed amount alone.
  const isCut = status === "approved" && approvedQuantity !== null && approvedQuantity !== computedQuantity;
  return factLine(
    withUnit(computedQuantity),
    isCut && t("attendance.requests.approvedPart", { q: withUnit(approvedQuantity) }),
  );
}

/**
 * Defined once outside the component, so RequestList gets the same function on each render.
 */
const computedOf = ({ computedQuantity }: Overtime) => computedQuantity;

export const OvertimeList = ({ status, ...props }: RequestListProps<Overtime["status"]>) => (
  <RequestList
    view="overtime"
    query={useQuery(overtimeQuery(status))}
    columns={columns}
    decide={decideOvertime}
    quantityOf={computedOf}
    {...props}
  />
);
