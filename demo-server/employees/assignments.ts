import type * as v from "valibot";
import { Assignment } from "../../src/contracts/assignments";
import { CreateAssignment } from "../../src/contracts/assignments-bodies";
import { ReasonInput } from "../../src/contracts/body";
import { pageOf } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { addDays } from "../core/clock";
import { PageQuery, takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import { bringUpToDate, changeableEmployee, readableEmployee } from "./records";

type Body = v.InferOutput<typeof CreateAssignment>;
type Place = Omit<Body, "effectiveFrom" | "reason" | "reasonCode">;

/** Refuses a place that does not exist any more. */
export function checkPlace(company: Ground, place: Place, path = "") {
  const { branches, departments, jobTitles, locations, costCenters, employees } = company;
  const isOpen = {
    branchId: branches.peek(place.branchId),
    departmentId: departments.peek(place.departmentId),
    jobTitleId: jobTitles.peek(place.jobTitleId),
    managerEmployeeId: employees.peek(place.managerEmployeeId),
    locationId: locations.peek(place.locationId),
    costCenterId: costCenters.peek(place.costCenterId),
  };
  for (const [field, row] of Object.entries(isOpen))
    if (place[field as keyof Place] && (!row || row.archivedAt)) throw wrongField(path + field, "INVALID_VALUE");
  const ownBranch = isOpen.departmentId?.branchId;
  if (ownBranch && ownBranch !== place.branchId) throw wrongField(`${path}departmentId`, "INVALID_VALUE");
}

function refuseCycle({ employees }: Ground, employeeId: string, managerId: string | null | undefined) {
  for (let at = managerId, steps = 0; at && steps < 50; steps++) {
    if (at === employeeId) throw new Refusal("ASSIGNMENT_MANAGER_CYCLE");
    at = employees.peek(at)?.managerEmployeeId;
  }
}

export function assign(company: Ground, asker: Asker, employeeId: string, body: Body) {
  const { branches, assignments, audit } = company;
  const { hireDate } = changeableEmployee(company, asker, "assignment.manage", employeeId);
  const { effectiveFrom, reason, reasonCode, ...place } = body;
  if (effectiveFrom < hireDate) throw wrongField("effectiveFrom", "INVALID_VALUE");
  checkPlace(company, place);
  refuseCycle(company, employeeId, place.managerEmployeeId);

  const before = assignments.inForce(employeeId, effectiveFrom);
  const staysInBranch = before?.branchId === place.branchId;
  const entityOf = (branchId: string) => branches.get(branchId).legalEntityId;
  const dayBefore = assignments.inForce(employeeId, addDays(effectiveFrom, -1));
  if (dayBefore && entityOf(dayBefore.branchId) !== entityOf(place.branchId) && !effectiveFrom.endsWith("-01"))
    throw new Refusal("LEGAL_ENTITY_CHANGE_MID_MONTH");

  return audit("employees.assignment.changed", {
    by: asker,
    body,
    before,
    effectiveOn: effectiveFrom,
    change: () => {
      // What the body leaves out goes on as it was.
      const {
        managerEmployeeId = before?.managerEmployeeId ?? null,
        locationId = (staysInBranch && before?.locationId) || null,
        costCenterId = before?.costCenterId ?? null,
      } = place;
      const row = { ...place, managerEmployeeId, locationId, costCenterId };
      const added = assignments.follow({ ...row, employeeId, validFrom: effectiveFrom });
      bringUpToDate(company, employeeId);
      return added;
    },
  });
}

export function voidAssignment(company: Ground, asker: Asker, id: string, body: ReasonInput) {
  const { assignments, audit } = company;
  const before = assignments.get(id);
  const { employeeId } = before;
  changeableEmployee(company, asker, "assignment.manage", employeeId);
  const isOther = (row: typeof before) => row.employeeId === employeeId && row.id !== id && !row.voidedAt;
  if (!assignments.find(isOther)) throw new Refusal("BUSINESS_RULE_VIOLATION"); // everybody works somewhere
  return audit("employees.assignment.voided", {
    by: asker,
    body,
    before,
    change: () => {
      const row = assignments.void(id, body.reason ?? null);
      bringUpToDate(company, employeeId);
      return row;
    },
  });
}

export function assignmentRoutes(route: Route, company: Ground) {
  const { assignments } = company;

  route("GET /employees/:id/assignments", {
    needs: "assignment.read",
    query: PageQuery,
    answer: pageOf(Assignment),
    handle: ({ asker, params, query }) => {
      const { id } = readableEmployee(company, asker, params.id, "assignment.read");
      return takePage(newestFirst(assignments.where(({ employeeId }) => employeeId === id)), query);
    },
  });

  route("POST /employees/:id/assignments", {
    needs: "assignment.manage",
    body: CreateAssignment,
    answer: Assignment,
    handle: ({ asker, params, body }) => assign(company, asker, params.id, body),
  });

  route("POST /assignments/:id/void", {
    needs: "assignment.manage",
    body: ReasonInput,
    answer: Assignment,
    handle: ({ asker, params, body }) => voidAssignment(company, asker, params.id, body),
  });
}

/** How a history reads: voided rows stand where they stood. */
export const newestFirst = <Row extends { validFrom: string; createdAt: string }>(rows: Row[]) =>
  rows.sort((one, other) => (one.validFrom + one.createdAt < other.validFrom + other.createdAt ? 1 : -1));
