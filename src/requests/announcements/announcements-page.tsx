import { Button, Text } from "@mantine/core";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useNavigate } from "@tanstack/react-router";
import { useDeferredValue, useState } from "react";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { AnchorLink } from "../../client/kit/link";
import { PageShell } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { type Column, DataTable } from "../../client/kit/table";
import { Toolbar, ToolbarFilter } from "../../client/kit/toolbar";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import { type Announcement, announcementStatuses } from "../../contracts/announcements";
import { useAnnouncementAccess, useAnnouncementActions } from "./announcement-moves";
import { AnnouncementStatusBadge, ImportantBadge, useAnnouncementText } from "./announcement-parts";
import { announcementsQuery } from "./announcements-data";

const NewAnnouncementDialog = lazyDialog(() => import("./new-announcement-dialog"), "NewAnnouncementDialog");

const columns: Column<Announcement>[] = [
  {
    key: "title",
    header: "announcements.columns.title",
    cell: (announcement) => <Title announcement={announcement} />,
    phone: "title",
  },
  {
    key: "status",
    header: "announcements.columns.status",
    cell: (announcement) => (
      <>
        <AnnouncementStatusBadge {...announcement} /> <ImportantBadge {...announcement} />
      </>
    ),
    phone: "badge",
  },
  {
    key: "audience",
    header: "announcements.columns.audience",
    cell: ({ audience }, { t }) => t(`announcements.audience.${audience.kind}`),
  },
  {
    key: "date",
    header: "announcements.columns.date",
    cell: ({ publishedAt, createdAt }, { date }) => date(publishedAt ?? createdAt),
  },
];

const Title = ({ announcement }: { announcement: Announcement }) => (
  <Text span inherit fw={500} style={{ overflowWrap: "anywhere" }}>
    {useAnnouncementText()(announcement).title}
  </Text>
);

/** What the company tells its people: written, published and followed here. */
export function AnnouncementsPage() {
  const t = useT();
  const navigate = useNavigate();
  const me = useMe();
  const { canRead, canWrite } = useAnnouncementAccess();
  const [isWriting, setWriting] = useState(false);
  if (!me) return null;
  if (!canRead)
    return (
      <PageShell title={t("announcements.title")}>
        <EmptyState card title={t("announcements.noAccess")} />
      </PageShell>
    );
  return (
    <PageShell
      title={t("announcements.title")}
      description={t("announcements.intro")}
      primaryAction={
        canWrite && (
          <Button leftSection={<IconPlus size={18} />} onClick={() => setWriting(true)}>
            {t("announcements.new")}
          </Button>
        )
      }
    >
      <AnnouncementList isEmployee={me.user.employeeId !== null} canWrite={canWrite} />
      {isWriting && (
        <NewAnnouncementDialog
          onCreated={({ id }) =>
            void navigate({ to: "/announcements/$announcementId", params: { announcementId: id } })
          }
          onClose={() => setWriting(false)}
        />
      )}
    </PageShell>
  );
}

function AnnouncementList({ isEmployee, canWrite }: { isEmployee: boolean; canWrite: boolean }) {
  const t = useT();
  const navigate = useNavigate();
  const textOf = useAnnouncementText();
  const [search, setSearch] = useState("");
  const [status, setStatus] = useState<Announcement["status"] | "">("");
  const announcements = useQuery(announcementsQuery(status));
  const { itemsOf, feedback, dialog } = useAnnouncementActions();
  usePreload(NewAnnouncementDialog, canWrite && announcements.isFetched);

  const wanted = useDeferredValue(search).trim().toLowerCase();
  const found = announcements.data?.filter((one) => textOf(one).title.toLowerCase().includes(wanted));
  const nothing =
    wanted || status
      ? { title: t("announcements.noMatch") }
      : { title: t("announcements.empty"), description: t("announcements.emptyHint") };
  return (
    <>
      <Toolbar
        search={{ value: search, onChange: setSearch, placeholder: t("announcements.search") }}
        filters={
          <ToolbarFilter
            label={t("announcements.filter")}
            allLabel={t("announcements.all")}
            value={status}
            onChange={setStatus}
            options={announcementStatuses.map((value) => ({ value, label: t(`announcements.status.${value}`) }))}
          />
        }
        count={found?.length}
        end={
          isEmployee && (
            <AnchorLink to="/me/announcements" size="sm">
              {t("announcements.mine.title")}
            </AnchorLink>
          )
        }
      />
      {feedback}
      <QueryView
        query={{ ...announcements, data: found }}
        isKept
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState compact card {...nothing} />}
      >
        {(rows) => (
          <DataTable
            label={t("announcements.title")}
            rows={rows}
            rowKey={({ id }) => id}
            rowLabel={(announcement) => textOf(announcement).title}
            columns={columns}
            onRowClick={({ id }) =>
              void navigate({ to: "/announcements/$announcementId", params: { announcementId: id } })
            }
            actions={itemsOf}
          />
        )}
      </QueryView>
      {dialog}
    </>
  );
}
