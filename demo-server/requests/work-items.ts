import { InboxCounts } from "../../src/contracts/frame";
import { pageOf } from "../../src/contracts/values";
import { RequestCountsByType, WorkItem } from "../../src/contracts/work-items";
import { WorkItemListQuery } from "../../src/contracts/work-items-bodies";
import type { WorkQueue } from "../../src/contracts/work-queues";
import type { Company, Ground } from "../company";
import { takePage } from "../core/paging";
import { Refusal } from "../core/refusal";
import type { Route } from "../core/server";
import type { Fields, MakeTable, Stored, Table } from "../core/table";

/** It belongs to one person, or to the members of a queue. */
export type WorkItemRow = Stored &
  Omit<WorkItem, "overdue"> & {
    userId: string | null;
    workQueueId: string | null;
    /** A queue's member who may not work on this one: it is about them. */
    exceptUserId: string | null;
    closedBy: string | null;
  };

type Resolution = NonNullable<WorkItem["resolution"]>;
export type NewTask = Pick<WorkItem, "sourceModule" | "sourceType" | "sourceId" | "titleKey"> &
  Partial<Fields<WorkItemRow>>;

export function makeInbox(table: MakeTable, { events }: Ground, workQueues: Table<WorkQueue>) {
  const workItems = table<WorkItemRow>("work-items", "WORK_ITEM_NOT_FOUND");

  const peopleOf = ({ userId, workQueueId, exceptUserId }: WorkItemRow) =>
    userId ? [userId] : workQueues.get(workQueueId ?? "").memberUserIds.filter((id) => id !== exceptUserId);
  const isFor = (item: WorkItemRow, who: string) => peopleOf(item).includes(who);

  const close = (item: WorkItemRow, resolution: Resolution, by: string | null) =>
    workItems.set(item.id, {
      status: resolution === "withdrawn" || resolution === "expired" ? "cancelled" : "done",
      resolution,
      closedBy: by,
    });

  return {
    workItems,
    peopleOf,
    isFor,
    close,
    /** Puts something into an inbox: a step of a request, or a task of any area. */
    raise: (item: NewTask) => {
      events.publish("requests.workItem.created");
      return workItems.add({
        kind: "task",
        category: "action",
        requestId: null,
        requestType: null,
        subjectEmployeeId: null,
        params: {},
        summary: null,
        dueAt: null,
        responseDueAt: null,
        escalationLevel: 0,
        claimedBy: null,
        closableByUser: false,
        status: "open",
        resolution: null,
        userId: null,
        workQueueId: null,
        exceptUserId: null,
        closedBy: null,
        ...item,
      });
    },
    /** Ends an area's tasks about a record, once what they asked for has happened. */
    closeTasks: (sourceId: string, resolution: Resolution, by: string | null) => {
      for (const item of workItems.where((row) => row.sourceId === sourceId && row.kind === "task"))
        if (item.status === "open") close(item, resolution, by);
    },
  };
}
export type Inbox = ReturnType<typeof makeInbox>;

export function workItemRoutes(route: Route, { clock, audit, events, inbox }: Company) {
  const { workItems, isFor, close } = inbox;

  const isOverdue = ({ status, dueAt }: WorkItemRow) => status === "open" && dueAt !== null && dueAt < clock.now();
  const shown = (item: WorkItemRow): WorkItem => ({ ...item, overdue: isOverdue(item) });

  /** A step leaves the inbox of whoever has decided it; others may still look how it ended. */
  const isMine = (item: WorkItemRow, who: string) =>
    isFor(item, who) && (item.status === "open" || item.kind === "task" || item.closedBy !== who);
  const openOf = (who: string) => workItems.where((item) => item.status === "open" && isMine(item, who));
  const find = (id: string, who: string) => {
    const item = workItems.get(id);
    if (!isMine(item, who)) throw new Refusal("WORK_ITEM_NOT_FOUND");
    return item;
  };

  route("GET /me/work-items", {
    query: WorkItemListQuery,
    answer: pageOf(WorkItem),
    handle: ({ asker, query: { status, category, kind, requestType, overdue, claimed, groupBy, ...page } }) => {
      const who = asker.user.id;
      const rows = workItems
        .where((item) => isMine(item, who))
        .filter((item) => !status || item.status === status)
        .filter((item) => !category || item.category === category)
        .filter((item) => !kind || item.kind === kind)
        .filter((item) => !requestType || item.requestType === requestType)
        .filter((item) => overdue === undefined || isOverdue(item) === overdue)
        .filter((item) => !claimed || item.claimedBy === (claimed === "mine" ? who : null))
        .sort((one, other) => urgency(one).localeCompare(urgency(other)));
      const { data, nextCursor } = takePage(rows, page);
      return { data: data.map(shown), nextCursor };
    },
  });

  route("GET /me/work-items/counts", {
    answer: InboxCounts,
    handle: ({ asker }) => {
      const open = openOf(asker.user.id);
      const count = (test: (item: WorkItemRow) => boolean) => open.filter(test).length;
      const isWithAnother = ({ claimedBy }: WorkItemRow) => claimedBy !== null && claimedBy !== asker.user.id;
      return {
        info: count(({ category }) => category === "info"),
        action: count(({ category }) => category === "action"),
        urgent: count(({ category }) => category === "urgent"),
        overdue: count(isOverdue),
        decide: count((item) => tabOf(item) === "decide"),
        todo: count((item) => tabOf(item) === "todo"),
        desk: count((item) => tabOf(item) === "desk"),
        waiting: count((item) => tabOf(item) !== "info" && !(tabOf(item) === "desk" && isWithAnother(item))),
      };
    },
  });

  route("GET /me/work-items/groups", {
    answer: RequestCountsByType,
    handle: ({ asker }) => {
      const counts = new Map<WorkItem["requestType"], number>();
      for (const item of openOf(asker.user.id))
        if (tabOf(item) === "decide") counts.set(item.requestType, (counts.get(item.requestType) ?? 0) + 1);
      return { data: Array.from(counts, ([requestType, count]) => ({ requestType, count })) };
    },
  });

  route("GET /me/work-items/:id", {
    answer: WorkItem,
    handle: ({ asker, params }) => shown(find(params.id, asker.user.id)),
  });

  const move = (name: "claim" | "release" | "done", act: (item: WorkItemRow, who: string) => WorkItemRow) =>
    route(`POST /me/work-items/:id/${name}`, {
      answer: WorkItem,
      handle: ({ asker, params, ifMatch }) => {
        const before = find(params.id, asker.user.id);
        if (before.status !== "open") throw new Refusal("WORK_ITEM_INVALID_TRANSITION");
        const change = () => act(before, asker.user.id);
        if (name !== "claim" || before.claimedBy === null) workItems.expect(params.id, ifMatch);
        const moved = audit(`requests.workItem.${moves[name]}`, { by: asker, before, change });
        events.publish("requests.workItem.changed");
        return shown(moved);
      },
    });

  move("claim", (item, who) => {
    if (!item.workQueueId) throw new Refusal("WORK_ITEM_NOT_CLAIMABLE");
    if (item.claimedBy) throw new Refusal("WORK_ITEM_ALREADY_CLAIMED");
    return workItems.set(item.id, { claimedBy: who });
  });
  move("release", (item, who) => {
    if (item.claimedBy !== who) throw new Refusal("WORK_ITEM_INVALID_TRANSITION");
    return workItems.set(item.id, { claimedBy: null });
  });
  move("done", (item, who) => {
    if (!item.closableByUser) throw new Refusal("WORK_ITEM_INVALID_TRANSITION");
    return close(item, "done", who);
  });
}
const moves = { claim: "claimed", release: "released", done: "done" } as const;

/** What is due first comes first; what has no limit comes last, the oldest first. */
const urgency = ({ dueAt, createdAt }: WorkItemRow) => `${dueAt ?? "9"} ${createdAt}`;

const decidedTasks = ["internalAccessRequest", "payrollPolicyProposal"];

/** The tab of the inbox that an item is counted for. */
function tabOf({ category, requestType, kind, sourceType, titleKey }: WorkItemRow) {
  if (category === "info") return "info";
  if (requestType === "ticket") return "desk";
  if (kind === "task")
    return decidedTasks.includes(sourceType) || titleKey === "inbox.payrollRun.hr_review" ? "decide" : "todo";
  return /\.(decide|escalated)$/.test(titleKey) ? "decide" : "todo";
}
