/*
 * Plans past shift swap requests for the demo company, all for days in the coming week, and
 * carries some of them on to an end. Each filing names the two employees by their place in the
 * table and may bring a function that moves the request on once it is filed.
 */
import type { Company } from "../company";
import { addDays } from "../core/clock";
import type { RequestRow } from "../requests/engine";
import { peopleOfThePast } from "../requests/past";

/** What people of manager@'s team have asked each other for next week: somebody has the evening duty, somebody has not. */
export function planShiftSwaps(company: Company) {
  const { clock, employees, options, requests } = company;
  if (options.company === "empty") return;
  const { employee, next, planFilings } = peopleOfThePast(company);
  // On a Wednesday this adds 4 days and on a Sunday 7, so the day is always ahead, as a swap
  // requires.
  const nextSunday = addDays(clock.today(), 7 - new Date(clock.today()).getUTCDay());
  const ask = (about: number, colleague: number, weekday: number, ending?: (request: RequestRow) => unknown) => {
    const day = addDays(nextSunday, weekday);
    const data = { requesterDate: day, colleagueDate: day, colleagueEmployeeId: employees.idAt(colleague) };
    return { type: "shift_swap", about, daysAgo: 1, data, ending } as const;
  };
  // The endings differ on purpose: refused at the second step, refused at the first, withdrawn,
  // taken through two steps, taken through one. The last two bring no ending.
  planFilings([
    ask(29, 28, 1, (request) => next(next(request), "reject", { reason: "منحتاجك الصبح بالجرد" })),
    ask(30, 24, 3, (request) => next(request, "reject")),
    ask(31, 28, 2, (request) => requests.withdraw(request, employee(31))),
    ask(27, 28, 4, (request) => next(next(request))),
    ask(26, 24, 1, (request) => next(request)),
    ask(23, 28, 3),
    ask(24, 23, 2),
  ]);
}
