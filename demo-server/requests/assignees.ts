import type { StepEscalation } from "../../src/contracts/approval-flows";
import type { Permission } from "../../src/contracts/permissions";
import type { RequestStep } from "../../src/contracts/requests";
import type { StepResolver } from "../../src/contracts/step-resolver";
import type { WorkQueue } from "../../src/contracts/work-queues";
import type { Ground } from "../company";
import type { Table } from "../core/table";
import type { RequestRow, StepRow } from "./engine";

export type Assignment = Pick<
  RequestStep,
  "assigneeKind" | "assigneeUserId" | "workQueueId" | "assigneePermissions" | "usedFallback"
> & {
  /** The users who may do the step. */
  people: string[];
  /** Nobody else may decide it, so its own subject or an earlier approver does, with a reason. */
  isSoleApprover: boolean;
};

type Found = Omit<Assignment, "usedFallback" | "isSoleApprover">;
const nobody: Found = {
  assigneeKind: null,
  assigneeUserId: null,
  workQueueId: null,
  assigneePermissions: null,
  people: [],
};

/** Finds who does a step of a request. */
export function makeAssignees({ users, employees, roles, userRoles, access }: Ground, workQueues: Table<WorkQueue>) {
  const active = () => users.where(({ status }) => status === "active");
  const userOf = (employeeId: string | null | undefined) =>
    employeeId ? users.find((user) => user.employeeId === employeeId && user.status === "active")?.id : undefined;
  const managerOf = (employeeId: string | null | undefined) => employees.peek(employeeId)?.managerEmployeeId;

  const person = (userId: string | undefined): Found =>
    userId ? { ...nobody, assigneeKind: "user", assigneeUserId: userId, people: [userId] } : nobody;

  const holders = (permissions: string[], about: string) =>
    new Set(permissions.flatMap((one) => access.holdersOf(one as Permission, about, active()).map(({ id }) => id)));

  function find(resolver: StepResolver, { subjectEmployeeId: subject, parties }: RequestRow): Found {
    if (resolver.kind === "subject") return person(userOf(subject));
    if (resolver.kind === "person") return person(active().find(({ id }) => id === resolver.userId)?.id);
    if (resolver.kind === "request_party") return person(userOf(parties[resolver.role]));
    if (resolver.kind === "subject_manager")
      return person(userOf(resolver.level === 2 ? managerOf(managerOf(subject)) : managerOf(subject)));
    if (resolver.kind === "queue") {
      const { id, memberUserIds } = workQueues.get(resolver.workQueueId);
      return { ...nobody, assigneeKind: "queue", workQueueId: id, people: memberUserIds };
    }
    const people = [...holders(resolver.permissions, subject)];
    return { ...nobody, assigneeKind: "permission", assigneePermissions: resolver.permissions, people };
  }

  const inRole = (key: string) => {
    const roleId = roles.find((role) => role.key === key)?.id;
    const held = new Set(userRoles.where((row) => row.roleId === roleId && !row.revokedAt).map(({ userId }) => userId));
    return active().find(({ id }) => held.has(id))?.id;
  };

  return {
    userOf,
    managerOf,
    holders,
    /** The people on a step: its resolver's, else its fallback's, else whoever leads or runs the company. */
    assign(request: RequestRow, step: StepRow): Assignment | undefined {
      const subject = userOf(request.subjectEmployeeId);
      const earlier = request.decisions.flatMap(({ decision, decidedBy }) =>
        decision === "approved" && decidedBy ? decidedBy : [],
      );
      const isBarred = (userId: string) =>
        step.action === "decide" &&
        (userId === subject || (request.sameApprover === "require_other" && earlier.includes(userId)));

      const found = [step.resolver, ...(step.fallback ? [step.fallback] : [])].map((resolver) =>
        find(resolver, request),
      );
      const sole = found.find(({ people }) => people.length);
      const isOther = sole && !sole.people.includes(subject ?? ""); // then only the head may stand in
      const last = ["executive", ...(isOther ? [] : ["system_admin"])].map((role) => person(inRole(role)));
      for (const [index, option] of [...found, ...last].entries()) {
        const people = option.people.filter((userId) => !isBarred(userId));
        if (people.length) return { ...option, people, usedFallback: index > 0, isSoleApprover: false };
      }
      return sole && { ...sole, usedFallback: false, isSoleApprover: true };
    },
    /** Who hears that a step is late. */
    escalateTo: (to: StepEscalation["to"], request: RequestRow, people: string[]) => {
      if (to.kind !== "assignee_manager") return find(to, request).people;
      return people.flatMap((userId) => userOf(managerOf(users.get(userId).employeeId)) ?? []);
    },
  };
}
export type Assignees = ReturnType<typeof makeAssignees>;
