import type { ErrorCode } from "../../src/contracts/error-catalogue";
import type { Clock } from "./clock";
import { Refusal } from "./refusal";

export type Stored = { id: string; version: number; createdAt: string; updatedAt: string };
/** What a new row needs; it may bring its own id and dates. */
export type Fields<Row> = Omit<Row, keyof Stored> & Partial<Stored>;

export type Table<Row extends Stored> = {
  /** The id of the row that was or will be added in that place, counted from 1: seeds refer to each other by it. */
  idAt: (place: number) => string;
  all: () => Row[];
  find: (test: (row: Row) => unknown) => Row | undefined;
  where: (test: (row: Row) => unknown) => Row[];
  /** The rows of an employee, found without a search. */
  of: (employeeId: string) => Row[];
  peek: (id: string | null | undefined) => Row | undefined;
  get: (id: string) => Row;
  add: (fields: Fields<Row>) => Row;
  /** Changes a row for the server's own reasons. */
  set: (id: string, changes: Partial<Row>) => Row;
  /** A row that a client wants to change, which names the version that it last read. */
  expect: (id: string, version: number) => Row;
  /** Changes such a row. */
  change: (id: string, version: number, changes: Partial<Row>) => Row;
  remove: (id: string) => boolean;
};

/** Makes the company's tables. An id is made of its table's name and a count: the same at every start, whatever is added. */
export function makeTables(clock: Clock) {
  let undoing: (() => void)[] | undefined;
  let changes = 0;

  /** Does all of the work, or after a refusal none of it. */
  function atomically<Result>(work: () => Result) {
    const outer = undoing;
    const own: (() => void)[] = [];
    undoing = own;
    try {
      const result = work();
      outer?.push(...own);
      return result;
    } catch (error) {
      for (const undo of own.reverse()) undo();
      changes++;
      throw error;
    } finally {
      undoing = outer;
    }
  }

  /** Adds what was there all along, and only now is asked for: no answer changes by it. */
  function quietly<Result>(work: () => Result) {
    const before = changes;
    const result = work();
    changes = before;
    return result;
  }

  /** Works an answer out once, and anew when any record has changed since or a minute has passed. */
  function remembering<Answer>(workOut: (about: string, day: string) => Answer) {
    let known = new Map<string, Answer>();
    let [knownChanges, knownMinute] = [0, 0];
    return (about: string, day: string) => {
      const minute = clock.minute();
      if (knownChanges !== changes || knownMinute !== minute) known = new Map();
      [knownChanges, knownMinute] = [changes, minute];
      const key = about + day;
      const answer = known.get(key) ?? workOut(about, day);
      known.set(key, answer);
      return answer;
    };
  }

  function table<Row extends Stored>(name: string, missing: ErrorCode, seed: Fields<Row>[] = []): Table<Row> {
    const rows = new Map<string, Row>();
    const owned = new Map<string, Set<string>>();
    const family = [...name].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 2 ** 32, 0);
    let count = 0;
    const idAt = (place: number) => `${hex(family, 8)}-0000-4000-8000-${hex(place, 12)}`;

    const get = (id: string) => {
      const row = rows.get(id);
      if (!row) throw new Refusal(missing);
      return row;
    };
    const keep = (row: Row) => {
      const before = rows.get(row.id);
      undoing?.push(() => (before ? rows.set(row.id, before) : rows.delete(row.id)));
      rows.set(row.id, row);
      changes++;
      const { employeeId } = row as { employeeId?: string | null };
      if (employeeId && !before) owned.set(employeeId, (owned.get(employeeId) ?? new Set()).add(row.id));
      return row;
    };
    const add = (fields: Fields<Row>) => {
      const now = clock.now();
      return keep({ id: idAt(++count), version: 1, createdAt: now, updatedAt: now, ...fields } as Row);
    };
    const set = (id: string, changes: Partial<Row>) => {
      const row = get(id);
      return keep({ ...row, ...changes, version: row.version + 1, updatedAt: clock.now() });
    };
    const expect = (id: string, version: number) => {
      const row = get(id);
      if (Number.isNaN(version)) throw new Refusal("PRECONDITION_REQUIRED");
      if (version !== row.version) throw new Refusal("VERSION_MISMATCH");
      return row;
    };

    seed.forEach(add);
    return {
      idAt,
      all: () => [...rows.values()],
      find: (test: (row: Row) => unknown) => {
        for (const row of rows.values()) if (test(row)) return row;
      },
      where: (test: (row: Row) => unknown) => {
        const found: Row[] = [];
        for (const row of rows.values()) if (test(row)) found.push(row);
        return found;
      },
      of: (employeeId: string) => Array.from(owned.get(employeeId) ?? [], (id) => rows.get(id)).filter((row) => !!row),
      peek: (id: string | null | undefined) => (id ? rows.get(id) : undefined),
      get,
      add,
      set,
      expect,
      change: (id: string, version: number, changes: Partial<Row>) => set(expect(id, version).id, changes),
      remove: (id: string) => {
        const row = rows.get(id);
        if (row) undoing?.push(() => rows.set(id, row));
        changes++;
        return rows.delete(id);
      },
    };
  }
  return Object.assign(table, { atomically, quietly, remembering });
}
export type MakeTable = ReturnType<typeof makeTables>;
const hex = (value: number, digits: number) => value.toString(16).padStart(digits, "0");
