import type { Ground } from "../company";
import type { Table } from "../core/table";
import type { Assignees } from "./assignees";
import { activeStep, type RequestRow, type Requests, type StepRow } from "./engine";
import type { NotificationRow, Notify } from "./notifications";
import type { Inbox } from "./work-items";

type Parts = {
  requests: Requests;
  assignees: Assignees;
  inbox: Inbox;
  notify: Notify;
  notifications: Pick<Table<NotificationRow>, "find">;
};

const mostEscalations = 10;

/** No timer runs here: what has become late is worked out before each answer. */
export function makeLateness({ clock, workDays }: Ground, parts: Parts) {
  const { requests, assignees, inbox, notify, notifications } = parts;
  const raised = new Map<string, number>();

  /** When a step was escalated: at its time limit, and again after each pause. */
  function escalationsOf({ dueAt, closedAt, escalation }: StepRow) {
    const times: string[] = [];
    const until = closedAt ?? clock.now();
    for (let at = escalation && dueAt; at && at <= until && times.length < mostEscalations; ) {
      times.push(at);
      at = escalation?.repeatEvery ? workDays.deadline(escalation.repeatEvery, at) : null;
    }
    return times;
  }

  function escalate(request: RequestRow, { escalation }: StepRow, escalationLevel: number) {
    const items = requests.openItems(request);
    for (const { id } of items) inbox.workItems.set(id, { escalationLevel });
    const holders = items.flatMap(inbox.peopleOf);
    const targets = escalation ? assignees.escalateTo(escalation.to, request, holders) : [];
    for (const userId of new Set(targets)) {
      const item =
        items.find((one) => inbox.isFor(one, userId)) ??
        inbox.raise({
          ...requests.itemAbout(request),
          kind: "escalation",
          category: "urgent",
          requestId: request.id,
          requestType: request.type,
          titleKey: `inbox.${request.type}.escalated`,
          dueAt: items[0]?.dueAt,
          escalationLevel,
          userId,
        });
      const kind = "workItem.escalated";
      const isUnread = notifications.find(
        (one) => one.userId === userId && one.workItemId === item.id && one.kind === kind && !one.readAt,
      );
      if (!isUnread) notify([userId], kind, requests.newsOfStep(request), { workItemId: item.id });
    }
  }

  return {
    escalationsOf,
    catchUp: () => {
      for (const request of requests.all.where(({ status }) => status === "pending")) {
        const step = activeStep(request);
        if (!step?.dueAt || step.dueAt > clock.now()) continue;
        const key = `${step.id} ${step.dueAt}`;
        const times = escalationsOf(step);
        if (!raised.has(key))
          clock.at(step.dueAt, () => {
            for (const item of requests.openItems(request))
              notify(inbox.peopleOf(item), "workItem.overdue", requests.newsOfStep(request), { workItemId: item.id });
          });
        for (let level = raised.get(key) ?? 0; level < times.length; level++)
          clock.at(times[level] ?? "", () => escalate(request, step, level + 1));
        raised.set(key, times.length);
      }
    },
  };
}
export type Lateness = ReturnType<typeof makeLateness>;
