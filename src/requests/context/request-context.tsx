import { Stack, Text } from "@mantine/core";
import { type QueryKey, type UseQueryOptions, useQueries } from "@tanstack/react-query";
import type { ComponentType } from "react";
import { leaveTypesQuery } from "../../attendance/leave-data";
import { leaveRequestQuery } from "../../attendance/leave-requests-data";
import { Section } from "../../client/kit/page";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { RequestType } from "../../contracts/request-types";
import type { Request, WorkItemContext } from "../../contracts/requests";
import { type FreeObject, objectIn } from "../free-json";
import { letterTypesQuery } from "../letters/letters-data";
import { parseWorkItemSummary, type WorkItemSummary } from "../work-items";
import { LeaveContextPanel } from "./leave-context-panel";
import { LetterContextPanel } from "./letter-context-panel";
import { RequestFacts } from "./request-facts";

export type ContextPanelProps = {
  request: Request;
  /** The type's own facts, in whatever shape its area gives them. */
  specific: FreeObject;
  summary: WorkItemSummary;
};

type ContextPanel = {
  Panel: ComponentType<ContextPanelProps>;
  /** The queries that the panel shows besides. They are read for it, beside the context. */
  reads?: (request: Request) => { queryKey: QueryKey }[];
};

/** The types of which a decider should know more than the request itself tells. */
const contextPanelsByType: { [Type in RequestType]?: ContextPanel } = {
  letter: { Panel: LetterContextPanel, reads: () => [letterTypesQuery(true)] },
  leave: { Panel: LeaveContextPanel, reads: ({ entityId }) => [leaveRequestQuery(entityId), leaveTypesQuery] },
};
const usualPanel: ContextPanel = { Panel: RequestFacts };

/** Whether the panel has all that it shows. A reading that failed leaves its lines out. */
export function useAreFactsRead(request: Request, isWanted: boolean) {
  const { reads } = contextPanelsByType[request.type] ?? usualPanel;
  const facts = useQueries({ queries: ((isWanted && reads?.(request)) || []) as UseQueryOptions[] });
  return facts.every(({ isLoading }) => !isLoading);
}

/** What they asked for, to whoever asked. Leave alone can be read without deciding. */
export function OwnRequestFacts({ request }: { request: Request }) {
  const t = useT();
  const isLeave = request.type === "leave";
  return (
    isLeave && (
      <Section variant="card" title={t("requests.detail.asked")}>
        <LeaveContextPanel request={request} specific={{}} summary={parseWorkItemSummary(null)} />
      </Section>
    )
  );
}

type RequestContextPanelProps = { request: Request; context: WorkItemContext; summary?: unknown };

export function RequestContextPanel({ request, context, summary }: RequestContextPanelProps) {
  const t = useT();
  const { Panel } = contextPanelsByType[request.type] ?? usualPanel;
  return (
    <Section variant="highlight" title={t("requests.context.title")}>
      <Panel request={request} specific={objectIn(context.specific) ?? {}} summary={parseWorkItemSummary(summary)} />
      <ContextGeneralLines context={context} />
    </Section>
  );
}

function ContextGeneralLines({ context: { general } }: { context: WorkItemContext }) {
  const t = useT();
  const { date, moment, number } = useFormat();
  const { waitingSince, dueAt, overdue, requesterHistory, assigneeAway } = general;
  const { sameTypeThisYear, rejectedThisYear } = requesterHistory;
  return (
    <Stack gap={4} fz="sm" c="dimmed">
      {waitingSince && <span>{t("requests.context.waiting", { date: moment(waitingSince) })}</span>}
      {dueAt && (
        <Text inherit c={overdue ? "var(--zarnel-danger)" : undefined}>
          {t(overdue ? "requests.context.overdue" : "requests.context.due", { date: moment(dueAt) })}
        </Text>
      )}
      <span>
        {t("requests.context.history", { same: number(sameTypeThisYear), rejected: number(rejectedThisYear) })}
      </span>
      {assigneeAway && (
        <Text inherit c="var(--zarnel-text)">
          {t("requests.context.away", { date: date(assigneeAway.until) })}
        </Text>
      )}
    </Stack>
  );
}
