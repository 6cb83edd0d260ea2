import * as v from "valibot";
import { reasonRule } from "../../src/contracts/action-reasons";
import type { Flow, FlowStep } from "../../src/contracts/approval-flows";
import { type AuditedAction, auditedActions } from "../../src/contracts/audited-actions";
import type { ReasonInput } from "../../src/contracts/body";
import type { NotificationKind, NotificationParams } from "../../src/contracts/notification-kinds";
import type { Permission } from "../../src/contracts/permissions";
import { type RequestType, requestTypeRegistry } from "../../src/contracts/request-types";
import type { Request, RequestDecision, RequestStatus, RequestStep } from "../../src/contracts/requests";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { Refusal } from "../core/refusal";
import type { MakeTable } from "../core/table";
import type { Assignees, Assignment } from "./assignees";
import type { Notify } from "./notifications";
import type { Inbox, WorkItemRow } from "./work-items";

export type StepRow = Omit<RequestStep, "escalationLevel"> &
  Omit<FlowStep, keyof RequestStep> & { isSoleApprover: boolean };

export type RequestRow = Omit<Request, "entityId" | "currentStep" | "steps" | "comments"> &
  Pick<Flow, "sameApprover"> & {
    /** null: the area keeps no record of its own, and `data` is all there is. */
    entityId: string | null;
    steps: StepRow[];
    /** Employees whom the request names, by their part in it. */
    parties: Record<string, string>;
    data: unknown;
  };

/** Who does something, as the audit log wants it; null is the server itself. */
export type Actor = Pick<Asker, "user" | "session"> | null;
export type Verdict = ReasonInput & { fields?: Record<string, unknown> };

/** What a type of request is to its area, which moves no step by itself. */
export type RequestRules = {
  /** Checks the `data` that people send, and makes the area's record of it. */
  file?: (filing: { data: unknown; subjectEmployeeId: string; asker: Asker }) => Partial<Filing>;
  /** The `data` of a usual one, for tests that need any. */
  example?: object;
  /** What comes of a request that gets there. A refusal keeps it where it was. */
  on?: { [Status in RequestStatus]?: (request: RequestRow, decision?: RequestDecision) => void };
  /** Called before a step begins. `false` lets it wait, until its area says `resume`. */
  mayBegin?: (request: RequestRow, step: StepRow) => boolean;
  /** Who reads of it what its deciders see, after it is decided too. */
  handledBy?: Permission;
  /** What the last approval has to say in its `fields`. */
  fields?: (request: RequestRow) => v.GenericSchema | undefined;
  /** What its deciders see of it; otherwise its `data`. */
  context?: (request: RequestRow) => unknown;
  /** The days that the lists show. */
  dates?: (request: RequestRow) => { fromDate?: string; toDate?: string };
  /** What its employee hears of it; otherwise `request.decided`. */
  news?: (request: RequestRow, status: string) => { kind: NotificationKind; params: NotificationParams };
  /** Its name in the audit log, and the record that is written there: `leave.leaveRequest`. */
  audited?: {
    name: string;
    record: (request: RequestRow) => { id: string };
    /** Where it has words of its own: `{ approved: "decided", rejected: "decided" }`. */
    verbs?: Record<string, string>;
  };
  /** Its employee did not ask for it, and hears of it only once it is decided. */
  isAgainstEmployee?: true;
  /** It is taken or refused as it is. */
  neverReturns?: true;
};

export type Filing = Pick<RequestRow, "type" | "subjectEmployeeId"> &
  Partial<Pick<RequestRow, "variant" | "entityType" | "entityId" | "data" | "parties" | "via">> & {
    by: Actor;
    reason?: ReasonInput;
    /** What its area makes of the flow's steps. */
    arrange?: (steps: FlowStep[]) => FlowStep[];
    /** The steps of the flow that this request needs. */
    needs?: (step: FlowStep) => boolean;
    /** Tells the area's record of its request, before anybody hears of it. */
    filed?: (request: RequestRow) => void;
  };

type Parts = {
  flowOf: (type: RequestType, variant: string | null) => Flow;
  assignees: Assignees;
  inbox: Inbox;
  notify: Notify;
};

/** What can be done with a step, by what the step asks for. */
const moves = {
  approve: { action: "decide", decision: "approved", verb: "approved" },
  reject: { action: "decide", decision: "rejected", verb: "rejected" },
  return: { action: "decide", decision: "returned", verb: "returned" },
  resolve: { action: "fulfil", decision: "done", verb: "resolved" },
  acknowledge: { action: "acknowledge", decision: "done", verb: "acknowledged" },
  confirm: { action: "confirm", decision: "done", verb: "confirmed" },
} as const;
export type Move = keyof typeof moves;

export const activeStep = ({ steps }: RequestRow) => steps.find(({ status }) => status === "active");

/** One engine takes the requests of all types along the steps of their flows. */
export function makeRequests(table: MakeTable, ground: Ground, { flowOf, assignees, inbox, notify }: Parts) {
  const { clock, events, audit, employees, users, workDays } = ground;
  const requests = table<RequestRow>("requests", "REQUEST_NOT_FOUND");
  const rules = new Map<RequestType, RequestRules>();
  const rulesOf = ({ type }: Pick<RequestRow, "type">) => rules.get(type) ?? {};
  const { userOf } = assignees;

  const openItems = ({ id }: RequestRow) =>
    inbox.workItems.where(({ requestId, status }) => requestId === id && status === "open");

  /** What an item about the request shows of it. */
  function itemAbout(request: RequestRow) {
    const { nameAr = null, nameEn = null } = employees.peek(request.subjectEmployeeId) ?? {};
    const line = { params: rulesOf(request).dates?.(request) ?? {} };
    return {
      sourceModule: requestTypeRegistry[request.type].module,
      sourceType: request.entityType,
      sourceId: request.entityId ?? request.id,
      subjectEmployeeId: request.subjectEmployeeId,
      summary: { refNo: request.refNo, subject: { nameAr, nameEn }, line },
    };
  }

  /** What a notification about a step says. */
  function newsOfStep({ submittedBy, subjectEmployeeId, type }: RequestRow) {
    const nameOf = (person?: { nameAr: string | null; nameEn: string | null }) => ({
      ar: person?.nameAr ?? null,
      en: person?.nameEn ?? null,
    });
    return {
      actorName: nameOf(users.peek(submittedBy)),
      subjectName: nameOf(employees.peek(subjectEmployeeId)),
      requestTypeCode: type,
    };
  }

  /** Tells the employee how the request fares, or whoever filed it against them. */
  function tell(request: RequestRow, status: string) {
    const { news, isAgainstEmployee } = rulesOf(request);
    const reader = isAgainstEmployee ? request.submittedBy : userOf(request.subjectEmployeeId);
    if (!reader) return;
    const own = news?.(request, status);
    if (own) notify([reader], own.kind, own.params, { entityType: request.entityType, entityId: request.entityId });
    else
      notify(
        [reader],
        "request.decided",
        { status, requestTypeCode: request.type },
        { entityType: "request", entityId: request.id },
      );
  }

  /** Writes a move down: under the area's own name for it, if it has one that takes this reason. */
  function record(verb: string, request: RequestRow, by: Actor, body: Verdict = {}) {
    const { audited } = rulesOf(request);
    const isUnderway = verb === "approved" && request.status === "pending";
    const named = (name: string, word = verb) => `${name}.${word}` as AuditedAction;
    const ownAction = audited && named(audited.name, audited.verbs?.[verb]);
    const takesReason = (action: AuditedAction) =>
      action in auditedActions && (!body.reasonCode || reasonRule(action).reasonCodes.includes(body.reasonCode));
    const own = ownAction && !isUnderway && takesReason(ownAction) ? ownAction : null;
    const action = own ?? named("requests.request");
    const written = (own && audited?.record(request)) ?? {
      id: request.id,
      refNo: request.refNo,
      status: request.status,
    };
    audit(action, { by, body, requestId: request.id, about: request.subjectEmployeeId, change: () => written });
    events.publish("requests.request.changed");
    if (own) events.publish(action);
  }

  const decisionOn = (step: StepRow, decision: RequestDecision["decision"], by: Actor, body: Verdict = {}) => ({
    id: crypto.randomUUID(),
    stepNo: step.stepNo,
    requestStepId: step.id,
    decision,
    decidedBy: by?.user.id ?? null,
    onBehalf: false,
    autoClosed: false,
    reasonCode: body.reasonCode ?? null,
    reason: body.reason ?? null,
    fields: body.fields ?? {},
    createdAt: clock.now(),
  });

  const withStep = ({ steps }: RequestRow, { id }: StepRow, changes: Partial<StepRow>) =>
    steps.map((step) => (step.id === id ? { ...step, ...changes } : step));

  /** The step's items leave the inboxes, and the decision joins the others. */
  function endStep(request: RequestRow, step: StepRow, status: StepRow["status"], decision: RequestDecision) {
    const own = decision.decision === "reassigned" || decision.decision === "cancelled" ? "done" : decision.decision;
    for (const item of openItems(request)) {
      const isTheirs = own === "withdrawn" || (decision.decidedBy && inbox.isFor(item, decision.decidedBy));
      inbox.close(item, isTheirs ? own : "resolved_elsewhere", decision.decidedBy);
    }
    const steps = withStep(request, step, { status, closedAt: clock.now() });
    return requests.set(request.id, { steps, decisions: [...request.decisions, decision] });
  }

  /** Brings the request to a status; its area does what follows from that. */
  function settle(request: RequestRow, status: RequestStatus, decision?: RequestDecision) {
    const isOpen = status === "pending" || status === "returned";
    const settled = requests.set(request.id, { status, closedAt: isOpen ? null : clock.now() });
    rulesOf(settled).on?.[status]?.(settled, decision);
    return settled;
  }

  /** The decision's fields, or null when they are not all there. */
  function checkedFields(request: RequestRow, fields: Verdict["fields"] = {}) {
    const schema = rulesOf(request).fields?.(request);
    if (!schema) return fields;
    const { success, output } = v.safeParse(schema, fields);
    return success ? (output as typeof fields) : null;
  }
  const isLast = ({ steps }: RequestRow, { stepNo }: StepRow) =>
    !steps.some((step) => step.stepNo > stepNo && step.status === "waiting");

  function start(request: RequestRow, step: StepRow, { people, ...assigned }: Assignment) {
    const dueAt = step.sla && workDays.deadline(step.sla);
    const steps = withStep(request, step, { ...assigned, status: "active", activatedAt: clock.now(), dueAt });
    const begun = requests.set(request.id, { steps });
    const raise = (owner: Partial<WorkItemRow>) =>
      inbox.raise({
        ...itemAbout(begun),
        ...owner,
        kind: "step",
        requestId: request.id,
        requestType: request.type,
        titleKey: `inbox.${request.type}.${step.action}`,
        dueAt,
      });
    const subject = userOf(request.subjectEmployeeId) ?? "";
    const { workQueueId } = assigned;
    const shared = workQueueId && raise({ workQueueId, exceptUserId: people.includes(subject) ? null : subject });
    for (const userId of people)
      notify([userId], "workItem.awaiting", newsOfStep(begun), { workItemId: (shared || raise({ userId })).id });
    return begun;
  }

  /** Opens the next step that somebody has to do, or ends the request after its last. */
  function goOn(request: RequestRow, decision?: RequestDecision): RequestRow {
    const step = request.steps.find(({ status }) => status === "waiting");
    if (!step) {
      const settled = settle(request, decision?.decision === "done" ? "completed" : "approved", decision);
      tell(settled, settled.status);
      return settled;
    }
    if (rulesOf(request).mayBegin?.(request, step) === false) return request;
    const assignment = assignees.assign(request, step);
    if (!assignment) {
      const steps = withStep(request, step, { status: "skipped" });
      return goOn(requests.set(request.id, { steps }), decision);
    }
    // Whoever has approved before need not do it twice.
    const before = request.decisions.filter(
      ({ decision, decidedBy }) => decision === "approved" && decidedBy && assignment.people.includes(decidedBy),
    );
    const same = request.sameApprover === "auto_close" && step.action === "decide" && before.at(-1);
    if (same && (!isLast(request, step) || checkedFields(request, same.fields))) {
      const counted = { ...decisionOn(step, "approved", null), ...same, id: crypto.randomUUID(), autoClosed: true };
      const { stepNo, id: requestStepId } = step;
      return goOn(endStep(request, step, "approved", { ...counted, stepNo, requestStepId }), counted);
    }
    if (decision) tell(request, "step_approved");
    return start(request, step, assignment);
  }

  const submit = ({
    by,
    reason,
    needs = () => true,
    arrange = (steps) => steps,
    filed,
    variant = null,
    ...filing
  }: Filing) =>
    table.atomically(() => {
      const { steps, sameApprover } = flowOf(filing.type, variant);
      const submitter = users.peek(by?.user.id);
      const refNo = `R-${clock.today().slice(0, 4)}-${String(requests.all().length + 1).padStart(4, "0")}`;
      const request = requests.add({
        entityType: "request",
        entityId: null,
        data: null,
        parties: {},
        via: "screen",
        ...filing,
        variant,
        sameApprover,
        refNo,
        submittedBy: submitter?.id ?? null,
        onBehalf: submitter?.employeeId !== filing.subjectEmployeeId,
        status: "pending",
        submittedAt: clock.now(),
        closedAt: null,
        decisions: [],
        steps: arrange(steps).map((step, index) => ({
          ...step,
          id: crypto.randomUUID(),
          stepNo: index + 1,
          status: needs(step) ? "waiting" : "skipped",
          assigneeKind: null,
          assigneeUserId: null,
          workQueueId: null,
          assigneePermissions: null,
          usedFallback: false,
          isSoleApprover: false,
          activatedAt: null,
          dueAt: null,
          closedAt: null,
        })),
      });
      filed?.(request);
      record("submitted", request, by, reason);
      return goOn(request);
    });

  const end = (request: RequestRow, status: "withdrawn" | "cancelled", by: Actor, body?: Verdict) =>
    table.atomically(() => {
      const isOpen = request.status === "pending" || request.status === "returned";
      const step =
        request.steps.find((one) => one.status === "active" || one.status === "returned") ??
        request.steps.find((one) => one.status === "waiting");
      if (!isOpen || !step) throw new Refusal("REQUEST_INVALID_TRANSITION");
      inbox.closeTasks(request.id, "withdrawn", by?.user.id ?? null);
      const decision = decisionOn(step, status, by, body);
      const moved = settle(
        endStep(request, step, step.status === "returned" ? "returned" : "skipped", decision),
        status,
        decision,
      );
      record(status, moved, by, body);
      return moved;
    });

  return {
    all: requests,
    rulesOf,
    openItems,
    itemAbout,
    newsOfStep,
    /** Says what the requests of a type are to their area. */
    define: (type: RequestType, own: RequestRules) => {
      rules.set(type, own);
    },

    submit,

    /** Files a request as people do: its area checks what it says and keeps its own record. Seeds and tests do it so too. */
    file: ({ by, data, ...filing }: Filing & { by: Asker }) =>
      table.atomically(() => {
        const { subjectEmployeeId } = filing;
        const own = rulesOf(filing).file?.({ data, subjectEmployeeId, asker: by });
        return submit({ by, data, ...filing, ...own });
      }),

    /** Does what the active step asks for. */
    decide: (request: RequestRow, move: Move, by: Actor, body: Verdict = {}) =>
      table.atomically(() => {
        const step = activeStep(request);
        const { action, decision: name, verb } = moves[move];
        if (step?.action !== action) throw new Refusal("REQUEST_INVALID_TRANSITION");
        if (move === "return" && rulesOf(request).neverReturns) throw new Refusal("REQUEST_RETURN_NOT_ALLOWED");
        if (move === "approve" && step.isSoleApprover && !body.reason) throw new Refusal("REASON_REQUIRED");
        const fields = checkedFields(request, body.fields);
        if (move === "approve" && !fields && isLast(request, step))
          throw new Refusal("REQUEST_DECISION_FIELDS_REQUIRED");

        const isTheirs = openItems(request).some(
          (item) => item.kind === "step" && inbox.isFor(item, by?.user.id ?? ""),
        );
        const decision = { ...decisionOn(step, name, by, { ...body, fields: fields ?? {} }), onBehalf: !isTheirs };
        const ended = endStep(request, step, name, decision);
        const isStopped = name === "rejected" || name === "returned";
        const moved = isStopped ? settle(ended, name, decision) : goOn(ended, decision);
        if (isStopped) tell(moved, name);
        if (name === "returned")
          inbox.raise({
            ...itemAbout(moved),
            sourceType: "request",
            sourceId: moved.id,
            titleKey: "inbox.request.returned",
            userId: moved.submittedBy,
          });
        record(verb, moved, by, body);
        return moved;
      }),

    /** Sends a returned request again: to the step that gave it back. */
    resubmit: (request: RequestRow, by: Actor) =>
      table.atomically(() => {
        const step = request.steps.find(({ status }) => status === "returned");
        if (request.status !== "returned" || !step) throw new Refusal("REQUEST_INVALID_TRANSITION");
        inbox.closeTasks(request.id, "done", by?.user.id ?? null);
        const steps = withStep(request, step, { status: "waiting", closedAt: null });
        const moved = goOn(settle(requests.set(request.id, { steps }), "pending"));
        record("resubmitted", moved, by);
        return moved;
      }),

    /** Takes an open request back. */
    withdraw: (request: RequestRow, by: Actor) => end(request, "withdrawn", by),

    /** Ends an open request for its area. */
    callOff: (request: RequestRow, by: Actor, body: Verdict) => end(request, "cancelled", by, body),

    /** Begins the step that its area has let wait. */
    resume: (request: RequestRow) => table.atomically(() => goOn(request)),

    /** Opens an answered request again, for whoever answered it. */
    reopen: (request: RequestRow, by: Actor) =>
      table.atomically(() => {
        const step = request.steps.filter(({ status }) => status === "done").at(-1);
        if (request.status !== "completed" || !step) throw new Refusal("REQUEST_INVALID_TRANSITION");
        const steps = withStep(request, step, { status: "waiting", closedAt: null });
        const moved = goOn(settle(requests.set(request.id, { steps }), "pending"));
        record("reopened", moved, by);
        return moved;
      }),

    /** Undoes an approved request, for its area. `verb` is the area's word for it in the audit log. */
    cancel: (request: RequestRow, by: Actor, verb = "cancelled", body: Verdict = {}) =>
      table.atomically(() => {
        const step = request.steps.filter(({ status }) => status === "approved").at(-1);
        if (request.status !== "approved" || !step) throw new Refusal("REQUEST_INVALID_TRANSITION");
        const decision = decisionOn(step, "cancelled", by, body);
        const decided = requests.set(request.id, { decisions: [...request.decisions, decision] });
        const moved = settle(decided, "cancelled", decision);
        record(verb, moved, by, body);
        return moved;
      }),
  };
}
export type Requests = ReturnType<typeof makeRequests>;
