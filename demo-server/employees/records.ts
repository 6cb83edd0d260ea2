import type { Employee } from "../../src/contracts/employees";
import type { Permission } from "../../src/contracts/permissions";
import { currencyCodes } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { groupNames, protectedGroups } from "../core/protected-groups";
import { Refusal, wrongField } from "../core/refusal";
import { seesCustomField } from "./custom-fields";
import { payLine } from "./file-tables";

/** Outside the reader's scope a person does not exist. */
export function readableEmployee(
  { employees }: Ground,
  asker: Asker,
  id: string,
  permission: Permission = "employee.read",
) {
  const employee = employees.get(id);
  if (!asker.may(permission, id)) throw new Refusal("EMPLOYEE_NOT_FOUND");
  return employee;
}

/** The file of somebody who has left is only read. */
export function changeableEmployee(company: Ground, asker: Asker, permission: Permission, id: string) {
  const employee = readableEmployee(company, asker, id);
  asker.demand(permission, id);
  if (employee.status === "archived") throw new Refusal("EMPLOYEE_ARCHIVED");
  return employee;
}

/** A change may clear one name, not both. */
export function demandName({ nameAr, nameEn }: { nameAr: string | null; nameEn: string | null }) {
  if (!nameAr && !nameEn) throw wrongField("nameAr", "REQUIRED");
}

/** The record as this reader may see it: a group without the right is left out, not emptied. */
export function employeeFor({ customFields }: Ground, asker: Asker, employee: Employee): Employee {
  const shown = { ...employee, customFields: { ...employee.customFields } };
  for (const group of groupNames) {
    const { permission, fields } = protectedGroups[group];
    if (!asker.may(permission, employee.id)) for (const field of fields) delete shown[field as "nationalId"];
  }
  for (const field of customFields.all())
    if (!seesCustomField(asker, field, employee.id)) delete shown.customFields[field.key];
  return shown;
}

/** The record says what holds today, which follows from the dated rows and the calendar. */
export function bringUpToDate(company: Ground, id: string) {
  const { clock, employees, branches, assignments, payValues, payComponents } = company;
  const employee = employees.get(id);
  const today = clock.today();
  const day = employee.endDate ?? (employee.hireDate > today ? employee.hireDate : today);
  const place = assignments.inForce(id, day);
  const basics = payComponents.where(({ category }) => category === "basic");
  const current: Partial<Employee> = {
    ...(place && {
      legalEntityId: branches.get(place.branchId).legalEntityId,
      branchId: place.branchId,
      departmentId: place.departmentId,
      jobTitleId: place.jobTitleId,
      managerEmployeeId: place.managerEmployeeId,
    }),
    basicSalary: basics.flatMap((basic) =>
      currencyCodes.flatMap((currency) => payValues.inForce(payLine(id, basic.id, currency), day)?.amount ?? []),
    ),
    employmentState: stateOf(employee, today),
  };
  const isBehind = Object.entries(current).some(
    ([name, value]) => JSON.stringify(value) !== JSON.stringify(employee[name as keyof Employee]),
  );
  return isBehind ? employees.set(id, current) : employee;
}

/** What was planned for a day begins with it. */
export function keepUpToDate(company: Ground) {
  company.passingTime.eachDay(() => {
    for (const { id } of company.employees.all()) bringUpToDate(company, id);
  });
}

function stateOf({ status, hireDate, employmentState }: Employee, today: string): Employee["employmentState"] {
  if (status === "archived") return "archived";
  if (hireDate > today) return "upcoming";
  return employmentState === "leaving" || employmentState === "ended" ? employmentState : "active";
}
