/*
 * Draws work items as pressable rows and builds the texts under their titles. One command serves
 * the whole list: a row's menu hands the wanted move up through onMove, the list runs it, and a
 * failure comes back down as the error of the row it belongs to. The hooks for the meta line and
 * the due text return functions, so a component calls the hook once and then applies the result to
 * an item.
 */
import { useCallbackRef } from "@mantine/hooks";
import { memo } from "react";
import { ErrorAlert } from "../../client/kit/error-alert";
import { EmptyState } from "../../client/kit/query-view";
import { RowList, RowListItem, useScreenfulFirst } from "../../client/kit/row-list";
import { factLine, isolateLtr, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { useMe } from "../../client/session/session-data";
import type { WorkItem } from "../../contracts/work-items";
import { useWorkItemTitle, WorkItemCategoryBadge } from "../work-item-parts";
import { parseWorkItemSummary } from "../work-items";
import classes from "./inbox.module.css";
import { type ItemMove, useActOnWorkItem, WorkItemActionsMenu } from "./work-item-moves";

type InboxItemListProps = {
  items: WorkItem[];
  selectedId?: string;
  onOpen: (item: WorkItem) => void;
  /** The user has closed an item here. */
  onClosed?: (itemId: string) => void;
};

export function InboxItemList({ items, selectedId, onOpen, onClosed }: InboxItemListProps) {
  const t = useT();
  const myId = useMe()?.user.id ?? "";
  const shown = useScreenfulFirst(items);
  const act = useActOnWorkItem(onClosed);
  // Keeps one identity between renders while calling the latest onOpen. Without this, and the same
  // for move, the memoized rows would get new props and redraw whenever the parent renders.
  const open = useCallbackRef(onOpen);
  const move = useCallbackRef(act.run);
  // Stands after the hooks, because React needs the same hooks in the same order on each render.
  if (items.length === 0) return <EmptyState compact title={t("inbox.empty")} description={t("inbox.emptyHint")} />;
  return (
    <RowList label={t("inbox.title")}>
      {shown.map((item) => (
        <InboxItemRow
          key={item.id}
          item={item}
          isSelected={item.id === selectedId}
          myId={myId}
          error={item.id === act.input?.item.id ? act.error : null}
          onOpen={open}
          onMove={move}
        />
      ))}
    </RowList>
  );
}

type InboxItemRowProps = {
  item: WorkItem;
  isSelected: boolean;
  myId: string;
  /** Of the last move made here. */
  error: Error | null;
  onOpen: (item: WorkItem) => void;
  onMove: (wanted: ItemMove) => void;
};

const InboxItemRow = memo(function InboxItemRow({ item, myId, error, onOpen, onMove, isSelected }: InboxItemRowProps) {
  const nameOf = useLocalizedName();
  const title = useWorkItemTitle()(item);
  const meta = useWorkItemMeta(myId)(item);
  const { subject } = parseWorkItemSummary(item.summary);
  // Falsy without a subject; then the title stands alone and lends the avatar its first letter.
  // With subject Raed Hassan and title Leave, the row reads "Raed Hassan · Leave" and the avatar
  // R.
  const person = subject && nameOf(subject);
  return (
    <RowListItem
      leading={
        <span aria-hidden className={classes.avatar}>
          {(person || title).charAt(0)}
        </span>
      }
      title={person ? `${person} · ${title}` : title}
      badges={(item.overdue || item.category === "urgent") && <WorkItemCategoryBadge category="urgent" />}
      meta={meta}
      isCurrent={isSelected}
      onClick={() => onOpen(item)}
      actions={<WorkItemActionsMenu item={item} myId={myId} onMove={onMove} />}
    >
      {error && <ErrorAlert error={error} />}
    </RowListItem>
  );
});

/** The line under an item's title: what it is about, until when, and who has it. */
export function useWorkItemMeta(myId: string) {
  const t = useT();
  const { date } = useFormat();
  const dueText = useDueText();
  return (item: WorkItem) => {
    const { refNo, dates } = parseWorkItemSummary(item.summary);
    // Missing facts stay in the array as falsy values and are left to factLine. Equal from and to
    // dates give a single date, different ones a range.
    const facts = [
      refNo && isolateLtr(refNo),
      dates &&
        (dates.from === dates.to ? date(dates.from) : t("inbox.dates", { from: date(dates.from), to: date(dates.to) })),
      dueText(item),
      item.claimedBy && t(item.claimedBy === myId ? "inbox.claimedByMe" : "inbox.claimedByOther"),
    ];
    return factLine(...facts);
  };
}

/** Until when an item is to be done, or since when it is late. */
export function useDueText() {
  const t = useT();
  const { moment } = useFormat();
  // Without dueAt the result is that empty value and not a text, so callers must accept a falsy
  // one. Lateness is taken from the item's overdue flag, not worked out from the clock.
  return ({ dueAt, overdue }: WorkItem) =>
    dueAt && t(overdue ? "inbox.overdueSince" : "inbox.dueAt", { date: moment(dueAt) });
}
