import { useQuery } from "@tanstack/react-query";
import { PageShell } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { StatusBadge } from "../../client/kit/status-badge";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { MyAnnouncement } from "../../contracts/announcements";
import { CompanyTabs } from "../my-pages-tabs";
import { ImportantBadge, useAnnouncementText, waitsForMe } from "./announcement-parts";
import { myAnnouncementsQuery } from "./announcements-data";

/** What the company has told its employee. */
export function MyAnnouncementsPage() {
  const t = useT();
  const announcements = useQuery(myAnnouncementsQuery);
  return (
    <PageShell kind="detail" title={t("nav.items.company")} description={t("announcements.mine.intro")}>
      <CompanyTabs />
      <QueryView
        query={announcements}
        isEmpty={(list) => list.length === 0}
        empty={
          <EmptyState card title={t("announcements.mine.empty")} description={t("announcements.mine.emptyHint")} />
        }
      >
        {(list) => (
          <RowList label={t("announcements.mine.title")}>
            {list.map((announcement) => (
              <AnnouncementRow key={announcement.id} announcement={announcement} />
            ))}
          </RowList>
        )}
      </QueryView>
    </PageShell>
  );
}

function AnnouncementRow({ announcement }: { announcement: MyAnnouncement }) {
  const t = useT();
  const { date } = useFormat();
  const { title } = useAnnouncementText()(announcement);
  const { id, readAt, publishedAt } = announcement;
  return (
    <RowListItem
      title={title}
      badges={
        <>
          <ImportantBadge {...announcement} />
          {waitsForMe(announcement) && (
            <StatusBadge tone={readAt ? "warning" : "info"}>
              {t(readAt ? "announcements.mine.needsAck" : "announcements.mine.new")}
            </StatusBadge>
          )}
        </>
      }
      meta={date(publishedAt)}
      link={{ to: "/me/announcements/$announcementId", params: { announcementId: id } }}
    />
  );
}
