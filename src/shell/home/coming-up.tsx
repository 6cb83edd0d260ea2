import { useQuery } from "@tanstack/react-query";
import { useIsOpen } from "../../client/kit/open-pages";
import { Section } from "../../client/kit/page";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { MyAnnouncement } from "../../contracts/announcements";
import { useAnnouncementText, waitsForMe } from "../../requests/announcements/announcement-parts";
import { myAnnouncementsQuery } from "../../requests/announcements/announcements-data";
import { expiryAlertsQueryKey, listMyExpiryAlerts } from "../../requests/expiry-alerts-data";

const unread = (list: MyAnnouncement[]) => list.filter(waitsForMe).slice(0, 3);

/** What the company wants the employee to read, and what of their own papers runs out soon. */
export function ComingUp() {
  const t = useT();
  const { date } = useFormat();
  const isOpen = useIsOpen();
  const { data: alerts = [] } = useQuery({
    queryKey: [...expiryAlertsQueryKey, "mine"],
    queryFn: listMyExpiryAlerts,
    select: (list) => list.filter(({ status }) => status !== "resolved").slice(0, 3),
  });
  const { data: announcements = [] } = useQuery({ ...myAnnouncementsQuery, select: unread });
  const textOf = useAnnouncementText();
  if (alerts.length + announcements.length === 0) return null;
  return (
    <Section title={t("today.coming.title")}>
      <RowList label={t("today.coming.title")}>
        {announcements.map((announcement) => (
          <RowListItem
            key={announcement.id}
            title={textOf(announcement).title}
            meta={t(announcement.readAt ? "announcements.mine.needsAck" : "announcements.mine.new")}
            link={{ to: "/me/announcements/$announcementId", params: { announcementId: announcement.id } }}
          />
        ))}
        {alerts.map(({ id, kind, dueOn }) => (
          <RowListItem
            key={id}
            title={t(`expiryAlerts.kind.${kind}`)}
            meta={date(dueOn)}
            link={
              isOpen("/expiry-alerts/$expiryAlertId")
                ? { to: "/expiry-alerts/$expiryAlertId", params: { expiryAlertId: id } }
                : undefined
            }
          />
        ))}
      </RowList>
    </Section>
  );
}
