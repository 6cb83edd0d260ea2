import type * as v from "valibot";
import { ReasonInput } from "../../src/contracts/body";
import { requestTypeRegistry } from "../../src/contracts/request-types";
import { BulkDecisionResult, Request, RequestComment, WorkItemContext } from "../../src/contracts/requests";
import {
  BulkDecisionInput,
  ConfirmRequest,
  DecideRequest,
  MyRequestCommentInput,
  MyRequestInput,
  RequestCommentInput,
  RequestInput,
  RequestListQuery,
  ResolveRequest,
} from "../../src/contracts/requests-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Company } from "../company";
import type { Asker } from "../core/access";
import { dayOf } from "../core/clock";
import { takePage } from "../core/paging";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import { activeStep, type Move, type RequestRow } from "./engine";

type Comment = v.InferOutput<typeof RequestCommentInput>;

export function requestRoutes(route: Route, company: Company) {
  const { atomically, awayUntil, clock, audit, comments, events, files, inbox, notify } = company;
  const { readers, requests, setting, userOf, users } = company;
  const { find, isRequester, mayDecide, mayRead, seesInternal, shown, toDecide } = readers;

  const listed = (asker: Asker, rows: RequestRow[], query: v.InferOutput<typeof RequestListQuery>) => {
    const { type, status, subjectEmployeeId, from = "", to = "9", awaitingMe, ...page } = query;
    const found = rows
      .filter((row) => !type || row.type === type)
      .filter((row) => !status || row.status === status)
      .filter((row) => !subjectEmployeeId || row.subjectEmployeeId === subjectEmployeeId)
      .filter(({ createdAt }) => dayOf(createdAt) >= from && dayOf(createdAt) <= to)
      .filter((row) => !awaitingMe || mayDecide(asker, row))
      .sort((one, other) => other.createdAt.localeCompare(one.createdAt));
    const { data, nextCursor } = takePage(found, page);
    return { data: data.map((row) => shown(asker, row)), nextCursor };
  };

  route("GET /me/requests", {
    query: RequestListQuery,
    answer: pageOf(Request),
    handle: ({ asker, query }) =>
      listed(
        asker,
        requests.all.where((row) => isRequester(asker, row)),
        query,
      ),
  });
  route("GET /requests", {
    query: RequestListQuery,
    answer: pageOf(Request),
    handle: ({ asker, query }) =>
      listed(
        asker,
        requests.all.where((row) => mayRead(asker, row)),
        query,
      ),
  });
  for (const call of ["GET /me/requests/:id", "GET /requests/:id"] as const)
    route(call, { answer: Request, handle: ({ asker, params }) => shown(asker, find(asker, params.id)) });

  function file(asker: Asker, { type, data, reasonCode, reason, ...filing }: v.InferOutput<typeof RequestInput>) {
    if (!filing.submit) throw wrongField("submit", "INVALID_VALUE"); // nobody keeps drafts here
    const subjectEmployeeId = filing.subjectEmployeeId ?? asker.employeeId;
    if (!subjectEmployeeId) throw wrongField("subjectEmployeeId", "REQUIRED");
    if (requestTypeRegistry[type].ownEndpoints) throw wrongField("type", "INVALID_VALUE");
    if (setting("disabledRequestTypes").includes(type)) throw new Refusal("REQUEST_TYPE_DISABLED");
    asker.demand("request.create", subjectEmployeeId);
    return requests.file({ by: asker, type, subjectEmployeeId, data, reason: { reasonCode, reason } });
  }

  route("POST /me/requests", {
    body: MyRequestInput,
    answer: Request,
    handle: ({ asker, body }) => shown(asker, file(asker, body)),
  });

  route("POST /requests", {
    body: RequestInput,
    answer: Request,
    handle: ({ asker, body }) =>
      atomically(() => {
        const request = file(asker, body);
        if (!body.approveNow) return shown(asker, request);
        // The right to decide is what counts here: the step may be somebody else's.
        if (request.subjectEmployeeId === asker.employeeId) throw new Refusal("REQUEST_STEP_NOT_ALLOWED");
        asker.demand("approval.decide", request.subjectEmployeeId);
        const { fields, reason } = body;
        return shown(asker, requests.decide(request, "approve", asker, { fields, reason }));
      }),
  });

  const decision = <Body>(move: Move, body: v.GenericSchema<unknown, Body>) =>
    route(`POST /requests/:id/${move}`, {
      body,
      answer: Request,
      handle: ({ asker, params, ifMatch, body }) =>
        shown(asker, requests.decide(toDecide(asker, params.id, ifMatch), move, asker, body as object)),
    });
  decision("approve", DecideRequest);
  decision("reject", DecideRequest);
  decision("return", DecideRequest);
  decision("acknowledge", ReasonInput);

  route("POST /requests/:id/confirm", {
    body: ConfirmRequest,
    answer: Request,
    handle: ({ asker, params, ifMatch, body: { actualToDate, ...reason } }) => {
      const fields = actualToDate ? { actualToDate } : {};
      return shown(
        asker,
        requests.decide(toDecide(asker, params.id, ifMatch), "confirm", asker, { ...reason, fields }),
      );
    },
  });

  route("POST /requests/:id/resolve", {
    body: ResolveRequest,
    answer: Request,
    handle: ({ asker, params, ifMatch, body }) => {
      const request = toDecide(asker, params.id, ifMatch);
      return atomically(() => {
        const resolved = requests.decide(request, "resolve", asker);
        write(asker, request, { body: body.comment, visibility: "requester" });
        return shown(asker, resolved);
      });
    },
  });

  route("POST /requests/bulk-decide", {
    body: BulkDecisionInput,
    answer: BulkDecisionResult,
    handle: ({ asker, body: { items, decision, ...reason } }) => ({
      data: items.map(({ requestId, version }) => {
        try {
          requests.decide(toDecide(asker, requestId, version), decision, asker, reason);
          return { requestId, outcome: "decided" as const };
        } catch (error) {
          if (!(error instanceof Refusal)) throw error;
          return { requestId, outcome: "failed" as const, code: error.code };
        }
      }),
    }),
  });

  for (const move of ["withdraw", "resubmit"] as const)
    route(`POST /me/requests/:id/${move}`, {
      answer: Request,
      handle: ({ asker, params, ifMatch }) => {
        const request = find(asker, params.id);
        if (!isRequester(asker, request)) throw new Refusal("FORBIDDEN");
        return shown(asker, requests[move](requests.all.expect(params.id, ifMatch), asker));
      },
    });

  function write(asker: Asker, request: RequestRow, { attachmentFileIds = [], ...text }: Comment) {
    if (text.visibility === "internal" && !seesInternal(asker, request)) throw new Refusal("FORBIDDEN");
    const authorUserId = asker.user.id;
    const comment = comments.add({ ...text, requestId: request.id, authorUserId, attachmentFileIds });
    files.attach(attachmentFileIds, "request_attachment", comment.id, authorUserId);
    audit("requests.requestComment.added", { by: asker, about: request.subjectEmployeeId, change: () => comment });
    return comment;
  }

  /** Writes a comment, and tells those on the other side of the request. */
  function comment(asker: Asker, request: RequestRow, body: Comment) {
    const { requestId, version, updatedAt, ...written } = atomically(() => write(asker, request, body));
    const employee = readers.employeeKnows(request) && userOf(request.subjectEmployeeId);
    const requesters = body.visibility === "internal" ? [] : [request.submittedBy, employee];
    const concerned = [...requesters, ...requests.openItems(request).flatMap(inbox.peopleOf)];
    const { user } = asker;
    notify(
      concerned.flatMap((id) => (id && id !== user.id ? id : [])),
      "request.commented",
      { actorName: { ar: user.nameAr, en: user.nameEn }, requestTypeCode: request.type },
      { entityType: "request", entityId: request.id },
    );
    events.publish("requests.request.commented");
    return written;
  }

  route("POST /me/requests/:id/comments", {
    body: MyRequestCommentInput,
    answer: RequestComment,
    handle: ({ asker, params, body }) => comment(asker, find(asker, params.id), { ...body, visibility: "requester" }),
  });
  route("POST /requests/:id/comments", {
    body: RequestCommentInput,
    answer: RequestComment,
    handle: ({ asker, params, body }) => comment(asker, find(asker, params.id), body),
  });

  route("GET /requests/:id/context", {
    answer: WorkItemContext,
    handle: ({ asker, params }) => {
      const request = find(asker, params.id);
      const { type, subjectEmployeeId, steps, decisions } = request;
      const { handledBy } = requests.rulesOf(request);
      if (!handledBy || !asker.may(handledBy, subjectEmployeeId)) {
        if (request.status !== "pending") throw new Refusal("REQUEST_INVALID_TRANSITION");
        if (!mayDecide(asker, request)) throw new Refusal("REQUEST_STEP_NOT_ALLOWED");
      }
      const step = activeStep(request);
      const year = clock.today().slice(0, 4);
      const others = requests.all.where(
        (one) => one.id !== request.id && one.type === type && one.subjectEmployeeId === subjectEmployeeId,
      );
      const thisYear = others.filter(({ createdAt }) => dayOf(createdAt).startsWith(year));
      return {
        requestId: request.id,
        type,
        general: {
          steps: steps.map(({ id, stepNo, key, status }) => {
            const decided = decisions.filter(({ requestStepId }) => requestStepId === id).at(-1);
            const { decidedBy = null, createdAt: decidedAt = null, onBehalf = false } = decided ?? {};
            return { stepNo, key, status, decidedBy, decidedAt, onBehalf };
          }),
          waitingSince: step?.activatedAt ?? null,
          dueAt: step?.dueAt ?? null,
          overdue: (step?.dueAt ?? "9") < clock.now(),
          requesterHistory: {
            sameTypeThisYear: thisYear.length,
            rejectedThisYear: thisYear.filter(({ status }) => status === "rejected").length,
            lastDecidedAt:
              others
                .flatMap(({ closedAt }) => closedAt ?? [])
                .sort()
                .at(-1) ?? null,
          },
          assigneeAway: awayUntil(users.peek(step?.assigneeUserId)?.employeeId),
        },
        specific: requests.rulesOf(request).context?.(request) ?? request.data,
      };
    },
  });
}
