import type { Employee } from "../../src/contracts/employees";
import type { Money } from "../../src/contracts/values";
import type { Ground } from "../company";
import { addDays, firstOfNextMonth } from "../core/clock";
import { arrive, type Place, type Wages } from "./arrivals";
import { assign } from "./assignments";
import { archiveEmployee } from "./employees";
import { setInsurance, setPay, setTaxStatus } from "./pay";
import { type TitleKey, titles } from "./structure";

/** How many days ago the company began to keep its files here. Who worked there then was taken over as they were. */
const takenOver = 430;

type Move = { daysAgo: number; reasonCode: string; title?: TitleKey; unit?: string; managerPlace?: number };
/** When people came to their present place, and what was different before. */
const moves: Record<number, Move> = {
  15: { daysAgo: 262, reasonCode: "promotion", title: "accountant" },
  23: { daysAgo: 301, reasonCode: "transfer", title: "agent", unit: "Customer Service", managerPlace: 49 },
  39: { daysAgo: 118, reasonCode: "promotion", title: "salesRep" },
  42: { daysAgo: 34, reasonCode: "transfer", unit: "Damascus Sales", managerPlace: 22 },
  46: { daysAgo: 13, reasonCode: "manager_change", managerPlace: 21 },
  49: { daysAgo: 48, reasonCode: "promotion", title: "agent" },
  59: { daysAgo: 95, reasonCode: "promotion", title: "worker" },
  78: { daysAgo: 204, reasonCode: "promotion", title: "worker" },
  107: { daysAgo: 71, reasonCode: "employee_request", unit: "Damascus Sales", managerPlace: 22 },
  108: { daysAgo: 26, reasonCode: "promotion", title: "loader" },
};

type Raise = { daysAgo: number; reasonCode: string; percent: number };
/** The raises that led to what people earn now. */
const raises = new Map<number, Raise>();
const raise = (places: number[], daysAgo: number, reasonCode: string, percent: number) => {
  for (const place of places) raises.set(place, { daysAgo: moves[place]?.daysAgo ?? daysAgo, reasonCode, percent });
};
raise([15, 39, 49, 59, 78, 108], 0, "promotion", 30);
raise([3, 4, 5, 6, 8, 9, 10, 11, 12, 13], 83, "annual_raise", 10);
raise([22, 26, 27, 29, 30], 82, "annual_raise", 8);
raise([60, 62, 63, 64, 66, 67, 68, 69, 74, 75, 76], 56, "cost_of_living", 15);
raise([16, 17], 41, "market_adjustment", 12);
raise([95], 19, "performance", 5);

const leavers: Record<number, string> = {
  14: "استقالة",
  32: "استقالة",
  65: "ما تجدّد العقد",
  101: "سافر",
  126: "استقالة",
};

const pounds = (amount: string): Money => ({ amount: `${amount}.0000`, currency: "SYP" });
function earlier({ amount, currency }: Money, percent: number): Money {
  const step = currency === "USD" ? 50 : 500;
  return { amount: `${Math.round(Number(amount) / (1 + percent / 100) / step) * step}.0000`, currency };
}

const customFieldsOf = (place: number, today: string): Employee["customFields"] => ({
  companyBus: place % 4 === 1,
  ...(place % 5 ? { uniformSize: ["S", "M", "L", "XL"][place % 4] ?? "L" } : {}),
  ...(place < 55
    ? { languages: place % 2 ? ["en"] : ["en", "fr"] }
    : { locker: String(100 + place), medicalCheck: addDays(today, -200 - (place % 90)) }),
  ...(place === 22 && { carPlate: "214587 دمشق", successor: "سامر ديب" }),
});

/** People come, move on, earn more and leave: plans it for the company's past. */
export function planCareers(company: Ground) {
  const { clock, diary, employees, departments, jobTitles, payComponents } = company;
  const { plan } = diary;
  const today = clock.today();
  const people = employees.all();
  const hr = company.somebody("hr");
  const leads = new Set(people.map(({ managerEmployeeId }) => managerEmployeeId));
  const basic = payComponents.find(({ code }) => code === "basic")?.id ?? "";

  function planMove(id: string, { daysAgo, reasonCode, title, unit, managerPlace }: Move, place: Place): Place {
    plan(daysAgo, (effectiveFrom) => assign(company, hr, id, { ...place, effectiveFrom, reasonCode }));
    const department = departments.find(({ nameEn }) => nameEn === unit);
    return {
      branchId: department?.branchId ?? place.branchId,
      departmentId: department?.id ?? place.departmentId,
      jobTitleId: jobTitles.find(({ nameEn }) => title && nameEn === titles[title].nameEn)?.id ?? place.jobTitleId,
      managerEmployeeId: people[(managerPlace ?? 0) - 1]?.id ?? place.managerEmployeeId,
    };
  }

  const pay = (id: string, salaries: Money[], effectiveFrom: string, reasonCode: string) => {
    for (const money of salaries)
      setPay(company, hr, id, { ...money, payComponentId: basic, effectiveFrom, reasonCode });
  };
  function planRaise(id: string, { daysAgo, reasonCode, percent }: Raise, salaries: Money[]) {
    plan(daysAgo, (day) => pay(id, salaries, reasonCode === "promotion" ? day : firstOfNextMonth(day), reasonCode));
    return salaries.map((salary) => earlier(salary, percent));
  }

  function planStart({ id, hireDate, maritalStatus, gender }: Employee, daysSince: number, salaries: Money[]) {
    const effectiveFrom = hireDate;
    const spouseAllowance = maritalStatus === "married" && gender === "male";
    plan(Math.max(daysSince - 1, 3), () => pay(id, salaries, effectiveFrom, "new_hire"));
    plan(Math.max(daysSince - 2, 2), () =>
      setTaxStatus(company, hr, id, {
        spouseAllowance,
        childrenCount: 0,
        taxBearer: "employee",
        effectiveFrom,
        reasonCode: "contract_change",
      }),
    );
    if (daysSince > 30)
      plan(daysSince - 20, (registeredOn) =>
        setInsurance(company, hr, id, {
          insured: true,
          basis: "full",
          registeredOn,
          effectiveFrom,
          reasonCode: "registration",
        }),
      );
  }

  for (const [index, now] of people.entries()) {
    const place = index + 1;
    const { id, endDate, email } = now;
    const employee: Employee = {
      ...now,
      hireDate: place === 117 ? addDays(now.hireDate, 10) : now.hireDate, // corrected later
      endDate: null,
      status: "active",
      archivedAt: null,
      employmentState: now.employmentState === "leaving" ? "leaving" : "active",
      customFields: customFieldsOf(place, today),
    };
    const move = moves[place];
    const raise = raises.get(place);
    const present = {
      branchId: now.branchId ?? "",
      departmentId: now.departmentId ?? "",
      jobTitleId: now.jobTitleId ?? "",
      managerEmployeeId: now.managerEmployeeId,
    };
    const first = move ? planMove(id, move, present) : present;
    const salaries = raise ? planRaise(id, raise, now.basicSalary ?? []) : (now.basicSalary ?? []);
    const daysSince = daysBetween(employee.hireDate, today);
    const isTakenOver = daysSince > takenOver;
    const wages: Wages = salaries.map((salary) => ["basic", salary]);
    wages.push(email ? ["phone", pounds("1000")] : ["transport", pounds("1800")]);
    if (leads.has(id)) wages.push(["responsibility", pounds("8000")]);
    plan(isTakenOver ? takenOver : Math.max(daysSince, 2) + 4, () =>
      arrive(company, hr, { employee, place: first, wages: isTakenOver ? wages : null }),
    );
    if (!isTakenOver) planStart(employee, daysSince, salaries);
    if (endDate)
      plan(daysBetween(endDate, today), () =>
        archiveEmployee(company, hr, id, employees.get(id).version, {
          endDate,
          reasonCode: "other",
          reason: leavers[place],
        }),
      );
  }
}
const daysBetween = (from: string, to: string) => Math.round((Date.parse(to) - Date.parse(from)) / 86_400_000);
