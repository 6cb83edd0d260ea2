/*
 * Shows a list of entries with a name and a code, and lets the user add, edit and archive them.
 * The caller brings the query, the texts, the archive command and the edit dialog, while the card
 * keeps which entry is open and for what. A click sets that state, the state decides which dialog
 * is drawn, and closing sets it back to null. The card changes no rows itself: the list follows
 * the query once a command has refreshed it.
 */
import { Button, Text } from "@mantine/core";
import IconArchive from "@tabler/icons-react/icons/IconArchive";
import IconPencil from "@tabler/icons-react/icons/IconPencil";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import type { UseQueryResult } from "@tanstack/react-query";
import { type ReactNode, useState } from "react";
import { useCommand } from "../../client/api/command";
import { RowActions } from "../../client/kit/actions-menu";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { factLine, isolate, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";

/**
 * The least an entry must have to be listed here; the caller's own type may hold more, which
 * `facts`, `badges` and `dialog` then get to see.
 */
type Entry = {
  id: string;
  version: number;
  code: string;
  nameAr: string | null;
  nameEn: string | null;
  archivedAt: string | null;
};

type CatalogueCardProps<Item extends Entry> = {
  title: string;
  intro: string;
  addLabel: string;
  none: string;
  query: UseQueryResult<Item[]>;
  facts: (item: Item) => string[];
  badges?: (item: Item) => ReactNode;
  /**
   * Without `onDone`, because the card sets its own there to close the confirmation.
   */
  archive: Omit<Parameters<typeof useCommand<Item>>[0], "onDone">;
  /** Of an entry, or of a new one. */
  dialog: (item: Item | null, close: () => void) => ReactNode;
};

/**
 * Null in the state means that nothing is open. `{ item: null }` is a new entry, `{ item }` an
 * edit, and `{ item, isArchiving: true }` the question before archiving.
 */
type Opened<Item> = { item: Item | null; isArchiving?: true };

/** A list that the company keeps for its papers. What is archived is no longer chosen, and no longer shown. */
export function CatalogueCard<Item extends Entry>(props: CatalogueCardProps<Item>) {
  const { title, intro, addLabel, none, query, facts, badges, dialog } = props;
  const t = useT();
  const nameOf = useLocalizedName();
  const [opened, setOpened] = useState<Opened<Item> | null>(null);
  const close = () => setOpened(null);
  // One command serves all rows, so its error outlives the dialog it came from unless it is reset.
  const archive = useCommand({ ...props.archive, onDone: close });
  const titleOf = (item: Item) => nameOf(item) || item.code;
  // Undefined until the data is there, which is not the same as empty: both the button's place and
  // the empty state depend on the difference.
  const items = query.data?.filter(({ archivedAt }) => !archivedAt);
  // Drawn in one place at a time: in the header while the list is unknown or has entries, and in
  // the empty state when the length is 0. A list whose entries are all archived counts as empty.
  const add = (
    <Button variant="light" leftSection={<IconPlus size={18} />} onClick={() => setOpened({ item: null })}>
      {addLabel}
    </Button>
  );
  return (
    <Section variant="card" title={title} description={intro} action={items?.length !== 0 && add}>
      <QueryView query={query}>
        {() =>
          items?.length ? (
            <RowList label={title}>
              {items.map((item) => (
                <RowListItem
                  key={item.id}
                  title={titleOf(item)}
                  badges={badges?.(item)}
                  meta={factLine(...facts(item))}
                  actions={
                    <RowActions
                      actions={[
                        {
                          label: t("employees.actions.edit"),
                          buttonName: `${t("employees.actions.edit")}: ${titleOf(item)}`,
                          icon: <IconPencil size={16} />,
                          onClick: () => setOpened({ item }),
                        },
                        {
                          label: t("docSettings.archive"),
                          icon: <IconArchive size={18} />,
                          danger: true,
                          onClick: () => setOpened({ item, isArchiving: true }),
                        },
                      ]}
                    />
                  }
                />
              ))}
            </RowList>
          ) : (
            <EmptyState compact title={none} action={add} />
          )
        }
      </QueryView>
      {opened && !opened.isArchiving && dialog(opened.item, close)}
      {opened?.isArchiving && opened.item && (
        <ConfirmDialog
          title={t("docSettings.archiveTitle", { name: isolate(titleOf(opened.item)) })}
          danger
          confirmLabel={t("docSettings.archive")}
          command={archive}
          onConfirm={() => opened.item && archive.run(opened.item)}
          onClose={() => {
            close();
            // Cleared on closing, so that a failed archive of one entry is not shown when the next
            // one is about to be archived.
            archive.reset();
          }}
        >
          <Text size="sm">{t("docSettings.archiveText")}</Text>
        </ConfirmDialog>
      )}
    </Section>
  );
}
