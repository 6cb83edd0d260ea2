import type { Permission } from "../../src/contracts/permissions";
import type { Request, RequestComment } from "../../src/contracts/requests";
import type { Asker } from "../core/access";
import { Refusal } from "../core/refusal";
import type { Stored, Table } from "../core/table";
import { activeStep, type RequestRow, type Requests } from "./engine";
import type { Lateness } from "./lateness";
import type { Inbox } from "./work-items";

export type CommentRow = Stored & RequestComment & { requestId: string };

type Parts = { requests: Requests; comments: Table<CommentRow>; inbox: Inbox; lateness: Lateness };

/** Who may see a request, and who may decide it. */
export function makeReaders({ requests, comments, inbox, lateness }: Parts) {
  const { all, openItems, rulesOf } = requests;

  const isAbout = (asker: Asker, { subjectEmployeeId }: RequestRow) => asker.employeeId === subjectEmployeeId;

  /** What was filed against an employee is kept from them until it is decided. */
  const employeeKnows = ({ type, status }: RequestRow) =>
    !rulesOf({ type }).isAgainstEmployee || status === "approved" || status === "completed";

  /** The employee whom it is about, or whoever filed it. */
  const isRequester = (asker: Asker, request: RequestRow) =>
    request.submittedBy === asker.user.id || (isAbout(asker, request) && employeeKnows(request));

  /** Whoever has or had one of its steps. */
  const hadStep = (asker: Asker, { id, decisions }: RequestRow) =>
    decisions.some(({ decidedBy }) => decidedBy === asker.user.id) ||
    inbox.workItems.find((item) => item.requestId === id && inbox.isFor(item, asker.user.id)) !== undefined;

  /** The holder of the active step; of a queue's step, whoever has taken it, or any member. */
  function mayDecide(asker: Asker, request: RequestRow) {
    const own = openItems(request).filter((item) => inbox.isFor(item, asker.user.id));
    if (own.length) return own.some(({ claimedBy }) => claimedBy === null || claimedBy === asker.user.id);
    const permissions = activeStep(request)?.decidePermissions ?? [];
    return (
      !isAbout(asker, request) && permissions.some((one) => asker.may(one as Permission, request.subjectEmployeeId))
    );
  }

  /** Internal comments are between those who decide. */
  const seesInternal = (asker: Asker, request: RequestRow) => !isAbout(asker, request) && hadStep(asker, request);

  const mayRead = (asker: Asker, request: RequestRow) =>
    isRequester(asker, request) ||
    hadStep(asker, request) ||
    ((!isAbout(asker, request) || employeeKnows(request)) && asker.may("request.read", request.subjectEmployeeId));

  /** A request that does not exist for this reader is not found. */
  function find(asker: Asker, id: string) {
    const request = all.get(id);
    if (!mayRead(asker, request)) throw new Refusal("REQUEST_NOT_FOUND");
    return request;
  }

  return {
    employeeKnows,
    isRequester,
    mayDecide,
    mayRead,
    find,
    /** The request that somebody wants to decide, as they have last read it. */
    toDecide: (asker: Asker, id: string, version: number) => {
      const request = all.expect(find(asker, id).id, version);
      if (request.status !== "pending") throw new Refusal("REQUEST_INVALID_TRANSITION");
      if (!mayDecide(asker, request)) throw new Refusal("REQUEST_STEP_NOT_ALLOWED");
      return request;
    },
    seesInternal,

    shown(asker: Asker, row: RequestRow): Request {
      const { sameApprover, parties, data, ...request } = row;
      const seesAll = seesInternal(asker, row);
      return {
        ...request,
        entityId: request.entityId ?? request.id,
        currentStep: activeStep(row)?.stepNo ?? null,
        steps: request.steps.map((step) => {
          const { resolver, fallback, sla, escalation, decidePermissions, isSoleApprover, ...own } = step;
          return { ...own, escalationLevel: lateness.escalationsOf(step).length };
        }),
        comments: comments
          .where(({ requestId }) => requestId === request.id)
          .filter(
            ({ visibility, authorUserId }) => seesAll || visibility === "requester" || authorUserId === asker.user.id,
          )
          .map(({ requestId, version, updatedAt, ...comment }) => comment),
      };
    },
  };
}
export type Readers = ReturnType<typeof makeReaders>;
