import type { Company } from "../company";
import { addDays } from "../core/clock";
import { peopleOfThePast } from "../requests/past";

/** Vacancies that managers asked for. */
export function planVacancyRequests(company: Company) {
  const { clock, options } = company;
  if (options.company === "empty") return;
  const { approve, planFilings } = peopleOfThePast(company);
  const vacancy = (ar: string, en: string, department: { ar: string; en: string }, headcount: number) => ({
    vacancy: { jobTitle: { ar, en }, department, headcount, targetStartOn: addDays(clock.today(), 60) },
    department: { occupied: 9, openVacancies: headcount },
  });
  const sales = { ar: "مبيعات دمشق", en: "Damascus Sales" };
  planFilings([
    {
      type: "vacancy",
      variant: "new",
      about: 22,
      daysAgo: 1,
      data: vacancy("مندوب مبيعات", "Sales Representative", sales, 2),
      ending: (one) => approve(one, "finance"),
    },
    {
      type: "vacancy",
      variant: "replacement",
      about: 49,
      daysAgo: 9,
      data: {
        ...vacancy("موظف خدمة زبائن", "Customer Service Agent", { ar: "خدمة الزبائن", en: "Customer Service" }, 1),
        replaced: { name: { ar: "منال شماع", en: "Manal Shammaa" } },
      },
      ending: (one) => approve(one, "executive"),
    },
  ]);
}
