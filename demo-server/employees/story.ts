import { Explanation } from "../../src/contracts/employee-story";
import type { Employee } from "../../src/contracts/employees";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import type { Route } from "../core/server";
import { ownEmployee } from "./activity";
import { paperLines } from "./paper-findings";
import { readableEmployee } from "./records";

type Line = Explanation["lines"][number];

/** An employee's changes of one kind that were not taken back later. */
function changesOf(
  { auditLog }: Ground,
  { id }: Employee,
  action: string,
  isCounted: (reasonCode: string | null) => boolean,
) {
  const own = auditLog.where(({ subjectEmployeeId }) => subjectEmployeeId === id);
  const takenBack = new Set(own.map(({ correctsId }) => correctsId));
  const counted = own.filter(
    (entry) => entry.action === action && isCounted(entry.reasonCode) && !takenBack.has(entry.id),
  );
  const last = counted.sort((one, other) => ((one.effectiveOn ?? "") < (other.effectiveOn ?? "") ? -1 : 1)).at(-1);
  return {
    params: { count: counted.length, lastOn: last?.effectiveOn ?? null },
    source: last && { entityType: last.entityType, entityId: last.entityId, auditId: last.id },
  };
}

/** Whole years and months from one day to another. */
function tenure(from: string, to: string) {
  const [year = 0, month = 0, day = 0] = from.split("-").map(Number);
  const [toYear = 0, toMonth = 0, toDay = 0] = to.split("-").map(Number);
  const months = Math.max(0, (toYear - year) * 12 + toMonth - month - (toDay < day ? 1 : 0));
  return { years: Math.floor(months / 12), months: months % 12 };
}

function linesOf(company: Ground, asker: Asker, employee: Employee): Line[] {
  const { clock, assignments } = company;
  const { id, hireDate, endDate, jobTitleId, departmentId } = employee;
  const place = assignments.inForce(id, endDate ?? clock.today());
  const moves = (reason: string) =>
    changesOf(company, employee, "employees.assignment.changed", (code) => code === reason);
  const promotions = moves("promotion");
  const transfers = moves("transfer");
  const lines: (Line | false | undefined)[] = [
    { code: "story.tenure", params: { hiredOn: hireDate, ...tenure(hireDate, endDate ?? clock.today()) } },
    place && { code: "story.currentRole", params: { jobTitleId, departmentId, since: place.validFrom } },
    promotions.params.count > 0 && { code: "story.promotions", ...promotions },
    transfers.params.count > 0 && { code: "story.transfers", ...transfers },
    asker.may("payProfile.read", id) && {
      code: "story.salaryChanges",
      ...changesOf(company, employee, "employees.payComponentValue.changed", (code) => code !== "new_hire"),
    },
    ...paperLines(company, asker, employee),
  ];
  return lines.filter((line) => typeof line === "object");
}

export function storyRoutes(route: Route, company: Ground) {
  const storyOf = (asker: Asker, employee: Employee) => ({
    asOf: company.clock.today(),
    lines: linesOf(company, asker, employee),
  });

  route("GET /employees/:id/story", {
    needs: "employee.read",
    answer: Explanation,
    handle: ({ asker, params }) => storyOf(asker, readableEmployee(company, asker, params.id)),
  });
  route("GET /me/story", { answer: Explanation, handle: ({ asker }) => storyOf(asker, ownEmployee(company, asker)) });
}
