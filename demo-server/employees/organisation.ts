import type { Employee } from "../../src/contracts/employees";
import { OrgChartSnapshot } from "../../src/contracts/org-chart";
import type { Branch, CostCenter, Department, JobTitle, LegalEntity, Location } from "../../src/contracts/organisation";
import type { Company, CompanyOptions } from "../company";
import type { Staff } from "../core/accounts";
import type { Clock } from "../core/clock";
import type { Route } from "../core/server";
import type { MakeTable, Table } from "../core/table";
import { makePeople, signInPeople } from "./people";

const unit = { archivedAt: null };

/** The structure and its people. The seed's rows name each other by place, which the tables turn into ids. */
export function seedOrganisation(table: MakeTable, clock: Clock, size: CompanyOptions["company"]) {
  const seed = makePeople(clock.today(), size);
  const legalEntities = table<LegalEntity>("legal-entities", "NOT_FOUND");
  const branches = table<Branch>("branches", "NOT_FOUND");
  const departments = table<Department>("departments", "NOT_FOUND");
  const jobTitles = table<JobTitle>("job-titles", "NOT_FOUND");
  const costCenters = table<CostCenter>("cost-centers", "NOT_FOUND");
  const locations = table<Location>("locations", "NOT_FOUND");
  const employees = table<Employee>("employees", "EMPLOYEE_NOT_FOUND");

  for (const row of seed.legalEntities) legalEntities.add({ ...unit, ...row });
  for (const { legalEntityPlace, ...row } of seed.branches)
    branches.add({ ...unit, ...row, legalEntityId: legalEntities.idAt(legalEntityPlace) });
  for (const row of seed.jobTitles) jobTitles.add({ ...unit, ...row });
  for (const row of seed.costCenters) costCenters.add({ ...unit, ...row });
  for (const { branchPlace, ...row } of seed.locations)
    locations.add({ ...unit, ...row, branchId: branches.idAt(branchPlace) });
  for (const { parentPlace, branchPlace, headPlace, costCenterPlace, ...row } of seed.departments)
    departments.add({
      ...unit,
      ...row,
      parentId: parentPlace === null ? null : departments.idAt(parentPlace),
      branchId: branchPlace === null ? null : branches.idAt(branchPlace),
      headEmployeeId: employees.idAt(headPlace),
      defaultCostCenterId: costCenters.idAt(costCenterPlace),
    });
  const desks = new Map<string, { locationId: string; costCenterId: string }>();
  for (const seeded of seed.employees) {
    const { legalEntityPlace, branchPlace, departmentPlace, jobTitlePlace, managerPlace, ...rest } = seeded;
    const { locationPlace, costCenterPlace, ...row } = rest;
    const { id } = employees.add({
      ...row,
      userId: null,
      legalEntityId: legalEntities.idAt(legalEntityPlace),
      branchId: branches.idAt(branchPlace),
      departmentId: departments.idAt(departmentPlace),
      jobTitleId: jobTitles.idAt(jobTitlePlace),
      managerEmployeeId: managerPlace === null ? null : employees.idAt(managerPlace),
    });
    desks.set(id, { locationId: locations.idAt(locationPlace), costCenterId: costCenters.idAt(costCenterPlace) });
  }
  const staff = staffOf(employees, size);
  return { legalEntities, branches, departments, jobTitles, costCenters, locations, employees, desks, staff };
}

/** Everybody who has started has an account: those of `signInPeople` under a name that says what they may do. */
function staffOf(employees: Table<Employee>, size: CompanyOptions["company"]): Staff[] {
  const known = size === "empty" ? [{ name: "hr", role: "hr" as const, place: 1 }] : signInPeople;
  const people = employees.all().slice(0, 130); // of the large company's 10,000, enough to work with
  const leads = new Set(people.map(({ managerEmployeeId }) => managerEmployeeId));
  const staff = people.flatMap((employee, index): Staff[] => {
    if (employee.employmentState === "upcoming") return [];
    const role = leads.has(employee.id) ? "line_manager" : "employee";
    const name = employee.email?.split("@")[0] ?? null;
    return [{ name, role, employee, ...known.find(({ place }) => place === index + 1) }];
  });
  return [...staff, { name: "admin", role: "system_admin", employee: null }];
}

export function organisationRoutes(route: Route, company: Company) {
  const { clock, legalEntities, branches, departments, jobTitles, employees } = company;
  const current = <Row extends { archivedAt: string | null }>(rows: {
    where: (test: (row: Row) => unknown) => Row[];
  }) => rows.where(({ archivedAt }) => !archivedAt);

  route("GET /org-chart", {
    needs: "orgChart.read",
    answer: OrgChartSnapshot,
    handle: () => ({
      asOf: clock.today(),
      legalEntities: current(legalEntities),
      branches: current(branches),
      departments: current(departments),
      jobTitles: current(jobTitles),
      people: employees
        .where(({ employmentState }) => employmentState === "active" || employmentState === "leaving")
        // Everybody reads this: names and places, nothing else of the record.
        .map(({ id, nameAr, nameEn, jobTitleId, departmentId, managerEmployeeId, photoFileId }) => ({
          employeeId: id,
          nameAr,
          nameEn,
          jobTitleId: jobTitleId ?? "",
          departmentId: departmentId ?? "",
          managerEmployeeId,
          photoFileId,
        })),
    }),
  });
}
