import { payrollReadinessChecks } from "../../src/contracts/payroll-checks";
import type { PayrollReadiness } from "../../src/contracts/payroll-runs";
import type { Company } from "../company";
import { isInDollars } from "./engine";
import { lastDayOf } from "./month-inputs";
import { isFinal } from "./runs";

type Code = keyof typeof payrollReadinessChecks;

/** What is missing for a month, or worth a look, before it is calculated. */
export function readinessOf(company: Company, legalEntityId: string, month: string): PayrollReadiness {
  const { months, pay, payrollRuns, payrollRecords, insurances, leaveRequests, retroItems, missionPolicies } = company;
  const lastDay = lastDayOf(month);
  const isOpen = !months.isClosed(legalEntityId, month);
  const rate = payrollRecords.rateOn(lastDay)?.rate ?? null;
  const people = pay.inputs.peopleOf(legalEntityId, month);
  const read = pay.inputs.reader({ month, payDate: lastDay, rate });
  const paid = people.map((employee) => ({ employee, input: read(employee) }));
  const ids = new Set(people.map(({ id }) => id));
  const count = (test: (one: (typeof paid)[number]) => unknown) => paid.filter(test).length;

  const found: Partial<Record<Code, [count: number, link?: string]>> = {
    attendance_month_open: [isOpen ? 1 : 0, "/attendance/month"],
    attendance_blockers: [isOpen ? withBlockers(months.readinessOf(legalEntityId, month)) : 0, "/attendance/month"],
    pending_leave_requests: [
      leaveRequests.where(
        ({ employeeId, status, startDate, endDate }) =>
          ids.has(employeeId) && status === "pending" && startDate <= lastDay && endDate >= `${month}-01`,
      ).length,
      "/leave/approvals",
    ],
    exchange_rate_missing: [rate ? 0 : count(({ input }) => isInDollars(input)), "/payroll/rates"],
    pay_profile_missing: [count(({ input }) => !input.components.some(({ code }) => code === "basic")), "/employees"],
    payment_plan_missing: [count(({ input }) => !input.plan.id && !input.plan.fallbackFrom), "/payment-transitions"],
    payment_account_pending: [count(({ input }) => input.plan.fallbackFrom), "/payment-transitions"],
    insurance_undecided: [count(({ employee }) => !insurances.inForce(employee.id, lastDay) && !employee.endDate)],
    previous_run_not_locked: [
      payrollRuns.where(
        (run) =>
          run.legalEntityId === legalEntityId && run.month < month && !isFinal(run) && run.status !== "cancelled",
      ).length,
    ],
    pending_retro_candidates: [company.retro.candidatesOf(legalEntityId).length, "/payroll/retro"],
    pending_retro_items: [
      retroItems.where(({ status, employeeId }) => status === "pending" && ids.has(employeeId)).length,
      "/payroll/retro",
    ],
    leavers_this_month: [count(({ employee }) => employee.endDate?.startsWith(month)), "/offboarding"],
    mission_policy_missing: [missionPolicies.where(({ voidedAt }) => !voidedAt).length ? 0 : 1, "/payroll/rates"],
  };
  const run = payrollRuns.find(
    (one) => one.legalEntityId === legalEntityId && one.month === month && one.status !== "cancelled",
  );
  if (run) found.run_exists = [1];
  const items = (Object.keys(payrollReadinessChecks) as Code[]).flatMap((code) => {
    const [many = 0, link = null] = found[code] ?? [];
    return many ? [{ code, severity: payrollReadinessChecks[code], count: many, link }] : [];
  });
  return {
    legalEntityId,
    month,
    ready: items.every(({ severity }) => severity !== "blocking"),
    items,
    run: run ? { id: run.id, status: run.status } : null,
  };
}

const withBlockers = ({ employees }: { employees: { blockers: unknown[] }[] }) =>
  employees.filter(({ blockers }) => blockers.length).length;
