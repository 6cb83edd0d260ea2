/*
 * Files two overtime requests and two corrections for a company that is to have a past; an empty
 * one gets none.
 */
import type { Company } from "../company";
import { addDays } from "../core/clock";
import { peopleOfThePast } from "../requests/past";

/** Corrections and overtime that people asked for. */
export function planDayRequests(company: Company) {
  const { clock, options } = company;
  if (options.company === "empty") return;
  const { planFilings } = peopleOfThePast(company);
  // A single day, counted from today and not from the day of filing: on(-2) filed one day ago is
  // about the day before the filing.
  const on = (offset: number) => ({ fromDate: addDays(clock.today(), offset), toDate: addDays(clock.today(), offset) });
  planFilings([
    { type: "overtime", about: 31, daysAgo: 1, data: { ...on(-2), quantity: "3" } },
    { type: "overtime", about: 26, daysAgo: 2, data: { ...on(-3), quantity: "2.5" } },
    { type: "attendance_correction", about: 24, daysAgo: 1, data: on(-2) },
    { type: "attendance_correction", about: 29, daysAgo: 3, data: on(-4) },
  ]);
}
