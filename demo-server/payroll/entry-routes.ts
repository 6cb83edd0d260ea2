/*
 * Serves the routes that list, add, void and split the entries of a person's month. Entries are
 * not deleted here: a void marks the row, and a split voids the old one and adds new ones in its
 * place. Each change is handed to audit as a function, together with who asked and what it
 * concerns. refuseLocked guards every month that is written to, and expectActive adds the checks
 * that an existing entry needs before it changes.
 */
import { ReasonInput } from "../../src/contracts/body";
import { addableEntryCodes, PayrollEntry, PayrollEntryReplaceResult } from "../../src/contracts/payroll-entries";
import {
  CreatePayrollEntry,
  PayrollEntryListQuery,
  SplitPayrollEntry,
} from "../../src/contracts/payroll-entries-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import { money } from "../core/money";
import { takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import { toCents } from "./cents";
import type { EntryRow } from "./records";

/** What is added to or taken off somebody's pay of one month. */
export function entryRoutes(route: Route, company: Company) {
  const { audit, clock, employees, payrollEntries, pay } = company;

  // A month that already has a final run for this person takes no more changes, since its pay is
  // settled.
  const refuseLocked = (employeeId: string, month: string) => {
    if (pay.finalRunOf(employeeId, month)) throw new Refusal("PAYROLL_MONTH_LOCKED");
  };
  // The version comes from the caller's ifMatch, so a change is tied to the state of the entry
  // that they saw. An entry that is already voided is a conflict and cannot be voided or split
  // again.
  function expectActive(id: string, version: number) {
    const entry = payrollEntries.expect(id, version);
    if (entry.status !== "active") throw new Refusal("CONFLICT");
    refuseLocked(entry.employeeId, entry.month);
    return entry;
  }
  // Only the fields that a void changes. Amount, month and the rest stay as they were, so the row
  // still shows what was taken back.
  const voided = (by: string, { reasonCode }: ReasonInput): Partial<EntryRow> => ({
    status: "voided",
    voidedAt: clock.now(),
    voidedBy: by,
    voidReasonCode: reasonCode ?? null,
  });

  route("GET /payroll-entries", {
    needs: "payrollRun.read",
    query: PayrollEntryListQuery,
    answer: pageOf(PayrollEntry),
    handle: ({ asker, query: { employeeId, month, status, ...page } }) => {
      // The permission to read runs is not enough: somebody who sees only part of the payroll is
      // refused outright rather than given a shortened list.
      if (asker.payrollVisibility("payrollRun.read") !== "full") throw new Refusal("PAYROLL_VISIBILITY_INSUFFICIENT");
      const rows = employeeId ? payrollEntries.of(employeeId) : payrollEntries.all();
      // Filtered before paging, so that a page is filled with matching entries. A month or status
      // that is left out lets every entry through.
      return takePage(
        rows.filter((entry) => (!month || entry.month === month) && (!status || entry.status === status)),
        page,
      );
    },
  });

  route("POST /payroll-entries", {
    needs: "payrollRun.prepare",
    body: CreatePayrollEntry,
    answer: PayrollEntry,
    handle: ({ asker, body }) => {
      const { employeeId, month, kind, code, amount, taxable = true, taxTreatment = "one_time" } = body;
      const { employeeCode } = employees.get(employeeId);
      const codes: readonly string[] = addableEntryCodes[kind];
      // Which codes may be added depends on the kind, so a code that fits one kind is refused
      // under another.
      if (!codes.includes(code)) throw new Refusal("PAYROLL_ENTRY_KIND_NOT_ALLOWED");
      refuseLocked(employeeId, month);
      // Only a one-time earning carries tax settings. For the other kinds taxable is stored as
      // false and the treatment as null, whatever the body says.
      const isEarning = kind === "one_time_earning";
      const entry = {
        employeeId,
        employeeCode,
        month,
        kind,
        code,
        amount: money(amount.amount, amount.currency),
        days: null,
        taxable: isEarning && taxable,
        taxTreatment: isEarning ? taxTreatment : null,
        sourceType: "manual",
        sourceId: null,
        reasonCode: body.reasonCode ?? null,
        note: body.reason ?? null,
        status: "active",
        voidedAt: null,
        voidedBy: null,
        voidReasonCode: null,
        createdBy: asker.user.id,
      } as const;
      const change = () => payrollEntries.add(entry);
      return audit("payroll.payrollEntry.added", { by: asker, body, about: employeeId, change });
    },
  });

  route("POST /payroll-entries/:id/void", {
    needs: "payrollRun.prepare",
    body: ReasonInput,
    answer: PayrollEntry,
    handle: ({ asker, params, body, ifMatch }) => {
      const before = expectActive(params.id, ifMatch);
      const change = () => payrollEntries.set(before.id, voided(asker.user.id, body));
      return audit("payroll.payrollEntry.voided", { by: asker, body, before, change });
    },
  });

  route("POST /payroll-entries/:id/split", {
    needs: "payrollRun.prepare",
    body: SplitPayrollEntry,
    answer: PayrollEntryReplaceResult,
    handle: ({ asker, params, body, ifMatch }) => {
      const before = expectActive(params.id, ifMatch);
      // Takes off what belongs to the old row alone, so that the copies do not carry its id,
      // version or times. The rest goes over to each of them, the active status included.
      const { id, version, createdAt, updatedAt, ...entry } = before;
      const { amount } = entry;
      if (entry.kind !== "deduction" || !amount) throw new Refusal("PAYROLL_ENTRY_KIND_NOT_ALLOWED");
      const sum = body.months.reduce((all, part) => all + toCents(part.amount), 0);
      // Compared in cents, so there is no drift from decimals: 900.00 split into three times
      // 300.00 gives 90000 on both sides, while a last part of 299.99 gives 89999 and is refused.
      if (sum !== toCents(amount.amount)) throw new Refusal("PAYROLL_ENTRY_SPLIT_MISMATCH");
      // expectActive has checked only the entry's own month. Every month that would get a part is
      // checked too, before anything is written, so a refusal leaves the entry whole.
      for (const { month } of body.months) refuseLocked(entry.employeeId, month);
      let added: EntryRow[] = [];
      const change = () => {
        added = body.months.map((part) =>
          payrollEntries.add({
            ...entry,
            month: part.month,
            amount: money(part.amount, amount.currency),
            createdBy: asker.user.id,
          }),
        );
        // The result of the change is the voided original. The new entries leave through added,
        // which the function fills on the way.
        return payrollEntries.set(id, voided(asker.user.id, body));
      };
      // The order of the two properties matters: audit has to run the change first, because added
      // is still the empty list until then.
      return { voided: audit("payroll.payrollEntry.split", { by: asker, body, before, change }), added };
    },
  });
}
