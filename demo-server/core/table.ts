import type { ErrorCode } from "../../src/contracts/error-catalogue";
import type { Clock } from "./clock";
import { Refusal } from "./refusal";

type Stored = { id: string; version: number; createdAt: string; updatedAt: string };
type Fields<Row> = Omit<Row, keyof Stored>;

/** Makes the company's tables. An id is made of its table's name and a count: the same at every start, whatever is added. */
export function makeTables(clock: Clock) {
  return function table<Row extends Stored>(name: string, missing: ErrorCode, seed: Fields<Row>[] = []) {
    const rows = new Map<string, Row>();
    const family = [...name].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 2 ** 32, 0);
    let count = 0;
    const newId = () => `${hex(family, 8)}-0000-4000-8000-${hex(++count, 12)}`;

    const get = (id: string) => {
      const row = rows.get(id);
      if (!row) throw new Refusal(missing);
      return row;
    };
    const add = (fields: Fields<Row>) => {
      const now = clock.now();
      const row = { ...fields, id: newId(), version: 1, createdAt: now, updatedAt: now } as Row;
      rows.set(row.id, row);
      return row;
    };
    /** `version` is the one that the client last read. */
    const change = (id: string, version: number, changes: Partial<Fields<Row>>) => {
      const row = get(id);
      if (Number.isNaN(version)) throw new Refusal("PRECONDITION_REQUIRED");
      if (version !== row.version) throw new Refusal("VERSION_MISMATCH");
      const changed = { ...row, ...changes, version: version + 1, updatedAt: clock.now() };
      rows.set(id, changed);
      return changed;
    };

    seed.forEach(add);
    return { all: () => [...rows.values()], get, add, change };
  };
}
export type MakeTable = ReturnType<typeof makeTables>;

const hex = (value: number, digits: number) => value.toString(16).padStart(digits, "0");
