/*
 * Draws a table of inputs with a row for each employee and a column for each leave type. An input
 * keeps its own text and also reports it through onType, while saved balances reach it through a
 * context. Typing can thus change the parent's state without the columns being rebuilt.
 */
import { createContext, use, useMemo, useState } from "react";
import { Several } from "../../client/kit/several";
import { type Column, DataTable } from "../../client/kit/table";
import { LtrText } from "../../client/kit/values";
import { toDecimalText } from "../../client/prefs/digits";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Employee } from "../../contracts/employees";
import type { LeaveType } from "../../contracts/leave-types";
import classes from "./opening.module.css";
import { cellOf, isDayCount } from "./opening-data";

type Grid = { saved: Map<string, string>; onType: (cell: string, text: string) => void };
const GridContext = createContext<Grid>({ saved: new Map(), onType: () => {} });

type OpeningGridProps = Grid & { employees: Employee[]; types: LeaveType[] };

/** A balance for each employee and type. It keeps what is typed until it is drawn under another key. */
export function OpeningGrid({ employees, types, saved, onType }: OpeningGridProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  // A new object on each render would redraw each cell that reads the context. This helps only
  // while the parent passes the same saved map and the same onType.
  const grid = useMemo(() => ({ saved, onType }), [saved, onType]);
  const columns = useMemo(() => columnsFor(types), [types]);
  const label = t("leave.opening.title");
  return (
    <GridContext value={grid}>
      <Several of={employees}>
        {(shown) => (
          <DataTable label={label} rows={shown} rowKey={({ id }) => id} rowLabel={nameOf} columns={columns} />
        )}
      </Several>
    </GridContext>
  );
}

const columnsFor = (types: LeaveType[]): Column<Employee>[] => [
  {
    key: "employee",
    header: "leave.opening.employee",
    cell: (employee, { nameOf }) => (
      <>
        {nameOf(employee)}
        <div className={classes.code}>
          <LtrText>{employee.employeeCode}</LtrText>
        </div>
      </>
    ),
    phone: "title",
  },
  ...types.map((type) => ({
    key: type.id,
    // A function, because this heading is the type's own name and not a translation key like the
    // one above.
    header: ({ nameOf }: { nameOf: (type: LeaveType) => string }) => nameOf(type) || type.code,
    cell: (employee: Employee) => <BalanceCell employee={employee} type={type} />,
    phone: "under" as const,
  })),
];

/**
 * Marks its text as invalid by isDayCount, the same rule by which the parent blocks saving. Blank
 * text is not marked.
 */
function BalanceCell({ employee, type }: { employee: Employee; type: LeaveType }) {
  const nameOf = useLocalizedName();
  const { saved, onType } = use(GridContext);
  // Null means untouched, so the saved balance shows. Emptied text is kept as an empty string and
  // does not fall back to the saved balance.
  const [typed, setTyped] = useState<string | null>(null);
  const cell = cellOf(employee.id, type.id);
  return (
    <input
      className={classes.cell}
      aria-label={`${nameOf(employee)} · ${nameOf(type) || type.code}`}
      aria-invalid={Boolean(typed?.trim()) && !isDayCount(typed ?? "")}
      inputMode="decimal"
      autoComplete="off"
      dir="ltr"
      value={typed ?? saved.get(cell) ?? ""}
      onChange={({ currentTarget }) => {
        // The converted text goes to both the field and the parent, so what is saved comes from
        // what is shown.
        const text = toDecimalText(currentTarget.value);
        setTyped(text);
        onType(cell, text);
      }}
    />
  );
}
