/*
 * Gathers what the pay calculation needs to know of one person for one month, and decides which
 * legal entity pays whom. A caller picks the people with peopleOf, makes one reader for the month,
 * and calls that reader for each person. Pay values are sorted by person when the reader is made,
 * while insurance, tax, plan, formulas and items are looked up at each call. Dates are ISO strings
 * throughout, so comparing them as text compares them in time.
 */
import type { Employee } from "../../src/contracts/employees";
import type { PayComponentValue } from "../../src/contracts/pay-profile";
import type { WithAttendance } from "../attendance/area";
import { planInForce } from "../employees/payment-plans";
import type { EngineInput, PaidComponent, PayItem } from "./engine";
import { payRules } from "./rules";

/**
 * Day 0 of the following month is the last day of this one. For "2024-02" the call is
 * Date.UTC(2024, 2, 0), which is 29 February.
 */
export const daysIn = (month: string) =>
  new Date(Date.UTC(Number(month.slice(0, 4)), Number(month.slice(5)), 0)).getUTCDate();
export const lastDayOf = (month: string) => `${month}-${daysIn(month)}`;

/**
 * The pay date picks the payment plan; the rate is handed on as it is.
 */
type Terms = { month: string; payDate: string; rate: string | null };
/** What payroll's own records bring into a person's month. */
export type OwnItems = (employeeId: string, month: string) => PayItem[];
type Formulas = (
  employeeId: string,
  day: string,
) => { payComponentId: string; formula: string; currency: "SYP" | "USD" }[];

/** Reads what a month's pay follows from, as it stands now. */
export function makeMonthInputs(company: WithAttendance, ownItems: OwnItems, formulasOf: Formulas) {
  const { employees, assignments, branches, payValues, payComponents, insurances, taxStatuses, payInputs } = company;

  // One shared day is enough: somebody hired on the last day or leaving on the first is still paid
  // in that month.
  const isPaidIn = ({ hireDate, endDate }: Employee, month: string) =>
    hireDate <= lastDayOf(month) && (!endDate || endDate >= `${month}-01`);
  /** A person belongs to the legal entity of the branch that they were in last. */
  function entityOf(employee: Employee, month: string) {
    const last = lastDayOf(month);
    // For somebody who left before the month was over, the last day worked is asked for instead of
    // the month's end. Without any assignment on that day, the employee's own legal entity counts.
    const place = assignments.inForce(
      employee.id,
      employee.endDate && employee.endDate < last ? employee.endDate : last,
    );
    return place ? branches.get(place.branchId).legalEntityId : employee.legalEntityId;
  }

  const isPaidBy = (employee: Employee, legalEntityId: string, month: string) =>
    isPaidIn(employee, month) && entityOf(employee, month) === legalEntityId;
  /** The people whom a legal entity pays for a month. */
  const peopleOf = (legalEntityId: string, month: string) =>
    employees.where((employee) => isPaidBy(employee, legalEntityId, month));

  /** One reader for a whole run: what it needs of long tables is sorted by person once. */
  function reader({ month, payDate, rate }: Terms) {
    const monthDays = daysIn(month);
    const values = new Map<string, PayComponentValue[]>();
    for (const row of payValues.all()) {
      // A value's end date is the first day on which it no longer holds, so one that ends on the
      // 1st has no day in this month.
      if (row.voidedAt || row.validFrom > lastDayOf(month) || (row.validTo && row.validTo <= `${month}-01`)) continue;
      const own = values.get(row.employeeId);
      if (own) own.push(row);
      else values.set(row.employeeId, [row]);
    }

    // Takes the first and last employed day of the month, both included, and cuts each value down
    // to them.
    function componentsOf(employeeId: string, from: number, to: number) {
      const paid = new Map<string, PaidComponent>();
      // The key joins component and currency, so one component paid in pounds and in dollars gives
      // two entries that are never added together.
      const component = (id: string, currency: "SYP" | "USD") => {
        const { code, nameAr, nameEn, kind, taxable, inDayRateBase, prorate } = payComponents.get(id);
        const known = paid.get(id + currency) ?? {
          id,
          code,
          nameAr,
          nameEn,
          currency,
          effect: kind,
          taxable,
          inDayRateBase,
          prorate,
          parts: [],
        };
        paid.set(id + currency, known);
        return known;
      };
      const rows = (values.get(employeeId) ?? []).sort((one, other) => (one.validFrom < other.validFrom ? -1 : 1));
      for (const { payComponentId, amount, validFrom, validTo } of rows) {
        // A value valid from the 11th until the 21st of this month covers days 11 to 20, so its
        // part counts 10 days. Values that began or end outside the month are held to the employed
        // days.
        const start = Math.max(from, validFrom.startsWith(month) ? Number(validFrom.slice(8)) : 1);
        const end = Math.min(to, validTo?.startsWith(month) ? Number(validTo.slice(8)) - 1 : monthDays);
        // A value without an employed day adds no part and does not bring its component in either.
        if (start <= end)
          component(payComponentId, amount.currency).parts.push({ amount: amount.amount, days: end - start + 1 });
      }
      // The formula of the last employed day stands for the whole month, and it can bring in a
      // component that has no value at all.
      for (const { payComponentId, formula, currency } of formulasOf(
        employeeId,
        `${month}-${String(to).padStart(2, "0")}`,
      ))
        component(payComponentId, currency).formula = formula;
      return [...paid.values()];
    }

    // Expects somebody who is paid in this month. With both dates outside it the person counts as
    // employed on every day, even one who left long before.
    return ({ id, hireDate, endDate }: Employee): EngineInput => {
      const from = hireDate.startsWith(month) ? Number(hireDate.slice(8)) : 1;
      const to = endDate?.startsWith(month) ? Number(endDate.slice(8)) : monthDays;
      // Insurance and tax status are read on this one day, so a change during the month holds for
      // all of it.
      const lastDay = `${month}-${String(to).padStart(2, "0")}`;
      const insurance = insurances.inForce(id, lastDay);
      const tax = taxStatuses.inForce(id, lastDay);
      const { planId, lines, skippedPlanIds } = planInForce(company, id, payDate);
      const [skipped] = skippedPlanIds;
      // Both ends count: hired on the 11th of a 30-day month gives 30 - 11 + 1 = 20 employed days.
      // The fallback names the first method other than cash in the first plan that was skipped.
      return {
        month,
        monthDays,
        employedDays: Math.max(to - from + 1, 0),
        rate,
        rules: payRules,
        components: componentsOf(id, from, to),
        insurance: insurance?.insured ? { insuredWage: insurance.insuredWage } : null,
        tax: tax
          ? { spouseAllowance: tax.spouseAllowance, childrenCount: tax.childrenCount, taxBearer: tax.taxBearer }
          : null,
        items: [...payInputs.all({ employeeId: id, month }), ...ownItems(id, month)],
        plan: {
          id: planId,
          lines,
          fallbackFrom: skipped
            ? (company.paymentPlans.get(skipped).lines.find(({ method }) => method !== "cash")?.method ?? null)
            : null,
        },
      };
    };
  }

  return { isPaidBy, peopleOf, reader };
}
export type MonthInputs = ReturnType<typeof makeMonthInputs>;
