import { Alert, Button, Text } from "@mantine/core";
import IconCheck from "@tabler/icons-react/icons/IconCheck";
import { useQuery, useQueryClient } from "@tanstack/react-query";
import { useParams } from "@tanstack/react-router";
import { type ReactNode, useEffect } from "react";
import { useCommand } from "../../client/api/command";
import { isApiError } from "../../client/api/errors";
import { ErrorAlert } from "../../client/kit/error-alert";
import { PageShell, Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { MyAnnouncement } from "../../contracts/announcements";
import { ImportantBadge, useAnnouncementText } from "./announcement-parts";
import classes from "./announcements.module.css";
import { actOnMyAnnouncement, myAnnouncementQuery, refreshMyAnnouncements } from "./announcements-data";

export function MyAnnouncementPage() {
  const { announcementId = "" } = useParams({ strict: false });
  return <AnnouncementForMe key={announcementId} id={announcementId} />;
}

/** One announcement for its reader: opened, it is read. */
function AnnouncementForMe({ id }: { id: string }) {
  const t = useT();
  const { date } = useFormat();
  const textOf = useAnnouncementText();
  const cache = useQueryClient();
  const query = myAnnouncementQuery(id);
  const announcement = useQuery(query);
  const { data } = announcement;
  const { title, body } = data ? textOf(data) : { title: t("myPages.tabs.announcements"), body: "" };

  const act = useCommand({
    send: async (move: "read" | "acknowledge") => {
      cache.setQueryData(query.queryKey, await actOnMyAnnouncement(id, move));
    },
    refresh: refreshMyAnnouncements,
  });
  const isUnread = data?.readAt === null;
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each opening, also when it fails
  useEffect(() => {
    if (isUnread) act.run("read");
  }, [isUnread]);

  const page = (content: ReactNode) => (
    <PageShell
      kind="form"
      title={title}
      description={date(data?.publishedAt)}
      breadcrumbs={[{ to: "/me/announcements", label: t("nav.items.company") }, { label: title }]}
    >
      {content}
    </PageShell>
  );
  if (isApiError(announcement.error, "ANNOUNCEMENT_NOT_FOUND"))
    return page(<EmptyState card title={t("announcements.notFound")} />);
  return page(
    <QueryView query={announcement} loading="page" isKept>
      {(shown) => (
        <>
          {shown.importance === "important" && (
            <div>
              <ImportantBadge {...shown} />
            </div>
          )}
          <Section variant="card" title={t("myPages.announcement.text")}>
            <Text className={classes.text}>{body}</Text>
          </Section>
          {shown.requiresAck && (
            <Acknowledgement
              at={shown.acknowledgedAt}
              isPending={act.pending && act.input === "acknowledge"}
              onGiven={() => act.run("acknowledge")}
            />
          )}
          {act.error && <ErrorAlert error={act.error} />}
        </>
      )}
    </QueryView>,
  );
}

type AcknowledgementProps = { at: MyAnnouncement["acknowledgedAt"]; isPending: boolean; onGiven: () => void };

function Acknowledgement({ at, isPending, onGiven }: AcknowledgementProps) {
  const t = useT();
  const { moment } = useFormat();
  if (at)
    return (
      <Alert color="success" role="status">
        {t("announcements.mine.acknowledged", { date: moment(at) })}
      </Alert>
    );
  return (
    <Section
      variant="highlight"
      title={t("myPages.announcement.ackTitle")}
      description={t("announcements.mine.ackHint")}
    >
      <div>
        <Button leftSection={<IconCheck size={18} />} loading={isPending} onClick={onGiven}>
          {t("announcements.mine.ack")}
        </Button>
      </div>
    </Section>
  );
}
