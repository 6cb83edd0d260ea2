import type { Company } from "../company";
import { addDays } from "../core/clock";
import { peopleOfThePast } from "../requests/past";

/** Advances that people asked for. */
export function planAdvances(company: Company) {
  const { clock, options } = company;
  if (options.company === "empty") return;
  const { approve, next, planFilings } = peopleOfThePast(company);
  const disbursement = { fields: { disbursementMethod: "cash", disbursedOn: addDays(clock.today(), -20) } };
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
