/*
 * Shows the items of one bucket with a type filter and an overdue switch, and on a wide screen the
 * selected item beside the list. Items flow from the query through the bucket and then the type to
 * the rows. Pressing a row either selects it for the pane or, on a narrow screen, asks the parent
 * to open its page. The selection is stored as an id and looked up in the current rows, so an item
 * that leaves them leaves the pane too.
 */
import { Alert, Button, Group, Stack, Switch } from "@mantine/core";
import { useMediaQuery } from "@mantine/hooks";
import type { UseQueryResult } from "@tanstack/react-query";
import { useMemo, useState } from "react";
import { useKept } from "../../client/kit/kept";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { RequestType } from "../../contracts/request-types";
import type { WorkItem } from "../../contracts/work-items";
import { useRequestTypeLabel } from "../request-parts";
import { type WorkItemBucket, workItemBucket } from "../work-items";
import { BulkDecideTypes } from "./bulk-decisions";
import classes from "./inbox.module.css";
import { InboxItemList } from "./inbox-item-list";
import { WorkItemDetail } from "./work-item-detail";

type InboxWorkTabProps = {
  tab: WorkItemBucket;
  items: UseQueryResult<WorkItem[]>;
  overdue: boolean;
  onOverdue: (overdue: boolean) => void;
  /** The user has begun to work here: no later count may lead them to another tab. */
  onUse: () => void;
  onOpenPage: (item: WorkItem) => void;
};

/** One tab of the inbox: filters, the list and, on a wide screen, the chosen item beside it. */
export function InboxWorkTab({ tab, items, overdue, onOverdue, onUse, onOpenPage }: InboxWorkTabProps) {
  const t = useT();
  // Reads the width during the first render, so a wide screen does not start with the narrow
  // layout. 75em is 1200 pixels at the usual 16-pixel font size.
  const isWide = useMediaQuery("(min-width: 75em)", undefined, { getInitialValueInEffect: false });
  // The key contains the tab, so the filter of one tab does not carry over to another. The
  // selection below works the same way.
  const [type, setType] = useKept<TypeKey>(`${tab} type`, "all");
  const [isGrouped, setGrouped] = useState(false);
  const [selectedId, select] = useKept<string | undefined>(`${tab} item`, undefined);
  const inTab = useMemo(() => (items.data ?? []).filter((item) => workItemBucket(item) === tab), [items.data, tab]);
  // No item has the key "all", so that choice gives an empty array here and falls through to the
  // whole tab below.
  const ofType = useMemo(() => inTab.filter((item) => typeKeyOf(item) === type), [inTab, type]);
  const isFiltered = ofType.length > 0; // the last of a type takes its filter along
  // If the filter is on letters and the last letter goes, ofType is empty, the whole tab is shown
  // and "all" is marked. The stored type is unchanged, so a new letter would bring the filter
  // back.
  const shown = isFiltered ? ofType : inTab;

  /** A slow answer may come when the user has long opened another item: that one stays. */
  const close = (itemId: string) => select((current) => (current === itemId ? undefined : current));

  // Replaces filters and list alike. It stands after the hooks, which must run on each render.
  if (isGrouped) return <BulkDecideTypes onBack={() => setGrouped(false)} />;
  return (
    <Stack>
      <TypeFilter
        items={inTab}
        value={isFiltered ? type : "all"}
        onChange={(chosen) => {
          setType(chosen);
          // The selected item may not be of the new type. If it stayed selected, the pane would
          // miss it among the rows and report it as gone.
          select(undefined);
        }}
      />
      <Group justify="space-between" gap="xs">
        <Switch
          label={t("inbox.onlyOverdue")}
          checked={overdue}
          onChange={(event) => onOverdue(event.currentTarget.checked)}
        />
        {tab === "decide" && (
          <Button
            variant="subtle"
            onClick={() => {
              onUse();
              setGrouped(true);
            }}
          >
            {t("inbox.groups.open")}
          </Button>
        )}
      </Group>
      <QueryView query={items} isKept>
        {() =>
          isWide ? (
            <div className={classes.columns}>
              <InboxItemList
                items={shown}
                selectedId={selectedId}
                onOpen={({ id }) => {
                  // Comes along with the selection, so that deciding the last item here does not
                  // move the user to another tab.
                  onUse();
                  select(id);
                }}
                onClosed={close}
              />
              <DetailPane
                item={shown.find(({ id }) => id === selectedId)}
                isGone={selectedId !== undefined && !overdue}
                onDecided={close}
              />
            </div>
          ) : (
            <InboxItemList items={shown} onOpen={onOpenPage} />
          )
        }
      </QueryView>
    </Stack>
  );
}

type DetailPaneProps = {
  item: WorkItem | undefined;
  /** Without an item: somebody else has dealt with the one that was here. */
  isGone: boolean;
  onDecided: (itemId: string) => void;
};

/**
 * A selected id without an item normally means it was dealt with elsewhere. With the overdue
 * filter on, it may be missing just because it is not late, so isGone is false then. The detail is
 * keyed by item id, so a pending state or error does not pass to the next item.
 */
function DetailPane({ item, isGone, onDecided }: DetailPaneProps) {
  const t = useT();
  return (
    <div className={classes.pane}>
      {item ? (
        <WorkItemDetail key={item.id} item={item} isPart onDecided={() => onDecided(item.id)} />
      ) : (
        <>
          {isGone && (
            <Alert color="gray" role="status">
              {t("inbox.notFound")}
            </Alert>
          )}
          <EmptyState compact title={t("inbox.pick")} description={t("inbox.pickHint")} />
        </>
      )}
    </div>
  );
}

type TypeKey = RequestType | "tasks" | "all";
/**
 * Items without a request type share the key "tasks".
 */
const typeKeyOf = ({ requestType }: WorkItem) => requestType ?? "tasks";

type TypeFilterProps = { items: WorkItem[]; value: TypeKey; onChange: (type: TypeKey) => void };

function TypeFilter({ items, value, onChange }: TypeFilterProps) {
  const t = useT();
  const { number } = useFormat();
  const typeLabel = useRequestTypeLabel();
  // A map keeps insertion order, so the filters follow the order in which types first occur, and a
  // type without items gets none. Leave, task, leave gives Leave 2 and then tasks 1.
  const counts = new Map<RequestType | "tasks", number>();
  for (const item of items) counts.set(typeKeyOf(item), (counts.get(typeKeyOf(item)) ?? 0) + 1);
  // The cast gives the array its element type. Inferred from the text alone, type would be string,
  // which onChange does not accept.
  const choices = [{ type: "all" as TypeKey, label: t("inbox.filters.all") }];
  for (const [type, count] of counts) {
    const name = type === "tasks" ? t("inbox.filters.tasks") : typeLabel(type);
    choices.push({ type, label: `${name} ${number(count)}` });
  }
  return (
    <div role="radiogroup" aria-label={t("inbox.filters.label")} className={classes.chips}>
      {choices.map(({ type, label }) => (
        <label key={type} className={classes.chip}>
          <input type="radio" name="type" checked={type === value} onChange={() => onChange(type)} />
          {label}
        </label>
      ))}
    </div>
  );
}
