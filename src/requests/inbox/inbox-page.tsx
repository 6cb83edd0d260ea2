import { Alert } from "@mantine/core";
import { useQuery, useQueryClient } from "@tanstack/react-query";
import { useLocation, useNavigate } from "@tanstack/react-router";
import { Suspense, useEffect, useState } from "react";
import { lazyPart } from "../../client/kit/lazy-part";
import { PageShell } from "../../client/kit/page";
import { Loading } from "../../client/kit/query-view";
import { TabsBar } from "../../client/kit/tabs";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { WorkItem } from "../../contracts/work-items";
import { useHasUnreadNotifications, useInboxCounts } from "../counts-data";
import { type WorkItemBucket, workItemBucket, workItemBuckets } from "../work-items";
import { workItemsQuery } from "../work-items-data";
import classes from "./inbox.module.css";
import { InboxWorkTab } from "./inbox-work-tab";

// The words of all notifications weigh as much as the rest of the inbox.
const InboxInfoTab = lazyPart(() => import("./inbox-info-tab"), "InboxInfoTab");

export function InboxPage() {
  const t = useT();
  const me = useMe();
  const navigate = useNavigate();
  const notice = useLocation({ select: ({ state }) => state.inboxNotice });
  const [overdue, setOverdue] = useState(false);
  const items = useQuery(workItemsQuery(overdue));
  const counts = useInboxCounts().data;
  const [chosen, choose, keepForReturn] = useChosenPlace();

  const countOf = (tab: WorkItemBucket) => (tab === "info" ? 0 : (counts?.[tab] ?? 0));
  const hasDesk =
    hasPermission(me, "ticket.handle") ||
    countOf("desk") > 0 ||
    items.data?.some((item) => workItemBucket(item) === "desk");
  const tabs = workItemBuckets.filter((tab) => tab !== "desk" || hasDesk);
  const active = chosen.tab ?? tabs.find((tab) => countOf(tab) > 0) ?? "decide";

  const openPage = ({ id: workItemId }: WorkItem) => {
    keepForReturn({ tab: active, workItemId });
    void navigate({ to: "/inbox/$workItemId", params: { workItemId } });
  };
  return (
    <PageShell title={t("inbox.title")} description={t("inbox.intro")}>
      {notice && (
        <Alert color="success" role="status">
          {t(`inboxNotice.${notice}`)}
        </Alert>
      )}
      <TabsBar
        tabs={tabs.map((tab) => ({
          value: tab,
          label: t(`inbox.tabs.${tab}`),
          mark: tab === "info" ? <UnreadMark /> : <TabCount tab={tab} count={countOf(tab)} />,
        }))}
        value={active}
        onChange={(tab) => choose({ tab })}
      >
        {active === "info" ? (
          <Suspense fallback={<Loading />}>
            <InboxInfoTab items={items} onOpen={openPage} />
          </Suspense>
        ) : (
          <InboxWorkTab
            key={active}
            tab={active}
            items={items}
            overdue={overdue}
            onOverdue={setOverdue}
            onUse={() => choose({ tab: active })}
            onOpenPage={openPage}
            returnId={chosen.workItemId}
          />
        )}
      </TabsBar>
    </PageShell>
  );
}

type Place = {
  tab?: WorkItemBucket;
  /** The item from whose page the user comes back. */
  workItemId?: string;
};
const placeKey = ["inbox-place"];

/** The chosen tab, also after a visit to an item's own page. The cache forgets it with its user. */
function useChosenPlace() {
  const cache = useQueryClient();
  const [chosen, choose] = useState(() => cache.getQueryData<Place>(placeKey) ?? {});
  useEffect(() => cache.removeQueries({ queryKey: placeKey }), [cache]);
  const keepForReturn = (place: Place) => void cache.setQueryData(placeKey, place);
  return [chosen, choose, keepForReturn] as const;
}

function TabCount({ tab, count }: { tab: WorkItemBucket; count: number }) {
  const { number } = useFormat();
  return (
    <span data-testid={`tab-count-${tab}`} className={classes.tabCount} data-some={count > 0 || undefined}>
      {number(count)}
    </span>
  );
}

function UnreadMark() {
  const t = useT();
  return useHasUnreadNotifications() ? (
    <span role="img" aria-label={t("inbox.info.unread")} className={classes.unread} />
  ) : null;
}
