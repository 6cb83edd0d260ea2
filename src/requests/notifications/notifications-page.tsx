import { Button, Group, SegmentedControl } from "@mantine/core";
import { useInfiniteQuery } from "@tanstack/react-query";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { CommandError } from "../../client/kit/form";
import { GrowingView } from "../../client/kit/growing-view";
import { ButtonLink } from "../../client/kit/link";
import { PageShell } from "../../client/kit/page";
import { EmptyState } from "../../client/kit/query-view";
import { RowList } from "../../client/kit/row-list";
import { ToolbarFilter } from "../../client/kit/toolbar";
import { useT } from "../../client/prefs/translate";
import type { Notification } from "../../contracts/notifications";
import { notificationCategories } from "../../contracts/shared-lists";
import { NotificationRow, useOpenNotification } from "../notification-parts";
import { markAllNotificationsRead, notificationsPageQuery, refreshNotifications } from "../notifications-data";

/** Everything that the user was told, page by page. */
export function NotificationsPage() {
  const t = useT();
  const open = useOpenNotification();
  const [state, setState] = useState<"all" | "unread">("all");
  const [category, setCategory] = useState<Notification["category"] | "">("");
  const notifications = useInfiniteQuery(notificationsPageQuery(state, category));
  const readAll = useCommand({
    send: markAllNotificationsRead,
    refresh: refreshNotifications,
    refreshOnFailure: true,
  });
  return (
    <PageShell
      kind="detail"
      title={t("notifications.title")}
      description={t("notifications.intro")}
      actions={
        <>
          <Button variant="subtle" size="sm" loading={readAll.pending} onClick={() => readAll.run()}>
            {t("notifications.readAll")}
          </Button>
          <ButtonLink to="/me/notifications/preferences" variant="light" size="sm">
            {t("notifications.preferences.title")}
          </ButtonLink>
        </>
      }
    >
      <Group gap="sm">
        <SegmentedControl
          data={(["all", "unread"] as const).map((value) => ({ value, label: t(`notifications.${value}`) }))}
          value={state}
          onChange={setState}
        />
        <ToolbarFilter
          label={t("notifications.category")}
          allLabel={t("notifications.anyCategory")}
          value={category}
          onChange={setCategory}
          options={notificationCategories.map((value) => ({ value, label: t(`inbox.category.${value}`) }))}
        />
      </Group>
      <CommandError command={readAll} />
      <GrowingView
        query={notifications}
        moreLabel={t("requests.more")}
        isEmpty={(list) => list.length === 0}
        empty={<EmptyState compact card title={t("notifications.empty")} description={t("notifications.emptyHint")} />}
      >
        {(list) => (
          <RowList label={t("notifications.title")}>
            {list.map((notification) => (
              <li key={notification.id}>
                <NotificationRow notification={notification} onOpen={open} />
              </li>
            ))}
          </RowList>
        )}
      </GrowingView>
    </PageShell>
  );
}
