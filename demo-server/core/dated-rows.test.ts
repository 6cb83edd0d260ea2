import { expect, test } from "vitest";
import { makeClock } from "./clock";
import { type Dated, datedRows } from "./dated-rows";
import { makeTables } from "./table";

type Wage = Dated & { employeeId: string; amount: number };

function wages() {
  const clock = makeClock();
  const rows = datedRows(makeTables(clock)<Wage>("wages", "NOT_FOUND"), clock, ({ employeeId }) => employeeId);
  const pay = (amount: number, validFrom: string, employeeId = "a") =>
    rows.follow({ employeeId, amount, validFrom }).id;
  const periods = () =>
    rows.where(({ voidedAt }) => !voidedAt).map(({ amount, validFrom, validTo }) => [amount, validFrom, validTo]);
  return { ...rows, pay, periods };
}

test("a new row ends the one before it on its own first day, and a void gives that one its end back", () => {
  const { pay, periods, void: voidRow, inForce } = wages();
  pay(1, "2026-01-01");
  pay(9, "2026-01-01", "b");
  const raise = pay(2, "2026-03-01");
  expect(inForce("a", "2026-02-28")?.amount).toBe(1);
  expect(inForce("a", "2026-03-01")?.amount).toBe(2);
  expect(() => pay(3, "2026-02-01")).toThrow("EFFECTIVE_DATE_CONFLICT");

  const next = pay(3, "2026-05-01");
  voidRow(raise, null);
  expect(periods()).toEqual([
    [1, "2026-01-01", "2026-05-01"],
    [9, "2026-01-01", null],
    [3, "2026-05-01", null],
  ]);
  voidRow(next, null);
  expect(periods()[0]).toEqual([1, "2026-01-01", null]);
  expect(() => voidRow(next, null)).toThrow("CONFLICT");
});

test("a change on a row's own first day replaces it, and no void leaves a gap", () => {
  const { pay, periods, void: voidRow } = wages();
  const first = pay(1, "2026-01-01");
  const later = pay(3, "2026-03-01");
  const corrected = pay(2, "2026-01-01");
  expect(periods()).toEqual([
    [3, "2026-03-01", null],
    [2, "2026-01-01", "2026-03-01"],
  ]);
  voidRow(corrected, null);
  expect(periods()).toEqual([
    [1, "2026-01-01", "2026-03-01"],
    [3, "2026-03-01", null],
  ]);
  voidRow(first, null);
  expect(periods()).toEqual([[3, "2026-01-01", null]]);
  voidRow(later, null);
  expect(periods()).toEqual([]);
});

test("what had ended by itself stays ended when the row after it is voided", () => {
  const { pay, periods, end, void: voidRow } = wages();
  pay(1, "2026-01-01");
  end("a", "2026-03-01");
  voidRow(pay(2, "2026-03-01"), null);
  expect(periods()).toEqual([[1, "2026-01-01", "2026-03-01"]]);
  expect(() => end("a", "2026-04-01")).toThrow("EFFECTIVE_DATE_CONFLICT");
});
