import { Group, Stack, Text } from "@mantine/core";
import type { UseQueryResult } from "@tanstack/react-query";
import type { ReactNode } from "react";
import { SectionHeader } from "../client/kit/page";
import { EmptyState, QueryView } from "../client/kit/query-view";
import { RowList } from "../client/kit/row-list";

type ListSectionProps<Item> = {
  title: string;
  /** The heading above the list says the same. */
  hideTitle?: boolean;
  hint?: string;
  /** The button to add one. An empty list has it in its middle. */
  action?: ReactNode;
  query: UseQueryResult<Item[]>;
  empty: { title: string; description?: string };
  /** One `RowListItem` for each. */
  children: (items: Item[]) => ReactNode;
};

/** A list in an employee's file, with its heading and its states. */
export function ListSection<Item>({ title, hideTitle, hint, query, children, ...props }: ListSectionProps<Item>) {
  const { action, empty } = props;
  const button = query.data?.length !== 0 && action;
  const hintText = hint && (
    <Text size="sm" c="dimmed">
      {hint}
    </Text>
  );
  return (
    <Stack component="section" aria-label={title} gap="sm">
      {hideTitle ? (
        <Group justify="space-between" gap="sm">
          {hintText}
          {button}
        </Group>
      ) : (
        <>
          <SectionHeader title={title}>{button}</SectionHeader>
          {hintText}
        </>
      )}
      <QueryView
        query={query}
        isKept
        isEmpty={(items) => items.length === 0}
        empty={<EmptyState compact card {...empty} action={action} />}
      >
        {(items) => <RowList label={title}>{children(items)}</RowList>}
      </QueryView>
    </Stack>
  );
}
