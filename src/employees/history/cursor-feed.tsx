import { Card } from "@mantine/core";
import type { UseInfiniteQueryResult } from "@tanstack/react-query";
import type { ReactNode } from "react";
import { GrowingView } from "../../client/kit/growing-view";
import { EmptyState } from "../../client/kit/query-view";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { type FeedPlace, feedPlaces } from "./feed-places";
import classes from "./history.module.css";

type CursorFeedProps<Item> = {
  query: UseInfiniteQueryResult<Item[]>;
  empty: { title: string; description: string };
  /** The accessible name of the list. */
  label: string;
  /** The day under whose heading an entry stands. */
  groupDay?: (item: Item) => string;
  render: (item: Item, place: FeedPlace) => ReactNode;
};

/** What happened, the latest first, and more of it at the press of a button. */
export function CursorFeed<Item>({ query, empty, label, groupDay, render }: CursorFeedProps<Item>) {
  const t = useT();
  const { date } = useFormat();
  const words = { today: t("employees.activity.today"), yesterday: t("employees.activity.yesterday"), date };
  return (
    <GrowingView
      query={query}
      isEmpty={(items) => items.length === 0 && !query.hasNextPage}
      empty={<EmptyState compact card {...empty} />}
    >
      {(items) => {
        const places = feedPlaces(
          items.map((item) => groupDay?.(item)),
          words,
        );
        return (
          <Card>
            <ul aria-label={label} className={classes.feed}>
              {items.map((item, index) => render(item, places[index] ?? { isLast: true }))}
            </ul>
          </Card>
        );
      }}
    </GrowingView>
  );
}
