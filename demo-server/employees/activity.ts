import { ActivityEntries, TimelineEntries, timelineEvents } from "../../src/contracts/activity";
import { ActivityQuery } from "../../src/contracts/activity-bodies";
import type { Employee } from "../../src/contracts/employees";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { type AuditRow, entryFor } from "../core/audit";
import { PageQuery, takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import { readableEmployee } from "./records";

const newestFirst = (entries: AuditRow[]) =>
  entries
    .reverse()
    .sort((one, other) => (one.createdAt < other.createdAt ? 1 : one.createdAt > other.createdAt ? -1 : 0));

/** Whose file the user's own pages show. */
export function ownEmployee({ employees }: Ground, { employeeId }: Asker) {
  const employee = employees.peek(employeeId);
  if (!employee) throw new Refusal("EMPLOYEE_NOT_FOUND");
  return employee;
}

/** What has happened in somebody's employment. Of their own people see what is meant for them, in as much detail as the company likes. */
function timelineOf({ auditLog, setting }: Ground, asker: Asker, { id }: Employee, query: PageQuery) {
  const isOwn = asker.employeeId === id;
  const isBrief = isOwn && setting("timelineSelfDetail") === "basic";
  const told = auditLog.where(({ subjectEmployeeId, action }) => {
    const event = timelineEvents[action];
    return subjectEmployeeId === id && event && (event.selfVisible || !isOwn);
  });
  const { data, nextCursor } = takePage(newestFirst(told), query);
  return {
    data: data.map((entry) => {
      const shown = entryFor(asker, entry);
      const kind = timelineEvents[entry.action]?.kind ?? "correction";
      return isBrief ? { ...shown, kind, before: null, after: namesIn(shown.after), reason: null } : { ...shown, kind };
    }),
    nextCursor,
  };
}
const namesIn = (values: AuditRow["after"]) =>
  values && Object.fromEntries(Object.entries(values).filter(([name]) => /^(item|documentType)Name/.test(name)));

export function activityRoutes(route: Route, company: Ground) {
  const { auditLog } = company;

  route("GET /activity", {
    needs: "activity.read",
    query: ActivityQuery,
    answer: ActivityEntries,
    handle: ({ asker, query: { since, action, subjectEmployeeId, ...page } }) => {
      const found = auditLog.where(
        (entry) =>
          (!since || entry.createdAt >= since) &&
          (!action || entry.action === action) &&
          (!subjectEmployeeId || entry.subjectEmployeeId === subjectEmployeeId) &&
          // What concerns nobody in particular is for those who follow the whole company.
          asker.may("activity.read", entry.subjectEmployeeId ?? ""),
      );
      const { data, nextCursor } = takePage(newestFirst(found), page);
      return { data: data.map((entry) => entryFor(asker, entry)), nextCursor };
    },
  });

  route("GET /employees/:id/timeline", {
    needs: "employee.read",
    query: PageQuery,
    answer: TimelineEntries,
    handle: ({ asker, params, query }) =>
      timelineOf(company, asker, readableEmployee(company, asker, params.id), query),
  });

  route("GET /me/timeline", {
    query: PageQuery,
    answer: TimelineEntries,
    handle: ({ asker, query }) => timelineOf(company, asker, ownEmployee(company, asker), query),
  });
}
