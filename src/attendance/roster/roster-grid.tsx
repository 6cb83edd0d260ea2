/*
 * Draws the plans of people by day, as a table or, on a phone, as a list for one day. Each cell's
 * plan is worked out here from the saved plans and the changes, and passed to memoized rows, so an
 * edit redraws only the rows it touches. Mouse, drag and keyboard events are handled once on the
 * wrapping div, which finds the cell through the data attributes that Cell writes. Those
 * attributes are therefore the link between drawing and editing. Long tables are split into parts
 * whose rows exist only near the screen.
 */
import { shallowEqual, useIntersection } from "@mantine/hooks";
import {
  type DragEvent,
  type FocusEvent,
  type KeyboardEvent,
  type MouseEvent,
  memo,
  type ReactNode,
  useMemo,
  useState,
} from "react";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { Several } from "../../client/kit/several";
import { TableFrame, useIsPhone } from "../../client/kit/table";
import { TabsBar } from "../../client/kit/tabs";
import { useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Shift } from "../../contracts/schedules";
import { ColorSwatch } from "../attendance-parts";
import classes from "./roster.module.css";
import { type Changes, cellOf, dragText, type Plan, planIn, planInDrag } from "./roster-changes";

export type Person = { value: string; label: string };

/**
 * The maps are keyed by cellOf, and a day missing from both maps is an empty cell.
 */
type RosterGridProps = {
  people: Person[];
  days: string[];
  shifts: Shift[];
  /** By cell. */
  plans: Map<string, Plan>;
  /** Those that are not saved yet. */
  changes?: Changes;
  /** Without it, the grid is only read. */
  editing?: {
    /** A tap, or Enter. */
    onPress: (employeeId: string, day: string) => void;
    onDrop: (employeeId: string, day: string, plan: Plan) => void;
  };
};

/** Who works when: people by days, or on a phone one day at a time. */
export function RosterGrid({ people, days, shifts, plans, changes, editing }: RosterGridProps) {
  const t = useT();
  const { weekday } = useFormat();
  const isPhone = useIsPhone();
  const [chosen, choose] = useState("");
  // The chosen day may be gone after a move to another week, and then the first day of the new one
  // is shown. The empty string stands in when there are no days.
  const shown = isPhone ? [days.find((day) => day === chosen) ?? days[0] ?? ""] : days;
  // Rows compare this map by identity, so building it anew on each render would redraw them all.
  const byId = useMemo(() => new Map(shifts.map((shift) => [shift.id, shift])), [shifts]);
  const Row = isPhone ? PhoneRow : WideRow;
  // The index is only compared with 0, to give the very first row the initial tab stop. The plans
  // and changed arrays run parallel to the days in shown and must keep the same order.
  const rowOf = (person: Person, index: number) => (
    <Row
      key={person.value}
      person={person}
      days={shown}
      shifts={byId}
      isFirst={index === 0}
      isEditable={editing !== undefined}
      plans={shown.map((day) => planIn(cellOf(person.value, day), plans, changes))}
      changed={shown.map((day) => changes?.has(cellOf(person.value, day)) ?? false)}
    />
  );
  const label = t("roster.grid");
  const grid = isPhone ? (
    <Several of={people}>{(some) => <RowList label={label}>{some.map(rowOf)}</RowList>}</Several>
  ) : (
    <div className={classes.grid}>
      <TableFrame label={label}>
        <thead>
          <tr>
            <th>{t("roster.person")}</th>
            {days.map((day) => (
              <th key={day}>{weekday(day)}</th>
            ))}
          </tr>
        </thead>
        {Array.from({ length: Math.ceil(people.length / partSize) }, (_, part) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the parts are places
          <TablePart key={part} part={part} count={Math.min(partSize, people.length - part * partSize)}>
            {() =>
              people.slice(part * partSize, (part + 1) * partSize).map((person, index) => rowOf(person, part + index))
            }
          </TablePart>
        ))}
      </TableFrame>
    </div>
  );
  // Without editing, no handlers are attached at all. They sit here and not in the rows, so a new
  // callback on each render does not break the rows' memo.
  return (
    <div {...(editing && handlersFor(editing))}>
      {isPhone ? (
        <TabsBar
          label={label}
          tabs={days.map((day) => ({ value: day, label: weekday(day) }))}
          value={shown[0] ?? ""}
          onChange={choose}
        >
          {grid}
        </TabsBar>
      ) : (
        grid
      )}
    </div>
  );
}

/**
 * With 23 people there are three parts, of 10, 10 and 3 rows.
 */
const partSize = 10;

type TablePartProps = { part: number; count: number; children: () => ReactNode };

/** Some rows of a table that may have a thousand: they are there while the screen is near. */
function TablePart({ part, count, children }: TablePartProps) {
  // The margin counts a part as near 800 pixels before it scrolls into view, so its rows are there
  // in time.
  const { ref, entry } = useIntersection({ rootMargin: "800px" });
  // Nothing has been measured on the first render, so the first two parts, up to 20 rows, are
  // drawn at once. A far part reserves the height of its rows to keep the scroll position steady,
  // and its children function is not called.
  const isNear = entry ? entry.isIntersecting : part < 2;
  return (
    <tbody ref={ref}>
      {isNear ? (
        children()
      ) : (
        <tr aria-hidden style={{ height: `calc(${count} * var(--zarnel-table-row))` }}>
          <td />
        </tr>
      )}
    </tbody>
  );
}
/**
 * The pointer may be on the swatch or the name inside a cell, so this climbs to the button. It
 * gives null between the cells.
 */
const buttonAt = ({ target }: { target: EventTarget }) => (target as Element).closest<HTMLElement>("button[data-cell]");

function handlersFor({ onPress, onDrop }: NonNullable<RosterGridProps["editing"]>) {
  // Undoes cellOf, which joins the employee's id and the day with a bar. The id itself must not
  // contain one, or the day would be read from the wrong piece.
  const placeOf = ({ dataset }: HTMLElement) => (dataset.cell ?? "").split("|") as [string, string];
  const mark = (button: HTMLElement | null, isOver: boolean) => button?.toggleAttribute("data-over", isOver);
  return {
    onClick: (event: MouseEvent) => {
      const button = buttonAt(event);
      if (button) onPress(...placeOf(button));
    },
    onDragStart: (event: DragEvent) => {
      // An empty cell has no data-plan and so puts nothing into the drag. A day off does, as its
      // text is the bare prefix and not an empty string.
      const plan = buttonAt(event)?.dataset.plan;
      if (plan) event.dataTransfer.setData("text/plain", plan);
    },
    onDragOver: (event: DragEvent) => {
      const button = buttonAt(event);
      // The dragged text cannot be read before the drop, so any drag is accepted over a cell and
      // sorted out in onDrop.
      if (button) event.preventDefault(); // it takes the drop
      mark(button, true);
    },
    // Also fires when the pointer passes between the button and its contents, but the next
    // dragover sets the mark again.
    onDragLeave: (event: DragEvent) => mark(buttonAt(event), false),
    onDrop: (event: DragEvent) => {
      const button = buttonAt(event);
      const dragged = planInDrag(event.dataTransfer.getData("text/plain"));
      mark(button, false);
      // Text that is not a plan is ignored, and the default is left to the browser. A dragged plan
      // of undefined gets through, because it comes wrapped in an object, and clears the cell.
      if (!button || !dragged) return;
      event.preventDefault();
      onDrop(...placeOf(button), dragged.plan);
    },
    onKeyDown: moveFocus,
    onFocus: keepTabStop,
  };
}

/** The arrows go from cell to cell, as they lie on the screen. */
function moveFocus(event: KeyboardEvent) {
  const cell = buttonAt(event)?.closest("td");
  const row = cell?.closest("tr");
  if (!cell || !row) return;
  const isRtl = getComputedStyle(cell).direction === "rtl";
  // Cell indexes follow the reading direction, so from right to left the right arrow goes to the
  // lower index. The row's heading has no button, and past the last cell there is nothing, so
  // focus stays put at both ends.
  const inRow = (step: number) => row.cells[cell.cellIndex + (isRtl ? -step : step)];
  const inColumn = (other?: Element | null) => (other as HTMLTableRowElement | null | undefined)?.cells[cell.cellIndex];
  const part = row.parentElement;
  const next = {
    ArrowRight: () => inRow(1),
    ArrowLeft: () => inRow(-1),
    // At the end of a part, this goes on to the first row of the next tbody. If that part is only
    // a placeholder, it has a single cell and no button, and focus does not move.
    ArrowDown: () => inColumn(row.nextElementSibling ?? part?.nextElementSibling?.firstElementChild),
    ArrowUp: () => inColumn(row.previousElementSibling ?? part?.previousElementSibling?.lastElementChild),
  }[event.key];
  if (!next) return;
  // Stops the page from scrolling, even at an edge where there is no cell to go to.
  event.preventDefault();
  next()?.querySelector("button")?.focus();
}

/** Of the whole table, Tab stops at one cell: where the user was last. */
function keepTabStop(event: FocusEvent<HTMLElement>) {
  const button = buttonAt(event);
  // Leaves buttons outside table cells as they are.
  if (!button?.closest("td")) return;
  // Sets the attributes directly in the page, without state, so moving the focus draws no row
  // again. The old stop is cleared before the new one is set, or Tab would halt at both.
  for (const other of event.currentTarget.querySelectorAll('td button[tabindex="0"]'))
    other.setAttribute("tabindex", "-1");
  button.setAttribute("tabindex", "0");
}

/**
 * Both plans and changed hold one item for each of days, at the same index.
 */
type RowProps = {
  person: Person;
  days: string[];
  shifts: Map<string, Shift>;
  isFirst: boolean;
  isEditable: boolean;
  plans: Plan[];
  changed: boolean[];
};

/** One press draws one row again. */
const isSameRow = ({ days, plans, changed, ...rest }: RowProps, next: RowProps) =>
  Object.entries(rest).every(([name, value]) => next[name as keyof RowProps] === value) &&
  shallowEqual(days, next.days) &&
  shallowEqual(plans, next.plans) &&
  shallowEqual(changed, next.changed);

/**
 * What is left in cell, the shifts and isEditable, goes on to each Cell unchanged.
 */
const WideRow = memo(function WideRow({ person, days, plans, changed, isFirst, ...cell }: RowProps) {
  return (
    <tr>
      <th scope="row">{person.label}</th>
      {days.map((day, index) => (
        <td key={day}>
          <Cell
            person={person}
            day={day}
            plan={plans[index]}
            isChanged={changed[index]}
            isTabStop={isFirst && index === 0}
            {...cell}
          />
        </td>
      ))}
    </tr>
  );
}, isSameRow);

/**
 * Takes the first day only, as the phone shows one at a time, and each row's button can be reached
 * with Tab.
 */
const PhoneRow = memo(function PhoneRow({ person, days: [day = ""], plans, changed, ...cell }: RowProps) {
  return (
    <RowListItem
      itemLabel={person.label}
      title={person.label}
      actions={<Cell person={person} day={day} plan={plans[0]} isChanged={changed[0]} isTabStop {...cell} />}
    />
  );
}, isSameRow);

/**
 * A plan of undefined is an empty cell, and null is a day off.
 */
type CellProps = Pick<RowProps, "person" | "shifts" | "isEditable"> & {
  day: string;
  plan: Plan;
  isChanged?: boolean;
  isTabStop: boolean;
};

function Cell({ person, day, plan, shifts, isEditable, isChanged, isTabStop }: CellProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { weekday } = useFormat();
  // The lookup may fail for a shift id that is not among the shifts, and the name is then a dash.
  // An empty cell gets no name at all.
  const shift = plan ? shifts.get(plan) : undefined;
  // A shift that is no longer kept is no day off.
  const name = plan === null ? t("roster.rest") : shift ? nameOf(shift) : plan && "—";
  const content = name && (
    <span className={classes.plan} data-rest={plan === null || undefined}>
      <ColorSwatch color={shift?.color} />
      {name}
    </span>
  );
  // A grid that is only read gets the plain text, without a button or the data attributes the
  // handlers look for.
  if (!isEditable) return content;
  const value = name ?? t("roster.emptyCell");
  return (
    <button
      type="button"
      className={classes.cell}
      tabIndex={isTabStop ? 0 : -1}
      draggable={plan !== undefined}
      data-cell={cellOf(person.value, day)}
      data-plan={plan === undefined ? undefined : dragText(plan)}
      data-changed={isChanged || undefined}
      aria-label={t("roster.cell", { name: person.label, date: weekday(day), value })}
    >
      {content}
    </button>
  );
}
