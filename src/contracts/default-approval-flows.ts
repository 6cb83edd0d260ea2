import type { ApprovalFlow, Flow } from "./approval-flows";
import { executiveStep, financeStep, flowStep, holdersOf, hrStep, managerStep, workingDays } from "./flow-steps";

type DefaultFlows = {
  requestType: ApprovalFlow["requestType"];
  variants?: string[];
  steps: Flow["steps"];
  sameApprover?: Flow["sameApprover"];
  /** The code of the work queue that a step goes to, by the step's key. */
  queues?: Record<string, string>;
};

const discipline = hrStep(["disciplinaryAction.manage"], workingDays(1));
const termination = hrStep(["termination.manage"], workingDays(1));
const finance = { finance: "finance" };

const flows: DefaultFlows[] = [
  { requestType: "attendance_correction", steps: [managerStep(holdersOf("dailyAttendance.manage"))] },
  { requestType: "overtime", steps: [managerStep(holdersOf("overtime.approve"))] },
  {
    requestType: "shift_swap",
    steps: [
      flowStep({
        key: "colleague",
        nameAr: "الزميل",
        nameEn: "Colleague",
        resolver: { kind: "request_party", role: "colleague" },
        decidePermissions: [],
        sla: workingDays(1),
        escalation: null,
      }),
      {
        ...managerStep(holdersOf("dailyAttendance.manage"), workingDays(1)),
        decidePermissions: ["dailyAttendance.manage"],
      },
    ],
  },
  { requestType: "letter", steps: [hrStep(["letter.issue"])] },
  {
    requestType: "mission",
    variants: ["domestic"],
    steps: [managerStep(holdersOf("mission.assign"), workingDays(1))],
  },
  {
    requestType: "mission",
    variants: ["abroad"],
    steps: [
      managerStep(holdersOf("mission.assign"), workingDays(1)),
      hrStep(["mission.assign"], workingDays(1)),
      { ...financeStep("mission.assign", workingDays(1)), decidePermissions: null },
    ],
    queues: finance,
  },
  { requestType: "profile_change", steps: [hrStep(["employee.update"])] },
  { requestType: "document_update", steps: [hrStep(["employeeDocument.manage"])] },
  {
    requestType: "advance",
    variants: ["salary", "mission"],
    steps: [managerStep(holdersOf("advance.manage")), hrStep(["advance.manage"])],
  },
  { requestType: "announcement", steps: [hrStep(["announcement.publish"])] },
  {
    requestType: "disciplinary_action",
    variants: ["verbal_notice", "written_notice", "written_warning"],
    steps: [discipline],
  },
  {
    requestType: "disciplinary_action",
    variants: ["deduction", "increment_deferral", "final_warning", "dismissal"],
    steps: [discipline, executiveStep("disciplinaryAction.approve.executive")],
    sameApprover: "require_other",
  },
  { requestType: "disciplinary_appeal", steps: [executiveStep("disciplinaryAction.approve.executive")] },
  {
    requestType: "resignation",
    steps: [managerStep(holdersOf("termination.manage"), workingDays(1)), termination],
  },
  {
    requestType: "termination",
    variants: ["employer_termination", "mutual_agreement"],
    steps: [termination, executiveStep("termination.approve.executive")],
    sameApprover: "require_other",
  },
  {
    requestType: "termination",
    variants: ["contract_end", "retirement", "death", "probation_not_confirmed"],
    steps: [termination],
  },
  {
    requestType: "vacancy",
    variants: ["new", "replacement"],
    steps: [
      managerStep(holdersOf("requisition.approve")),
      hrStep(["requisition.approve"]),
      financeStep("requisition.approve.executive"),
      executiveStep("requisition.approve.executive", workingDays(2)),
    ],
    queues: finance,
  },
  { requestType: "job_offer", variants: ["in_range"], steps: [hrStep(["offer.approve"], workingDays(1))] },
  {
    requestType: "job_offer",
    variants: ["out_of_range"],
    steps: [
      hrStep(["offer.approve"], workingDays(1)),
      financeStep("offer.approve.executive", workingDays(1)),
      executiveStep("offer.approve.executive", workingDays(1)),
    ],
    queues: finance,
  },
];

/** The flows that hold until the company saves its own. */
export const defaultApprovalFlows = flows.flatMap(
  ({ requestType, variants = [null], steps, sameApprover = "auto_close", queues = {} }) =>
    variants.map((variant) => structuredClone({ requestType, variant, flow: { steps, sameApprover }, queues })),
);
