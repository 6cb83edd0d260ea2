import { Employee } from "../../src/contracts/employees";
import { EmployeeListQuery } from "../../src/contracts/employees-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";

const protectedGroups = [
  {
    permission: "employee.read.identity",
    fields: ["motherNameAr", "birthDate", "birthPlace", "nationalId", "passportNumber", "socialInsuranceNumber"],
  },
  { permission: "employee.read.health", fields: ["healthNotes", "disability"] },
  { permission: "payProfile.read", fields: ["basicSalary"] },
] as const;

/** The record as this reader may see it: a group without the right is left out, not emptied. */
export function employeeFor(asker: Asker, employee: Employee): Employee {
  const shown = { ...employee };
  for (const { permission, fields } of protectedGroups)
    if (!asker.may(permission, employee.id)) for (const field of fields) delete shown[field];
  return shown;
}

/** Outside the reader's scope a person does not exist. */
export function readableEmployee({ employees }: Company, asker: Asker, id: string) {
  const employee = employees.get(id);
  if (!asker.may("employee.read", id)) throw new Refusal("EMPLOYEE_NOT_FOUND");
  return employee;
}

const folded = (text: string) => text.toLowerCase().replace(/[أإآ]/g, "ا").replace(/ة/g, "ه").replace(/ى/g, "ي");

export function employeeRoutes(route: Route, company: Company) {
  const { employees } = company;

  route("GET /employees", {
    needs: "employee.read",
    query: EmployeeListQuery,
    answer: pageOf(Employee),
    handle: ({ asker, query: { limit, cursor, sort, q, status, employmentState, ...same } }) => {
      const words = folded(q ?? "").split(/\s+/);
      const found = employees.where((employee) => {
        if (status && !status.includes(employee.status)) return false;
        if (employmentState && !employmentState.includes(employee.employmentState)) return false;
        for (const [field, value] of Object.entries(same))
          if (value !== undefined && employee[field as keyof Employee] !== value) return false;
        const text = folded(`${employee.nameAr} ${employee.nameEn} ${employee.employeeCode}`);
        return words.every((word) => text.includes(word)) && asker.may("employee.read", employee.id);
      });
      const { field, direction } = sort[0] ?? ({ field: "nameAr", direction: "asc" } as const);
      const keyOf = (employee: Employee) =>
        field === "basicSalary"
          ? (employee.basicSalary?.[0]?.amount ?? "").padStart(20)
          : (employee[field] ?? "\uffff");
      const keys = new Map(found.map((employee) => [employee, keyOf(employee)]));
      const order = direction === "asc" ? 1 : -1;
      found.sort((a, b) => collator.compare(keys.get(a) ?? "", keys.get(b) ?? "") * order);
      const { data, nextCursor } = takePage(found, { limit, cursor });
      return { data: data.map((employee) => employeeFor(asker, employee)), nextCursor };
    },
  });

  route("GET /employees/:id", {
    needs: "employee.read",
    answer: Employee,
    handle: ({ asker, params }) => employeeFor(asker, readableEmployee(company, asker, params.id)),
  });
}
const collator = new Intl.Collator("ar");
