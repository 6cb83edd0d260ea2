import type { Dependant } from "../../src/contracts/dependants";
import type { Employee } from "../../src/contracts/employees";
import type { Money } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { addDays } from "../core/clock";
import { bringUpToDate } from "./records";

export type Place = { branchId: string; departmentId: string; jobTitleId: string; managerEmployeeId: string | null };
/** Amounts by the code of their component. */
export type Wages = [code: string, amount: Money][];
type Arrival = {
  /** As the record was then. */
  employee: Employee;
  place: Place;
  /** null for somebody new, whose pay follows in its own time. */
  wages: Wages | null;
};

/** Takes somebody into the company's files, with what was known of them then. */
export function arrive(company: Ground, by: Asker, { employee, place, wages }: Arrival) {
  const { clock, employees, assignments, payValues, payComponents, insurances, taxStatuses, dependants } = company;
  const { id, hireDate, maritalStatus, gender, nationality } = employee;
  const begins = { employeeId: id, validFrom: hireDate };
  company.audit("employees.employee.created", {
    by,
    effectiveOn: hireDate,
    change: () => {
      employees.set(id, { ...employee, createdAt: clock.now() });
      assignments.follow({ locationId: null, costCenterId: null, ...company.desks.get(id), ...place, ...begins });
      if (!wages) return bringUpToDate(company, id);

      const family = familyOf(employee);
      for (const member of family) dependants.add({ employeeId: id, nameEn: null, ...member });
      for (const [code, amount] of wages) {
        const payComponentId = payComponents.find((component) => component.code === code)?.id ?? "";
        payValues.follow({ ...begins, payComponentId, amount });
      }
      const childrenCount = family.filter(({ relation }) => relation === "child").length;
      const spouseAllowance = maritalStatus === "married" && gender === "male";
      taxStatuses.follow({ ...begins, spouseAllowance, childrenCount, taxBearer: "employee" });
      if (nationality === "SY")
        insurances.follow({
          ...begins,
          insured: true,
          basis: "partial",
          insuredWage: { amount: "10000.0000", currency: "SYP" },
          registeredOn: addDays(hireDate, 20),
        });
      return bringUpToDate(company, id);
    },
  });
}

const children = ["ليان", "كرم", "جود", "تيم"];

/** Who depends on somebody, as far as their record tells. */
function familyOf(employee: Employee): Pick<Dependant, "relation" | "nameAr" | "birthDate" | "isWorking">[] {
  const { employeeCode, maritalStatus, emergencyContactName, gender, familyNameAr, hireDate } = employee;
  if (maritalStatus !== "married" || !emergencyContactName) return [];
  const number = Number(employeeCode);
  const family = gender === "male" ? familyNameAr : emergencyContactName.split(" ").slice(1).join(" ");
  return [
    { relation: "spouse", nameAr: emergencyContactName, birthDate: null, isWorking: number % 3 === 0 },
    ...children.slice(0, number % 4).map((name, index) => ({
      relation: "child" as const,
      nameAr: `${name} ${family}`,
      birthDate: addDays(hireDate, (index - 1) * 800),
      isWorking: null,
    })),
  ];
}
