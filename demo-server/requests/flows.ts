import type { ApprovalFlow } from "../../src/contracts/approval-flows";
import { defaultApprovalFlows } from "../../src/contracts/default-approval-flows";
import { flowStep, holdersOf, hrStep, managerStep } from "../../src/contracts/flow-steps";
import type { RequestType } from "../../src/contracts/request-types";
import type { WorkQueue } from "../../src/contracts/work-queues";
import type { Account } from "../core/accounts";
import type { MakeTable, Table } from "../core/table";

const flows: Pick<(typeof defaultApprovalFlows)[number], "requestType" | "variant" | "flow" | "queues">[] = [
  ...defaultApprovalFlows,
  {
    requestType: "leave",
    variant: null,
    flow: {
      steps: [managerStep(holdersOf("leave.approve.hr")), hrStep(["leave.approve.hr"])],
      sameApprover: "auto_close",
    },
    queues: {},
  },
  {
    requestType: "ticket",
    variant: null,
    flow: {
      steps: [
        flowStep({
          key: "desk",
          nameAr: "مكتب الخدمة",
          nameEn: "Service desk",
          action: "fulfil",
          resolver: { kind: "queue", workQueueId: "" },
          fallback: holdersOf("ticket.handle"),
        }),
      ],
      sameApprover: "auto_close",
    },
    queues: { desk: "hr_desk" },
  },
];

export function seedWorkQueues(table: MakeTable, users: Table<Account>) {
  const members = (...names: string[]) =>
    users.where(({ email }) => names.some((name) => email === `${name}@acme.example`)).map(({ id }) => id);
  const own = { permission: null, departmentId: null, isSystem: true, archivedAt: null };
  return table<WorkQueue>("work-queues", "WORK_QUEUE_NOT_FOUND", [
    {
      ...own,
      code: "hr_desk",
      nameAr: "مكتب الخدمة",
      nameEn: "Service desk",
      memberUserIds: members("hr", "recruiter"),
    },
    {
      ...own,
      code: "finance",
      nameAr: "المالية",
      nameEn: "Finance",
      memberUserIds: members("finance", "authenticator", "codes"),
    },
  ]);
}

/** The steps that a new request of a type takes, with the queues that they name. */
export function flowOf(type: RequestType, variant: string | null, queues: Table<WorkQueue>): ApprovalFlow["flow"] {
  const own = flows.filter((one) => one.requestType === type);
  const found = own.find((one) => one.variant === variant) ?? own.find((one) => one.variant === null);
  if (!found) throw new Error(`There is no flow for ${type} ${variant}`);
  return {
    ...found.flow,
    steps: found.flow.steps.map((step) => {
      const queue = queues.find(({ code }) => code === found.queues[step.key]);
      return queue ? { ...step, resolver: { kind: "queue", workQueueId: queue.id } } : step;
    }),
  };
}
