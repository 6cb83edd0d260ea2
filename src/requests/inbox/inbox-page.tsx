/*
 * Holds the inbox's frame: which tab is active, what counts the tabs show, and whether the list
 * stays mounted while an item's own page covers it. The address decides between list and item, and
 * the id pressed in the list decides whether the list waits behind. One items query feeds the
 * counts and both kinds of tab body. The chosen tab and the overdue filter are held with useKept.
 */
import { Alert } from "@mantine/core";
import { useQuery } from "@tanstack/react-query";
import { Outlet, useLocation, useNavigate, useParams } from "@tanstack/react-router";
import { memo, Suspense, useDeferredValue, useEffect, useRef, useState } from "react";
import { useKept, useVisit } from "../../client/kit/kept";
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

/** While an item has the screen, the list where it was pressed waits behind it: who comes back is there at once. */
export function InboxPage() {
  const { workItemId } = useParams({ strict: false });
  const [pressedId, press] = useState<string>();
  // Runs after the render that brings the list back, so the waiting list is not unmounted on the
  // way. Once the id is forgotten, an item reached without a press gets no list behind it.
  useEffect(() => {
    if (!workItemId) press(undefined);
  }, [workItemId]);
  return (
    <>
      {(!workItemId || workItemId === pressedId) && <Inbox isBehind={Boolean(workItemId)} onPress={press} />}
      <Outlet />
    </>
  );
}

type InboxProps = { isBehind: boolean; onPress: (workItemId: string) => void };

/**
 * The parent passes a state setter as onPress, which keeps its identity, so in practice a change
 * of isBehind is what makes the parent redraw this.
 */
const Inbox = memo(function Inbox({ isBehind, onPress }: InboxProps) {
  const t = useT();
  const me = useMe();
  const navigate = useNavigate();
  const [overdue, setOverdue] = useKept("overdue", false);
  const items = useQuery(workItemsQuery(overdue));
  const counts = useInboxCounts().data;
  const [chosen, choose] = useKept<WorkItemBucket | null>("tab", null);
  const isAsleep = useDeferredValue(isBehind); // to wake the whole list takes longer than to show it

  /** Null while nobody knows. */
  const countOf = (tab: WorkItemBucket) => {
    // Zero rather than null, so the information tab is not opened by itself when the page looks
    // for a tab with something to do.
    if (tab === "info") return 0;
    // The overdue filter shortens the list, so its length would be too low as a count and is not
    // used then.
    const listed = overdue ? undefined : items.data?.filter((item) => workItemBucket(item) === tab).length;
    // A loaded count wins even when it is 0, because ?? skips just null and undefined.
    return counts?.[tab] ?? listed ?? null;
  };
  // The items are asked as well, because with the overdue filter on and no counts loaded countOf
  // gives null although a desk item may be listed.
  const hasDesk =
    hasPermission(me, "ticket.handle") ||
    Boolean(countOf("desk")) ||
    items.data?.some((item) => workItemBucket(item) === "desk");
  const tabs = workItemBuckets.filter((tab) => tab !== "desk" || hasDesk);
  // The user's choice wins while its tab exists, then the first tab with a count above zero, then
  // decisions. With nothing chosen, 0 decisions and 1 item elsewhere, that other tab opens; null
  // counts are passed over like 0.
  const active = tabs.find((tab) => tab === chosen) ?? tabs.find(countOf) ?? "decide";
  const shown = useDeferredValue(active); // the pressed tab is marked before a long list has gone and another has come

  const openPage = ({ id: workItemId }: WorkItem) => {
    // Fixes the current tab, so that changed counts cannot open another one on return. The pressed
    // id is set before navigating, as the list would unmount if the address changed without it.
    choose(shown);
    onPress(workItemId);
    void navigate({ to: "/inbox/$workItemId", params: { workItemId } });
  };
  return (
    <div inert={isAsleep} className={isBehind ? classes.behind : undefined}>
      <PageShell title={t("inbox.title")} description={t("inbox.intro")}>
        <Notice />
        <TabsBar
          tabs={tabs.map((tab) => ({
            value: tab,
            label: t(`inbox.tabs.${tab}`),
            mark: tab === "info" ? <UnreadMark /> : <TabCount tab={tab} count={countOf(tab)} />,
          }))}
          value={active}
          onChange={choose}
        >
          {shown === "info" ? (
            <Suspense fallback={<Loading />}>
              <InboxInfoTab items={items} onOpen={openPage} />
            </Suspense>
          ) : (
            <InboxWorkTab
              key={shown}
              tab={shown}
              items={items}
              overdue={overdue}
              onOverdue={setOverdue}
              onUse={() => choose(shown)}
              onOpenPage={openPage}
            />
          )}
        </TabsBar>
      </PageShell>
    </div>
  );
});

/** That a decision is saved. Who comes back from an item left undecided does not read it again. */
function Notice() {
  const t = useT();
  const notice = useLocation({ select: ({ state }) => state.inboxNotice });
  const visit = useVisit();
  const arrival = notice && visit;
  const latest = useRef<string>(undefined);
  const [left, leave] = useState<string>();
  // Remembers the arrival that showed a notice and marks it as left once the address carries none.
  // Arrival "a" is shown; opening an item marks "a" as left; coming back to "a" shows nothing,
  // while a new arrival "b" shows again.
  useEffect(() => {
    if (arrival) latest.current = arrival;
    else leave(latest.current);
  }, [arrival]);
  if (!notice || arrival === left) return null;
  return (
    <Alert color="success" role="status" className={classes.notice}>
      {t(`inboxNotice.${notice}`)}
    </Alert>
  );
}

function TabCount({ tab, count }: { tab: WorkItemBucket; count: number | null }) {
  const { number } = useFormat();
  // Null means unknown and draws nothing, while a known 0 is drawn. For 0 the data-some attribute
  // is left out altogether, since undefined makes React omit it.
  if (count === null) return null;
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
