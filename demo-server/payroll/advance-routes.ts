import type * as v from "valibot";
import { Advance } from "../../src/contracts/advances";
import {
  AdvanceListQuery,
  CreateAdvance,
  RecordAdvanceRepayment,
  SetAdvanceInstallment,
} from "../../src/contracts/advances-bodies";
import type { AuditedAction } from "../../src/contracts/audited-actions";
import { ReasonInput } from "../../src/contracts/body";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { money } from "../core/money";
import { takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import { toCents } from "./cents";
import type { AdvanceRow } from "./records";

type Line = AdvanceRow["ledger"][number];

/** Money given ahead of pay, and how it comes back. */
export function advanceRoutes(route: Route, company: Company) {
  const { audit, clock, employees, advances, pay, payrollRecords, setting } = company;

  const shown = (advance: AdvanceRow): Advance => ({ ...advance, balance: payrollRecords.balanceOf(advance) });

  function expectActive(asker: Asker, id: string, version: number) {
    const advance = advances.expect(id, version);
    asker.demand("advance.manage", advance.employeeId);
    if (advance.status !== "active") throw new Refusal("ADVANCE_INVALID_TRANSITION");
    return advance;
  }
  const change = (action: AuditedAction, by: Asker, before: AdvanceRow, changes: Partial<AdvanceRow>, body?: object) =>
    shown(audit(action, { by, body, before, change: () => advances.set(before.id, changes) }));
  const line = ({ ledger }: AdvanceRow, kind: Line["kind"], amount: Line["amount"], onDate: string): Line[] => [
    ...ledger,
    { id: crypto.randomUUID(), kind, amount, payrollRunId: null, onDate, reversesId: null, createdAt: clock.now() },
  ];

  /** What the company's own limits say; those that are not set allow everything. */
  function refuseBeyondPolicy({ employeeId, amount, installmentAmount }: v.InferOutput<typeof CreateAdvance>) {
    const policy = setting("advancePolicy");
    const { basicSalary, hireDate } = employees.get(employeeId);
    const basic = basicSalary?.find(({ currency }) => currency === amount.currency)?.amount ?? "0";
    const months = toCents(amount.amount) / toCents(installmentAmount);
    const open = advances.of(employeeId).filter(({ status }) => status === "active").length;
    const served = (Date.parse(clock.today()) - Date.parse(hireDate)) / 86_400_000 / 30.44;
    const isBeyond = (value: number, most: number | null) => most !== null && value > most;
    if (
      isBeyond(Number(amount.amount), policy.maxAmountBasicMultiple && policy.maxAmountBasicMultiple * Number(basic)) ||
      isBeyond(Math.ceil(months), policy.maxInstallments) ||
      isBeyond(open + 1, policy.maxOpenAdvances) ||
      served < (policy.minServiceMonths ?? 0)
    )
      throw new Refusal("ADVANCE_POLICY_EXCEEDED");
  }

  route("GET /advances", {
    needs: "advance.read",
    query: AdvanceListQuery,
    answer: pageOf(Advance),
    handle: ({ asker, query: { employeeId, status, ...page } }) => {
      const rows = advances
        .where(
          (advance) => (!employeeId || advance.employeeId === employeeId) && (!status || advance.status === status),
        )
        .filter((advance) => asker.may("advance.read", advance.employeeId))
        .sort((one, other) => other.disbursedOn.localeCompare(one.disbursedOn));
      const { data, nextCursor } = takePage(rows, page);
      return { data: data.map(shown), nextCursor };
    },
  });

  route("POST /advances", {
    needs: "advance.manage",
    body: CreateAdvance,
    answer: Advance,
    handle: ({ asker, body }) => {
      const { employeeId, amount, installmentAmount, ...rest } = body;
      employees.get(employeeId);
      asker.demand("advance.manage", employeeId);
      if (toCents(installmentAmount) > toCents(amount.amount)) throw wrongField("installmentAmount", "TOO_BIG");
      if (pay.finalRunOf(employeeId, rest.firstMonth)) throw new Refusal("PAYROLL_MONTH_LOCKED");
      refuseBeyondPolicy(body);
      const fields = {
        ...rest,
        employeeId,
        amount: money(amount.amount, amount.currency),
        installmentAmount: money(installmentAmount, amount.currency),
        orderNo: advances.of(employeeId).length + 1,
        purpose: "salary",
        requestId: null,
        status: "active",
        reasonCode: null,
        note: null,
      } as const;
      const add = () => advances.add({ ...fields, ledger: [], adjustments: [] });
      return shown(audit("payroll.advance.created", { by: asker, about: employeeId, change: add }));
    },
  });

  route("POST /advances/:id/installments", {
    needs: "advance.manage",
    body: SetAdvanceInstallment,
    answer: Advance,
    handle: ({ asker, params, body, ifMatch }) => {
      const before = expectActive(asker, params.id, ifMatch);
      const { month, installmentDue, reasonCode, reason } = body;
      if (pay.finalRunOf(before.employeeId, month)) throw new Refusal("PAYROLL_MONTH_LOCKED");
      const adjustment = {
        id: crypto.randomUUID(),
        month,
        installmentDue: money(installmentDue, before.amount.currency),
        reasonCode: reasonCode ?? null,
        note: reason ?? null,
        voidsId: before.adjustments.filter((one) => one.month === month).at(-1)?.id ?? null,
        createdAt: clock.now(),
      };
      const adjustments = [...before.adjustments, adjustment];
      return change("payroll.advance.installmentChanged", asker, before, { adjustments }, body);
    },
  });

  route("POST /advances/:id/repayments", {
    needs: "advance.manage",
    body: RecordAdvanceRepayment,
    answer: Advance,
    handle: ({ asker, params, body: { amount, onDate }, ifMatch }) => {
      const before = expectActive(asker, params.id, ifMatch);
      const left = toCents(payrollRecords.balanceOf(before).amount) - toCents(amount);
      if (left < 0) throw new Refusal("ADVANCE_BALANCE_EXCEEDED");
      const ledger = line(before, "repayment", money(amount, before.amount.currency), onDate);
      return change("payroll.advance.repaid", asker, before, { ledger, status: left ? "active" : "settled" });
    },
  });

  route("POST /advances/:id/write-off", {
    needs: "advance.manage",
    body: ReasonInput,
    answer: Advance,
    handle: ({ asker, params, body, ifMatch }) => {
      const before = expectActive(asker, params.id, ifMatch);
      const ledger = line(before, "write_off", payrollRecords.balanceOf(before), clock.today());
      return change("payroll.advance.writtenOff", asker, before, { ledger, ...endedAs("written_off", body) }, body);
    },
  });

  route("POST /advances/:id/cancel", {
    needs: "advance.manage",
    body: ReasonInput,
    answer: Advance,
    handle: ({ asker, params, body, ifMatch }) => {
      const before = expectActive(asker, params.id, ifMatch);
      if (before.ledger.length) throw new Refusal("ADVANCE_INVALID_TRANSITION");
      return change("payroll.advance.cancelled", asker, before, endedAs("cancelled", body), body);
    },
  });
}

const endedAs = (status: "written_off" | "cancelled", { reasonCode, reason }: ReasonInput): Partial<AdvanceRow> => ({
  status,
  reasonCode: reasonCode ?? null,
  note: reason ?? null,
});
