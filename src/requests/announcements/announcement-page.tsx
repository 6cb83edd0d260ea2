import { Alert, Button, Group, SegmentedControl, Text } from "@mantine/core";
import { keepPreviousData, useQuery } from "@tanstack/react-query";
import { useParams } from "@tanstack/react-router";
import { useState } from "react";
import { isApiError } from "../../client/api/errors";
import { PageShell, Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { StatusBadge } from "../../client/kit/status-badge";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Announcement } from "../../contracts/announcements";
import { useAnnouncementAccess, useAnnouncementActions } from "./announcement-moves";
import { AnnouncementStatusBadge, ImportantBadge, useAnnouncementText } from "./announcement-parts";
import classes from "./announcements.module.css";
import { announcementQuery, type ReceiptState, receiptsQuery } from "./announcements-data";

/** One announcement for those who write them, with who has read it. */
export function AnnouncementPage() {
  const t = useT();
  const { announcementId = "" } = useParams({ strict: false });
  const announcement = useQuery(announcementQuery(announcementId));
  if (announcement.data) return <AnnouncementDetail key={announcementId} announcement={announcement.data} />;
  const title = t("announcements.title");
  return (
    <PageShell kind="detail" title={title} back={{ to: "/announcements", label: title }}>
      {isApiError(announcement.error, "ANNOUNCEMENT_NOT_FOUND") ? (
        <EmptyState card title={t("announcements.notFound")} />
      ) : (
        <QueryView query={announcement} loading="page">
          {() => null}
        </QueryView>
      )}
    </PageShell>
  );
}

function AnnouncementDetail({ announcement }: { announcement: Announcement }) {
  const t = useT();
  const { date, moment } = useFormat();
  const { title, body } = useAnnouncementText()(announcement);
  const { canSeeReceipts } = useAnnouncementAccess();
  const { itemsOf, feedback, dialog, pending } = useAnnouncementActions();
  const { id, status, audience, publishAt, expiresOn, requiresAck } = announcement;
  const items = itemsOf(announcement);
  const primary = items.find(({ danger }) => !danger);
  const wasPublished = status !== "draft" && status !== "pending_approval";
  return (
    <PageShell
      kind="detail"
      title={title}
      description={factLine(
        t(`announcements.audience.${audience.kind}`),
        status === "scheduled" && publishAt && t("announcements.scheduledFor", { date: moment(publishAt) }),
        expiresOn && t("announcements.expiresOn", { date: date(expiresOn) }),
      )}
      breadcrumbs={[{ to: "/announcements", label: t("announcements.title") }, { label: title }]}
      moreActions={items.filter((item) => item !== primary)}
      primaryAction={
        primary && (
          <Button leftSection={primary.icon} loading={pending} onClick={primary.onClick}>
            {primary.label}
          </Button>
        )
      }
    >
      <Group gap="xs">
        <AnnouncementStatusBadge status={status} />
        <ImportantBadge {...announcement} />
        {requiresAck && <StatusBadge tone="info">{t("announcements.form.requiresAck")}</StatusBadge>}
      </Group>
      {feedback}
      {dialog}
      {status === "pending_approval" && <Alert color="info">{t("announcements.pendingHint")}</Alert>}
      <Section variant="card" title={t("announcements.body")}>
        <Text className={classes.text}>{body}</Text>
      </Section>
      {canSeeReceipts && wasPublished && <AnnouncementReceipts id={id} />}
    </PageShell>
  );
}

const states: ReceiptState[] = ["unread", "read", "acknowledged"];

function AnnouncementReceipts({ id }: { id: string }) {
  const t = useT();
  const { moment, number } = useFormat();
  const nameOf = useLocalizedName();
  const [state, setState] = useState(states[0] as ReceiptState);
  const receipts = useQuery({ ...receiptsQuery(id, state), placeholderData: keepPreviousData });
  const { data, isPlaceholderData } = receipts; // of the state before: only its counts are the same
  const counts = data?.counts;
  return (
    <Section
      variant="card"
      title={t("announcements.receipts.title")}
      description={
        counts &&
        t("announcements.receipts.counts", {
          read: number(counts.read),
          total: number(counts.total),
          acknowledged: number(counts.acknowledged),
        })
      }
    >
      <SegmentedControl
        fullWidth
        data={states.map((value) => ({ value, label: t(`announcements.receipts.${value}`) }))}
        value={state}
        onChange={setState}
      />
      <QueryView
        query={{ ...receipts, data: isPlaceholderData ? undefined : data }}
        isEmpty={(page) => page.data.length === 0}
        empty={
          <Text size="sm" c="dimmed">
            {t("announcements.receipts.none")}
          </Text>
        }
      >
        {(page) => (
          <RowList label={t(`announcements.receipts.${state}`)}>
            {page.data.map((receipt) => {
              const at = receipt.acknowledgedAt ?? receipt.readAt;
              return <RowListItem key={receipt.id} title={nameOf(receipt)} meta={at && moment(at)} />;
            })}
          </RowList>
        )}
      </QueryView>
    </Section>
  );
}
