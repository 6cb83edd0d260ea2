import { Text } from "@mantine/core";
import { useInfiniteQuery } from "@tanstack/react-query";
import { PageShell } from "../../client/kit/page";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { Me } from "../../contracts/me";
import { useOrgNames } from "../org-data";
import { CursorFeed } from "./cursor-feed";
import { dayOfInstant } from "./feed-places";
import { activityQuery } from "./history-data";
import { TimelineEntry } from "./timeline-entry";

export function ActivityPage() {
  const t = useT();
  const me = useMe();
  if (!me) return null;
  return (
    <PageShell title={t("employees.activity.title")} description={t("employees.activity.intro")}>
      {hasPermission(me, "activity.read") ? (
        <ActivityFeed me={me} />
      ) : (
        <Text c="dimmed">{t("employees.activity.noAccess")}</Text>
      )}
    </PageShell>
  );
}

function ActivityFeed({ me }: { me: Me }) {
  const t = useT();
  const names = useOrgNames(me);
  return (
    <CursorFeed
      query={useInfiniteQuery(activityQuery)}
      empty={{ title: t("employees.activity.empty"), description: t("employees.activity.emptyHint") }}
      label={t("employees.activity.title")}
      groupDay={({ createdAt }) => dayOfInstant(createdAt)}
      render={(item, place) => <TimelineEntry key={item.id} item={item} names={names} showSubject place={place} />}
    />
  );
}
