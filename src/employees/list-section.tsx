import { Group, Stack, Text } from "@mantine/core";
import type { UseQueryResult } from "@tanstack/react-query";
import type { ReactNode } from "react";
import { SectionHeader } from "../client/kit/page";
import { EmptyState, QueryView } from "../client/kit/query-view";
import { RowList } from "../client/kit/row-list";

type FilePartProps = {
  title: string;
  /** The heading above it says the same. */
  hideTitle?: boolean;
  hint?: string;
  action?: ReactNode;
  children: ReactNode;
};

/** A titled part of a section in an employee's file. */
export function FilePart({ title, hideTitle, hint, action, children }: FilePartProps) {
  const hintText = hint && (
    <Text size="sm" c="dimmed">
      {hint}
    </Text>
  );
  return (
    <Stack component="section" aria-label={title} gap="sm">
      {hideTitle ? (
        (hint || action) && (
          <Group justify={hint ? "space-between" : "flex-end"} gap="sm">
            {hintText}
            {action}
          </Group>
        )
      ) : (
        <>
          <SectionHeader title={title}>{action}</SectionHeader>
          {hintText}
        </>
      )}
      {children}
    </Stack>
  );
}

type ListSectionProps<Item> = Omit<FilePartProps, "children"> & {
  /** `action` is the button to add one. An empty list has it in its middle. */
  query: UseQueryResult<Item[]>;
  empty: { title: string; description?: string };
  /** One `RowListItem` for each. */
  children: (items: Item[]) => ReactNode;
};

/** A list in an employee's file, with its heading and its states. */
export const ListSection = <Item,>({ query, empty, action, children, ...part }: ListSectionProps<Item>) => (
  <FilePart {...part} action={query.data?.length !== 0 && action}>
    <QueryView
      query={query}
      isKept
      isEmpty={(items) => items.length === 0}
      empty={<EmptyState compact card {...empty} action={action} />}
    >
      {(items) => <RowList label={part.title}>{children(items)}</RowList>}
    </QueryView>
  </FilePart>
);
