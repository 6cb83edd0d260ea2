import * as v from "valibot";
import { expect, test } from "vitest";
import { ChangeApprovalFlow, CreateApprovalFlow } from "./approval-flows-bodies";
import { failures } from "./failures";
import { flowStep, holdersOf, workingDays } from "./flow-steps";
import { StepResolverInput } from "./step-resolver-bodies";

const id = "00000000-0000-0000-0000-000000000000";
const names = { key: "hr", nameAr: "الموارد البشرية", nameEn: "HR" };
const hr = flowStep({ ...names, resolver: holdersOf("letter.issue") });
const saving = (...steps: object[]) => ({ flow: { steps } });
const escalation = { to: { kind: "assignee_manager" }, repeatEvery: null } as const;

test.each([
  [saving(hr), []],
  [saving(), ["flow.steps TOO_SMALL"]],
  [saving(...Array(7).fill(hr)), ["flow.steps TOO_BIG"]],
  [
    saving({ ...hr, key: "2nd", nameEn: " " }),
    ["flow.steps.0.key INVALID_FORMAT", "flow.steps.0.nameEn INVALID_VALUE"],
  ],
  [saving({ ...hr, sla: { value: 366, unit: "hours" } }), ["flow.steps.0.sla.value TOO_BIG"]],
  [saving({ ...hr, sla: { value: 1.5, unit: "hours" } }), ["flow.steps.0.sla.value INVALID_VALUE"]],
  [saving({ ...hr, fallback: undefined }), ["flow.steps.0.fallback REQUIRED"]],
  [saving({ ...hr, decidePermissions: ["toString"] }), ["flow.steps.0.decidePermissions.0 INVALID_VALUE"]],
  [saving({ ...hr, escalation }), []],
  [saving({ ...hr, resolver: escalation.to }), ["flow.steps.0.resolver.kind INVALID_VALUE"]],
])("%#: a flow is refused at the right field", (body, expected) => {
  expect(failures(ChangeApprovalFlow, body)).toEqual(expected);
});

test.each([
  [{ kind: "subject_manager", level: 3 }, ["level INVALID_VALUE"]],
  [{ kind: "permission_holders", permissions: [] }, ["permissions TOO_SMALL"]],
  [{ kind: "request_party", role: "r".repeat(41) }, ["role INVALID_VALUE"]],
  [{ workQueueId: id }, ["kind REQUIRED"]],
])("%o is nobody to give a step to", (resolver, expected) => {
  expect(failures(StepResolverInput, resolver)).toEqual(expected);
});

test("what is left out of a new flow is filled in, and resolvers begin with their kind", () => {
  const body = { requestType: "letter", ...saving({ ...hr, resolver: { kind: "subject_manager" } }) };
  const { variant, flow } = v.parse(CreateApprovalFlow, body);
  expect([variant, flow.sameApprover]).toEqual([null, "auto_close"]);
  expect(flow.steps[0]?.resolver).toEqual({ kind: "subject_manager", level: 1 });
  expect(Object.keys(v.parse(StepResolverInput, { userId: id, kind: "person" }))).toEqual(["kind", "userId"]);
});

const manager = { kind: "subject_manager", level: 1 } as const;
const every = (days: number, to: object) => ({ to, repeatEvery: workingDays(days) });
test.each([
  [{ resolver: manager }, workingDays(2), every(2, { kind: "assignee_manager" })],
  [{ resolver: { kind: "queue", workQueueId: id } }, workingDays(2), every(1, holdersOf("approvalFlow.manage"))],
  [{ resolver: holdersOf("letter.issue") }, workingDays(2), every(1, holdersOf("letter.issue"))],
  [{ resolver: manager, sla: null, escalation: null }, null, null],
  [{ resolver: manager, escalation }, workingDays(2), escalation],
  [{ resolver: manager, action: "fulfil", escalation }, workingDays(2), null],
] as const)("%#: a step's time limit and escalation", (given, sla, expected) => {
  const step = flowStep({ ...names, ...given });
  expect([step.sla, step.escalation]).toEqual([sla, expected]);
});

test("a step and its escalation share no list", () => {
  const resolver = holdersOf("letter.issue");
  const step = flowStep({ ...names, resolver });
  if (resolver.kind === "permission_holders") resolver.permissions.push("letter.read");
  expect(step.escalation?.to).toEqual(holdersOf("letter.issue"));
});
