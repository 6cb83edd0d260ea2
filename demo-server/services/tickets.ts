/*
 * Keeps tickets beside the requests that carry them, with the categories that decide which queue
 * answers. Filing adds the ticket, sends the request's steps to the category's queue, and links
 * the two by id. From then on the request's events set the ticket's status and times: completion
 * resolves it, withdrawal closes it, and a return to pending opens it again. The routes list
 * categories, reopen a request and change a priority.
 */
import type * as v from "valibot";
import { Ticket, TicketCategory } from "../../src/contracts/tickets";
import { SetTicketPriority, TicketCategoryQuery, TicketInput } from "../../src/contracts/tickets-bodies";
import { listOf, record } from "../../src/contracts/values";
import type { Company } from "../company";
import { checked, Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import type { Fields, MakeTable } from "../core/table";
import type { WithPayroll } from "../payroll/area";
import type { RequestRow } from "../requests/engine";

type Asked = v.InferOutput<typeof TicketInput>;

/** Questions to HR: each category has the people who answer it. */
export function setUpTickets(table: MakeTable, company: WithPayroll) {
  const { clock, requests, workQueues } = company;
  const queueOf = (code: string) => workQueues.find((queue) => queue.code === code)?.id ?? "";
  // Categories go to the HR desk unless another queue is named, as `expenses` does. They share the
  // same targets: four hours to respond, two working days to resolve.
  const category = (code: string, nameAr: string, nameEn: string, queue = "hr_desk"): Fields<TicketCategory> => ({
    code,
    nameAr,
    nameEn,
    workQueueId: queueOf(queue),
    responseTarget: { value: 4, unit: "hours" },
    resolutionTarget: { value: 2, unit: "working_days" },
    allowAttachments: true,
    active: true,
    isSystem: true,
    archivedAt: null,
  });
  // `parking` spreads a normal category and then switches it off, so filing under it is refused.
  // The filing example below picks a category by its place, so a new order changes which one it
  // uses.
  const ticketCategories = table<TicketCategory>("ticket-categories", "TICKET_CATEGORY_NOT_FOUND", [
    category("general", "سؤال عام", "General question"),
    category("payslip", "قسيمة الراتب", "Payslip"),
    category("insurance", "التأمينات والتأمين الصحي", "Insurance"),
    category("attendance", "الدوام والبصمة", "Attendance and punches"),
    category("expenses", "مصاريف وتعويضات", "Expenses", "finance"),
    { ...category("parking", "مواقف السيارات", "Parking"), isSystem: false, active: false },
  ]);
  const tickets = table<Ticket>("tickets", "REQUEST_NOT_FOUND");
  const ticketOf = ({ entityId }: RequestRow) => tickets.get(entityId ?? "");

  requests.define("ticket", {
    file: (filing) => {
      const { data } = checked(record({ data: TicketInput }), filing) as { data: Asked };
      const { code, active, archivedAt, workQueueId, resolutionTarget } = ticketCategories.get(data.ticketCategoryId);
      // A category that is switched off or archived is refused with the code for an unknown one.
      if (!active || archivedAt) throw new Refusal("TICKET_CATEGORY_NOT_FOUND");
      // Attachments default to none and are replaced by those filed. The fields after the data are
      // fixed, so a filing cannot choose its own priority or status.
      const ticket = tickets.add({
        attachmentFileIds: [],
        ...data,
        requestId: "",
        employeeId: filing.subjectEmployeeId,
        priority: "normal",
        status: "open",
        firstResponseAt: null,
        resolvedAt: null,
        closedAt: null,
        reopenCount: 0,
      });
      return {
        data,
        variant: code,
        entityType: "ticket",
        entityId: ticket.id,
        // Each step keeps its other fields, but its resolver becomes the category's queue and its
        // time limit the resolution target. Both come from the category as it is at filing.
        arrange: (steps) =>
          steps.map((step) => ({ ...step, resolver: { kind: "queue", workQueueId }, sla: resolutionTarget })),
        // The request gets its id after the ticket exists, so the link back is written here.
        filed: ({ id: requestId }) => void tickets.set(ticket.id, { requestId }),
      };
    },
    example: { ticketCategoryId: ticketCategories.idAt(1), subject: "?", body: "?" },
    on: {
      // A ticket resolved without an earlier response counts the resolution as its first response;
      // a time already set is kept.
      completed: (request) => {
        const now = clock.now();
        const { id, firstResponseAt } = ticketOf(request);
        tickets.set(id, { status: "resolved", resolvedAt: now, firstResponseAt: firstResponseAt ?? now });
      },
      withdrawn: (request) => void tickets.set(ticketOf(request).id, { status: "closed", closedAt: clock.now() }),
      // Reopening clears the resolution time and raises the count, from 0 to 1 the first time. The
      // first response stays as it was.
      pending: (request) => {
        const { id, reopenCount } = ticketOf(request);
        tickets.set(id, { status: "open", resolvedAt: null, reopenCount: reopenCount + 1 });
      },
    },
    // The count covers the same employee's open tickets, this one included: with one other still
    // open it is two.
    context: (request) => {
      const ticket = ticketOf(request);
      const open = tickets.where(({ employeeId, status }) => employeeId === ticket.employeeId && status === "open");
      return { ticket, openTickets: open.length };
    },
    handledBy: "ticket.handle",
    neverReturns: true,
  });
  return { ticketCategories, tickets };
}

export function ticketRoutes(route: Route, company: Company) {
  const { audit, clock, readers, requests, setting, ticketCategories, tickets } = company;
  const ticketOf = ({ entityId }: RequestRow) => tickets.get(entityId ?? "");

  route("GET /ticket-categories", {
    query: TicketCategoryQuery,
    answer: listOf(TicketCategory),
    // Archived categories appear on request. Inactive ones such as `parking` are listed either
    // way, because `active` is not looked at.
    handle: ({ query: { includeArchived } }) => ({
      data: ticketCategories.where(({ archivedAt }) => includeArchived || !archivedAt),
    }),
  });

  route("POST /me/requests/:id/reopen", {
    answer: Ticket,
    handle: ({ asker, params, ifMatch }) => {
      // The asker must first be able to find the request; then `ifMatch` is checked against the
      // request's row, not the ticket's.
      const request = requests.all.expect(readers.find(asker, params.id).id, ifMatch);
      if (request.type !== "ticket" || !readers.isRequester(asker, request)) throw new Refusal("FORBIDDEN");
      // A negative span looks back from now. With a setting of 7, a request closed exactly seven
      // days ago can still be reopened, and one closed a moment earlier cannot. A request without
      // a closing time passes this check.
      const lastDay = clock.after(-setting("ticketReopenDays") * 86_400_000);
      if (request.closedAt && request.closedAt < lastDay) throw new Refusal("TICKET_REOPEN_EXPIRED");
      // The ticket is looked up after the reopening, so the answer is read once the request has
      // moved.
      return ticketOf(requests.reopen(request, asker));
    },
  });

  /** By the id of the ticket's request. */
  route("POST /tickets/:id/priority", {
    needs: "ticket.handle",
    body: SetTicketPriority,
    answer: Ticket,
    handle: ({ asker, params, ifMatch, body }) => {
      const request = readers.find(asker, params.id);
      // The priority can change while the request is pending, not once it is resolved or
      // withdrawn.
      if (request.status !== "pending") throw new Refusal("REQUEST_INVALID_TRANSITION");
      // Here `ifMatch` belongs to the ticket's row, although the id in the path is the request's.
      const before = tickets.expect(ticketOf(request).id, ifMatch);
      const change = () => tickets.set(before.id, body);
      return audit("requests.ticket.priorityChanged", { by: asker, before, change });
    },
  });
}
