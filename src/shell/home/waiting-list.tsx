import { useQuery } from "@tanstack/react-query";
import { ButtonLink } from "../../client/kit/link";
import { useIsOpen } from "../../client/kit/open-pages";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import type { WorkItem } from "../../contracts/work-items";
import { inboxQueryKey, useInboxCounts } from "../../requests/counts-data";
import { useWorkItemTitle, WorkItemCategoryBadge } from "../../requests/work-item-parts";
import { isMineToAct, parseWorkItemSummary, workItemBucket } from "../../requests/work-items";
import { listWorkItems } from "../../requests/work-items-data";

/** The first things in the inbox that wait for this very user. */
export function WaitingList() {
  const t = useT();
  const { number } = useFormat();
  const isOpen = useIsOpen();
  const myId = useMe()?.user.id ?? "";
  const waiting = useInboxCounts().data?.waiting ?? 0;
  const items = useQuery({
    queryKey: [...inboxQueryKey, "list", "home"],
    queryFn: () => listWorkItems({ limit: "20" }),
    select: ({ data }) => data.filter((item) => isMineToAct(workItemBucket(item), item.claimedBy, myId)).slice(0, 5),
  });
  const label = waiting > 0 ? t("homes.waiting.allCount", { n: number(waiting) }) : t("homes.waiting.all");
  return (
    <Section title={t("homes.waiting.title")} more={isOpen("/inbox") ? { to: "/inbox", label } : undefined}>
      <QueryView
        query={items}
        isEmpty={(list) => list.length === 0}
        empty={<EmptyState compact card title={t("homes.waiting.none")} description={t("homes.waiting.noneHint")} />}
      >
        {(list) => (
          <RowList label={t("homes.waiting.title")}>
            {list.map((item) => (
              <WaitingRow key={item.id} item={item} />
            ))}
          </RowList>
        )}
      </QueryView>
    </Section>
  );
}

function WaitingRow({ item }: { item: WorkItem }) {
  const t = useT();
  const { date, moment } = useFormat();
  const nameOf = useLocalizedName();
  const titleOf = useWorkItemTitle();
  const { subject, dates } = parseWorkItemSummary(item.summary);
  const title = factLine(subject && nameOf(subject), titleOf(item));
  const facts = [
    dates && t("inbox.dates", { from: date(dates.from), to: date(dates.to) }),
    item.dueAt && t("inbox.dueAt", { date: moment(item.dueAt) }),
  ];
  const target = { to: "/inbox/$workItemId", params: { workItemId: item.id } } as const;
  return (
    <RowListItem
      title={title}
      badges={item.overdue && <WorkItemCategoryBadge category="urgent" />}
      meta={factLine(...facts)}
      link={target}
      actions={
        <ButtonLink
          {...target}
          variant="light"
          size="compact-md"
          visibleFrom="sm" // a phone needs the room, and the row itself opens
          aria-label={t("homes.waiting.reviewItem", { title })}
        >
          {t("homes.waiting.review")}
        </ButtonLink>
      }
    />
  );
}
