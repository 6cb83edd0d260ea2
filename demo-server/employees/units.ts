import { Branch, CostCenter, Department, JobTitle, LegalEntity, Location } from "../../src/contracts/organisation";
import {
  BranchListQuery,
  ChangeBranch,
  ChangeCostCenter,
  ChangeDepartment,
  ChangeJobTitle,
  ChangeLegalEntity,
  ChangeLocation,
  CreateBranch,
  CreateCostCenter,
  CreateDepartment,
  CreateJobTitle,
  CreateLegalEntity,
  CreateLocation,
  DepartmentListQuery,
} from "../../src/contracts/organisation-bodies";
import type { Ground } from "../company";
import { catalogueRoutes } from "../core/catalogue";
import { PageQuery } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import type { Stored, Table } from "../core/table";

type Unit = Stored & { archivedAt: string | null };
const names = { nameAr: null, nameEn: null };
const addresses = { addressAr: null, addressEn: null };

/** Refuses a reference to a unit that is not there any more. */
function pickable<Row extends Unit>(field: string, table: Table<Row>, id: string | null | undefined) {
  if (id && table.peek(id)?.archivedAt !== null) throw wrongField(field, "INVALID_VALUE");
}

/** The calls of the six kinds of units, and of what a job asks for. */
export function unitRoutes(route: Route, company: Ground) {
  const { legalEntities, branches, departments, jobTitles, costCenters, locations, employees, assignments } = company;

  const inUse = <Row extends Unit>(table: Table<Row>, uses: (row: Row) => boolean) =>
    table.find((row) => !row.archivedAt && uses(row)) !== undefined;
  /** Whether somebody works there, now or from a day to come. */
  const hasPeople = (field: "branchId" | "departmentId" | "jobTitleId" | "locationId" | "costCenterId", id: string) =>
    assignments.find(
      (row) => row[field] === id && !row.voidedAt && (!row.validTo || row.validTo > company.clock.today()),
    ) !== undefined;
  const refuseIf = (isUsed: boolean) => {
    if (isUsed) throw new Refusal("STRUCTURE_IN_USE");
  };
  const isBranchUsed = (id: string) =>
    hasPeople("branchId", id) ||
    inUse(departments, ({ branchId }) => branchId === id) ||
    inUse(locations, ({ branchId }) => branchId === id);

  catalogueRoutes(route, company, {
    path: "/legal-entities",
    table: legalEntities,
    record: LegalEntity,
    query: PageQuery,
    create: CreateLegalEntity,
    change: ChangeLegalEntity,
    blank: { ...names, code: null, commercialRegisterNumber: null, insuranceEmployerNumber: null, taxNumber: null },
    read: ["legalEntity.read"],
    manage: "legalEntity.manage",
    action: "org.legalEntity",
    release: ({ id }) => refuseIf(inUse(branches, ({ legalEntityId }) => legalEntityId === id)),
  });

  catalogueRoutes(route, company, {
    path: "/branches",
    table: branches,
    record: Branch,
    query: BranchListQuery,
    create: CreateBranch,
    change: ChangeBranch,
    blank: { ...names, ...addresses, code: null, insuranceEmployerNumber: null },
    read: ["branch.read"],
    manage: "branch.manage",
    action: "org.branch",
    check: ({ legalEntityId }, before) => {
      pickable("legalEntityId", legalEntities, legalEntityId);
      const moves = before && legalEntityId && legalEntityId !== before.legalEntityId;
      if (moves && isBranchUsed(before.id)) throw new Refusal("BRANCH_LEGAL_ENTITY_LOCKED");
    },
    release: ({ id }) => refuseIf(isBranchUsed(id)),
  });

  catalogueRoutes(route, company, {
    path: "/departments",
    table: departments,
    record: Department,
    query: DepartmentListQuery,
    create: CreateDepartment,
    change: ChangeDepartment,
    blank: { ...names, parentId: null, branchId: null, code: null, headEmployeeId: null, defaultCostCenterId: null },
    read: ["department.read"],
    manage: "department.manage",
    action: "org.department",
    check: ({ parentId, branchId, headEmployeeId, defaultCostCenterId }, before) => {
      pickable("parentId", departments, parentId);
      pickable("branchId", branches, branchId);
      pickable("headEmployeeId", employees, headEmployeeId);
      pickable("defaultCostCenterId", costCenters, defaultCostCenterId);
      for (let above = parentId; before && above; above = departments.get(above).parentId)
        if (above === before.id) throw new Refusal("DEPARTMENT_CYCLE");
    },
    release: ({ id }) =>
      refuseIf(hasPeople("departmentId", id) || inUse(departments, ({ parentId }) => parentId === id)),
  });

  catalogueRoutes(route, company, {
    path: "/job-titles",
    table: jobTitles,
    record: JobTitle,
    query: PageQuery,
    create: CreateJobTitle,
    change: ChangeJobTitle,
    blank: { ...names, code: null },
    read: ["jobTitle.read"],
    manage: "jobTitle.manage",
    action: "org.jobTitle",
    release: ({ id }) => refuseIf(hasPeople("jobTitleId", id)),
  });

  catalogueRoutes(route, company, {
    path: "/cost-centers",
    table: costCenters,
    record: CostCenter,
    query: PageQuery,
    create: CreateCostCenter,
    change: ChangeCostCenter,
    blank: names,
    read: ["costCenter.read"],
    manage: "costCenter.manage",
    action: "org.costCenter",
    release: ({ id }) =>
      refuseIf(
        hasPeople("costCenterId", id) || inUse(departments, ({ defaultCostCenterId }) => defaultCostCenterId === id),
      ),
  });

  catalogueRoutes(route, company, {
    path: "/locations",
    table: locations,
    record: Location,
    query: PageQuery,
    create: CreateLocation,
    change: ChangeLocation,
    blank: { ...names, ...addresses, latitude: null, longitude: null, geofenceRadiusM: null },
    read: ["location.read"],
    manage: "location.manage",
    action: "org.location",
    check: ({ branchId }) => {
      pickable("branchId", branches, branchId);
    },
    release: ({ id }) => refuseIf(hasPeople("locationId", id)),
  });
}
