/*
 * Gives a demo company some payroll history: salary advances and raises that reach back into a
 * final month. planAdvances hands its filings straight to the planner that it gets from
 * peopleOfThePast, while planLateRaises leaves its work to the diary. Both look at options.company
 * first and may do nothing. The raises need a final run to exist when their diary entry runs, else
 * the entry ends without a change.
 */
import type { Company } from "../company";
import { addDays } from "../core/clock";
import { setPay } from "../employees/pay";
import { peopleOfThePast } from "../requests/past";
import { isFinal } from "./runs";

/** Advances that people asked for. */
export function planAdvances(company: Company) {
  const { clock, options } = company;
  if (options.company === "empty") return;
  const { approve, next, planFilings } = peopleOfThePast(company);
  const disbursement = { fields: { disbursementMethod: "cash", disbursedOn: addDays(clock.today(), -20) } };
  // Thirty-two days is longer than any month, so the first installment falls in a later month than
  // today's. It can skip one: from 31 January it lands in early March.
  const advance = (amount: string, installmentAmount: string, note?: string) => ({
    amount,
    installmentAmount,
    currency: "SYP",
    firstMonth: addDays(clock.today(), 32).slice(0, 7),
    purpose: "salary",
    note,
  });
  planFilings([
    {
      type: "advance",
      about: 23,
      daysAgo: 64,
      data: advance("600000", "200000"),
      ending: (one) => approve(one, undefined, disbursement),
    },
    { type: "advance", about: 28, daysAgo: 5, data: advance("450000", "150000", "إصلاح السيارة") },
    {
      type: "advance",
      about: 44,
      daysAgo: 4,
      data: advance("800000", "200000", "قسط الجامعة"),
      ending: (one) => next(one),
    },
  ]);
}

/** Raises that were agreed late: the month that they reach back to is locked. The difference of one is worked out. */
export function planLateRaises(company: Company) {
  const { diary, employees, legalEntities, options, payComponents, payrollRuns, pay, retro, somebody } = company;
  if (options.company !== "standard") return;
  diary.plan(1, () => {
    const hr = somebody("hr");
    const legalEntityId = legalEntities.idAt(1);
    // The last final run in the order of the list counts; months are not compared. The empty
    // object lets the destructuring work when there is no such run.
    const { month } = payrollRuns.where((run) => run.legalEntityId === legalEntityId && isFinal(run)).at(-1) ?? {};
    const component = payComponents.find(({ code }) => code === "sales_commission");
    if (!month || !component) return;
    const effectiveFrom = `${month}-01`;
    const people = employees.where(
      (one) =>
        one.legalEntityId === legalEntityId && one.hireDate < effectiveFrom && !one.endDate && one.basicSalary?.length,
    );
    // At most two people, and nobody when 40 or fewer match.
    for (const [index, { id }] of people.slice(40, 42).entries()) {
      if (!pay.finalRunOf(id, month)) continue;
      pay.settle(id);
      const raise = { payComponentId: component.id, currency: "SYP", amount: "1500", effectiveFrom } as const;
      setPay(company, hr, id, { ...raise, reasonCode: "annual_raise" });
      // The first person gets the raise without a calculation, so both states can be seen.
      // calculate refuses a month with no final run, which the check at the top of the loop
      // prevents.
      if (index === 1) retro.calculate(hr, id, month);
    }
  });
}
