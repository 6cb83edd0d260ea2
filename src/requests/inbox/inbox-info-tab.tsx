/*
 * Shows two stacked parts: the work items whose bucket is "info", and under them the latest
 * notifications. The items arrive as a query result that the caller owns, so no request for them
 * starts here, while the notifications are fetched by their own query. Each part has its own query
 * view, so a failure or a wait in one leaves the other usable.
 */
import { Button, Stack } from "@mantine/core";
import { type UseQueryResult, useQuery } from "@tanstack/react-query";
import { useCommand } from "../../client/api/command";
import { CommandError } from "../../client/kit/form";
import { useIsOpen } from "../../client/kit/open-pages";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, useScreenfulFirst } from "../../client/kit/row-list";
import { useT } from "../../client/prefs/translate";
import type { Notification } from "../../contracts/notifications";
import type { WorkItem } from "../../contracts/work-items";
import { NotificationRow, useOpenNotification } from "../notification-parts";
import { latestNotificationsQuery, markAllNotificationsRead, refreshNotifications } from "../notifications-data";
import { workItemBucket } from "../work-items";
import { InboxItemList } from "./inbox-item-list";

type InboxInfoTabProps = { items: UseQueryResult<WorkItem[]>; onOpen: (item: WorkItem) => void };

/** What asks for nothing: items to know about, and the latest notifications. */
export function InboxInfoTab({ items, onOpen }: InboxInfoTabProps) {
  return (
    <Stack gap="lg">
      <QueryView query={items} loading="inline" isKept>
        {(all) => {
          const news = all.filter((item) => workItemBucket(item) === "info");
          // With no such item this yields false and React draws nothing, so the list's own empty
          // state does not appear above the notifications.
          return news.length > 0 && <InboxItemList items={news} onOpen={onOpen} />;
        }}
      </QueryView>
      <LatestNotifications />
    </Stack>
  );
}

function LatestNotifications() {
  const t = useT();
  const isOpen = useIsOpen();
  const notifications = useQuery(latestNotificationsQuery);
  // One command feeds both the button, through its pending flag, and the error line above the
  // list.
  const readAll = useCommand({ send: markAllNotificationsRead, refresh: refreshNotifications });
  // Undefined until the query has data, which hides the button just as false does. One entry
  // without readAt is enough to show it.
  const hasUnread = notifications.data?.some(({ readAt }) => !readAt);
  // The const assertion keeps the path a literal type instead of string. The link is passed on to
  // the section only if isOpen accepts that path.
  const settings = { to: "/me/notifications/preferences", label: t("notifications.preferences.short") } as const;
  return (
    <Section
      title={t("inbox.info.notifications")}
      action={
        hasUnread && (
          <Button variant="subtle" size="compact-md" loading={readAll.pending} onClick={() => readAll.run()}>
            {t("notifications.readAll")}
          </Button>
        )
      }
      more={isOpen(settings.to) ? settings : undefined}
    >
      <CommandError command={readAll} />
      <QueryView
        query={notifications}
        isEmpty={(list) => list.length === 0}
        empty={<EmptyState compact title={t("notifications.empty")} description={t("notifications.emptyHint")} />}
      >
        {(list) => <NotificationList notifications={list} />}
      </QueryView>
    </Section>
  );
}

function NotificationList({ notifications }: { notifications: Notification[] }) {
  const t = useT();
  const open = useOpenNotification();
  const shown = useScreenfulFirst(notifications);
  return (
    <RowList label={t("inbox.info.notifications")}>
      {shown.map((notification) => (
        <li key={notification.id}>
          <NotificationRow notification={notification} onOpen={open} />
        </li>
      ))}
    </RowList>
  );
}
