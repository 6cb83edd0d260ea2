import type { Clock } from "./clock";
import { Refusal } from "./refusal";
import type { Fields, Stored, Table } from "./table";

export type Dated = Stored & {
  validFrom: string;
  /** The first day on which it no longer holds. */
  validTo: string | null;
  voidedAt: string | null;
  voidReason?: string | null;
};

export const isInForce = ({ voidedAt, validFrom, validTo }: Omit<Dated, keyof Stored>, day: string) =>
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
  const followed = new Map<string, string>();
  const inSeries = (series: string | null) => table.where((row) => !row.voidedAt && seriesOf(row) === series);
  const refuseLater = (rows: Row[], day: string) => {
    if (rows.some(({ validFrom }) => validFrom >= day)) throw new Refusal("EFFECTIVE_DATE_CONFLICT");
  };
  const change = (id: string, changes: Partial<Dated>) => table.set(id, changes as Partial<Row>);

  return {
    ...table,

    inForce: (series: string | null, day = clock.today()) => inSeries(series).find((row) => isInForce(row, day)),

    /** The new row takes over from the one in force on its first day, until that one's end. */
    follow: (fields: Omit<Fields<Row>, "validTo" | "voidedAt" | "voidReason">) => {
      const row = { ...fields, validTo: null, voidedAt: null, voidReason: null } as unknown as Fields<Row>;
      const others = inSeries(seriesOf(row));
      refuseLater(others, row.validFrom);
      const before = others.find((other) => isInForce(other, row.validFrom));
      const added = table.add({ ...row, validTo: before?.validTo ?? null });
      if (before) {
        change(before.id, { validTo: row.validFrom });
        followed.set(added.id, before.id);
      }
      return added;
    },

    /** Ends the row in force on that day, with nothing after it. */
    end: (series: string | null, day: string) => {
      const rows = inSeries(series);
      refuseLater(rows, day);
      const row = rows.find((each) => isInForce(each, day));
      if (!row) throw new Refusal("EFFECTIVE_DATE_CONFLICT");
      return change(row.id, { validTo: day });
    },

    /** For a row entered by mistake: the one that it followed holds again until its end. */
    void: (id: string, reason: string | null) => {
      const row = table.get(id);
      if (row.voidedAt) throw new Refusal("CONFLICT");
      let before = followed.get(id);
      while (before && table.get(before).voidedAt) before = followed.get(before);
      if (before) change(before, { validTo: row.validTo });
      return change(id, { voidedAt: clock.now(), voidReason: reason });
    },
  };
}
