import type { Advance } from "../../src/contracts/advances";
import type { ExchangeRate } from "../../src/contracts/exchange-rates";
import type { Letterhead } from "../../src/contracts/letterheads";
import type { MissionAllowancePolicy } from "../../src/contracts/mission-allowance-policies";
import type { PayFormula } from "../../src/contracts/pay-formulas";
import type { PaymentFileTemplate } from "../../src/contracts/payment-files";
import type { PayrollEntry } from "../../src/contracts/payroll-entries";
import type { RetroItem } from "../../src/contracts/retro-items";
import type { Clock } from "../core/clock";
import { type Dated, datedRows, isInForce } from "../core/dated-rows";
import type { MakeTable, Stored } from "../core/table";
import { toCents, toMoney } from "./cents";
import type { EngineInput, PayItem } from "./engine";

type Dates<Row> = Omit<Row, keyof Dated | "inUse"> & Dated;

export type EntryRow = PayrollEntry & { employeeId: string };
/** What is still owed follows from the ledger. */
export type AdvanceRow = Stored & Omit<Required<Advance>, "balance">;
export type RetroRow = RetroItem & {
  employeeId: string;
  /** What the next pay adds or takes. */
  difference: { SYP: string; USD: string };
  /** The month whose run pays it; while it waits, the first one that can. */
  payMonth: string;
  /** What the month followed from when it was worked out again: the next difference begins there. */
  input: EngineInput;
};
export type TemplateRow = PaymentFileTemplate & { debitAccount: string | null };

/** What payroll keeps besides its runs, and what of it goes into a person's month. */
export function makePayrollRecords(table: MakeTable, clock: Clock) {
  const payrollEntries = table<EntryRow>("payroll-entries", "NOT_FOUND");
  const advances = table<AdvanceRow>("advances", "NOT_FOUND");
  const retroItems = table<RetroRow>("retro-items", "NOT_FOUND");
  const exchangeRates = datedRows(table<Dates<ExchangeRate>>("exchange-rates", "NOT_FOUND"), clock, () => "USD");
  const missionPolicies = datedRows(
    table<Dates<MissionAllowancePolicy>>("mission-policies", "NOT_FOUND"),
    clock,
    ({ category }) => category,
  );
  const payFormulas = datedRows(
    table<Dates<PayFormula>>("pay-formulas", "NOT_FOUND"),
    clock,
    ({ employeeId, payComponentId, currency }) => `${employeeId} ${payComponentId} ${currency}`,
  );

  const balanceOf = ({ amount, ledger }: AdvanceRow) =>
    toMoney(
      ledger.reduce(
        (left, line) => left - toCents(line.amount.amount) * (line.kind === "reversal" ? -1 : 1),
        toCents(amount.amount),
      ),
      amount.currency,
    );

  /** What a month takes of an advance: what was taken once its run is locked, before that what is due. */
  function installmentOf(advance: AdvanceRow, month: string) {
    const taken = advance.ledger.find(({ kind, onDate }) => kind === "installment" && onDate.startsWith(month));
    if (taken) return taken.amount;
    if (advance.status !== "active" || month < advance.firstMonth) return null;
    const changed = advance.adjustments.filter((one) => one.month === month).at(-1);
    const due = toCents((changed?.installmentDue ?? advance.installmentAmount).amount);
    return toMoney(Math.min(due, toCents(balanceOf(advance).amount)), advance.amount.currency);
  }

  /** The records by person: a run reads them for everybody. */
  const by = <Row extends { employeeId: string }>(rows: Row[], employeeId: string) =>
    rows.filter((row) => row.employeeId === employeeId);

  function itemsOf(employeeId: string, month: string): PayItem[] {
    const entries = by(payrollEntries.all(), employeeId).flatMap((entry): PayItem[] => {
      const { id, kind, amount, days, taxable, taxTreatment } = entry;
      if (entry.month !== month || entry.status !== "active") return [];
      const value = amount ?? { days: days ?? "0" };
      return [{ code: kind, value, taxable, taxTreatment, source: { entityType: "payrollEntry", entityId: id } }];
    });
    const installments = by(advances.all(), employeeId).flatMap((advance): PayItem[] => {
      const value = installmentOf(advance, month);
      if (!value || !toCents(value.amount)) return [];
      return [{ code: "advance_installment", value, source: { entityType: "advance", entityId: advance.id } }];
    });
    const differences = by(retroItems.all(), employeeId).flatMap((one): PayItem[] => {
      const isDue = one.status === "pending" ? one.payMonth <= month : one.payMonth === month;
      if (!isDue || one.status === "cancelled") return [];
      return (["SYP", "USD"] as const).flatMap((currency) => {
        const value = { amount: one.difference[currency], currency };
        const source = { entityType: "retroItem", entityId: one.id };
        return toCents(value.amount) ? [{ code: "retro", value, month: one.originalMonth, source }] : [];
      });
    });
    return [...entries, ...installments, ...differences];
  }

  return {
    payrollEntries,
    advances,
    retroItems,
    exchangeRates,
    missionPolicies,
    payFormulas,
    letterheads: table<Letterhead>("letterheads", "NOT_FOUND"),
    paymentTemplates: table<TemplateRow>("payment-templates", "NOT_FOUND"),
    payrollRecords: {
      itemsOf,
      balanceOf,
      installmentOf,
      formulasOf: (employeeId: string, day: string) =>
        payFormulas.where((row) => row.employeeId === employeeId && isInForce(row, day)),
      rateOn: (day: string) => exchangeRates.inForce("USD", day),
    },
  };
}
