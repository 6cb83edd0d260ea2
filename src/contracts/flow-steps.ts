import type { FlowStep, StepEscalation } from "./approval-flows";
import type { FlowDuration } from "./flow-duration";
import type { Permission } from "./permissions";
import type { StepResolver } from "./step-resolver";

export const workingDays = (value: number): FlowDuration => ({ value, unit: "working_days" });
export const holdersOf = (...permissions: Permission[]): StepResolver => ({ kind: "permission_holders", permissions });

type NewStep = Pick<FlowStep, "key" | "nameAr" | "nameEn" | "resolver"> & Partial<FlowStep>;

/** A step with everything that is not said filled in. What is said to be null stays null. */
export function flowStep({
  key,
  nameAr,
  nameEn,
  action = "decide",
  resolver,
  fallback = null,
  decidePermissions = null,
  sla = workingDays(2),
  escalation = standardEscalation(resolver),
}: NewStep): FlowStep {
  const escalates = action === "decide" ? escalation : null;
  return { key, nameAr, nameEn, action, resolver, fallback, decidePermissions, sla, escalation: escalates };
}

function standardEscalation(resolver: StepResolver): StepEscalation {
  if (resolver.kind === "queue") return { to: holdersOf("approvalFlow.manage"), repeatEvery: workingDays(1) };
  if (resolver.kind === "permission_holders") return { to: structuredClone(resolver), repeatEvery: workingDays(1) };
  return { to: { kind: "assignee_manager" }, repeatEvery: workingDays(2) };
}

export const managerStep = (fallback: StepResolver, sla?: FlowDuration) =>
  flowStep({
    key: "manager",
    nameAr: "المدير المباشر",
    nameEn: "Line manager",
    resolver: { kind: "subject_manager", level: 1 },
    fallback,
    sla,
  });

export const hrStep = (permissions: Permission[], sla?: FlowDuration) =>
  flowStep({ key: "hr", nameAr: "الموارد البشرية", nameEn: "HR", resolver: holdersOf(...permissions), sla });

/** Its queue is named by the flow: the id only keeps the place. */
export const financeStep = (permission: Permission, sla?: FlowDuration) =>
  flowStep({
    key: "finance",
    nameAr: "المالية",
    nameEn: "Finance",
    resolver: { kind: "queue", workQueueId: "00000000-0000-0000-0000-000000000000" },
    fallback: holdersOf(permission),
    decidePermissions: [],
    sla,
    escalation: { to: holdersOf(permission), repeatEvery: workingDays(1) },
  });

export const executiveStep = (permission: Permission, sla = workingDays(3)) =>
  flowStep({
    key: "executive",
    nameAr: "المدير العام",
    nameEn: "General manager",
    resolver: holdersOf(permission),
    sla,
  });
