import type { Clock } from "./clock";
import { Refusal } from "./refusal";
import type { Fields, Stored, Table } from "./table";

type Period = {
  validFrom: string;
  /** The first day on which it no longer holds. */
  validTo: string | null;
  voidedAt: string | null;
  voidReason?: string | null;
};
export type Dated = Stored & Period;

export const isInForce = ({ voidedAt, validFrom, validTo }: Period, day: string) =>
  !voidedAt && validFrom <= day && (validTo === null || day < validTo);

/**
 * A table of rows that hold from a day on. They are never edited: a newer one ends the one before it.
 * `seriesOf` names what rows follow each other on: an employee, or one pay component of theirs.
 */
export function datedRows<Row extends Dated>(
  table: Table<Row>,
  clock: Clock,
  seriesOf: (row: Fields<Row>) => string | null,
) {
  const series = new Map<string | null, Set<string>>();
  /** What a row has replaced on its own first day. */
  const replaced = new Map<string, string>();
  /** Where rows were ended on purpose. */
  const ends = new Set<string>();

  const join = (row: Row) => {
    const name = seriesOf(row);
    series.set(name, (series.get(name) ?? new Set()).add(row.id));
    return row;
  };
  table.all().forEach(join);

  const liveRows = (name: string | null) =>
    [...(series.get(name) ?? [])].flatMap((id) => table.peek(id) ?? []).filter(({ voidedAt }) => !voidedAt);
  const refuseLater = (rows: Row[], day: string) => {
    if (rows.some(({ validFrom }) => validFrom >= day)) throw new Refusal("EFFECTIVE_DATE_CONFLICT");
  };
  const endIn = (name: string | null, day: string) => `${name} ${day}`;
  /** For what moves whole files: an exit, a corrected hire date. */
  const setPeriod = (id: string, changes: Partial<Period>) => table.set(id, changes as Partial<Row>);

  return {
    ...table,
    setPeriod,

    inForce: (name: string | null, day = clock.today()) => liveRows(name).find((row) => isInForce(row, day)),

    /** The new row takes over from the one in force on its first day, until that one's end; or all of it, if both begin together. */
    follow: (fields: Omit<Fields<Row>, "validTo" | "voidedAt" | "voidReason">) => {
      const row = { ...fields, validTo: null, voidedAt: null, voidReason: null } as unknown as Fields<Row>;
      const others = liveRows(seriesOf(row));
      const before = others.find((other) => isInForce(other, row.validFrom));
      const isReplaced = before?.validFrom === row.validFrom;
      if (!isReplaced) refuseLater(others, row.validFrom);
      const added = join(table.add({ ...row, validTo: before?.validTo ?? null }));
      if (before) setPeriod(before.id, isReplaced ? { voidedAt: clock.now() } : { validTo: row.validFrom });
      if (before && isReplaced) replaced.set(added.id, before.id);
      return added;
    },

    /** Ends the row in force on that day, with nothing after it. */
    end: (name: string | null, day: string) => {
      const rows = liveRows(name);
      refuseLater(rows, day);
      const row = rows.find((each) => isInForce(each, day));
      if (!row) throw new Refusal("EFFECTIVE_DATE_CONFLICT");
      ends.add(endIn(name, day));
      return setPeriod(row.id, { validTo: day });
    },

    /**
     * For a row entered by mistake. Its days go back to the row that it replaced or followed; those of a first row go to
     * the next, so that none is left without.
     */
    void: (id: string, reason: string | null) => {
      const row = table.get(id);
      if (row.voidedAt) throw new Refusal("CONFLICT");
      const { validFrom, validTo } = row;
      const name = seriesOf(row);
      const others = liveRows(name);
      const before = !ends.has(endIn(name, validFrom)) && others.find((other) => other.validTo === validFrom);
      const after = others.find((other) => other.validFrom === validTo);
      const earlier = replaced.get(id);
      if (earlier) setPeriod(earlier, { validFrom, validTo, voidedAt: null, voidReason: null });
      else if (before) setPeriod(before.id, { validTo });
      else if (after) setPeriod(after.id, { validFrom });
      return setPeriod(id, { voidedAt: clock.now(), voidReason: reason });
    },
  };
}
