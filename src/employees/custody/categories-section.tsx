import { Button, Group, Stack, Text } from "@mantine/core";
import IconArchive from "@tabler/icons-react/icons/IconArchive";
import IconCategory from "@tabler/icons-react/icons/IconCategory";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { RowActions } from "../../client/kit/actions-menu";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { EmptyState } from "../../client/kit/query-view";
import { RowList, RowListItem } from "../../client/kit/row-list";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { CustodyCategory } from "../../contracts/custody";
import type { Me } from "../../contracts/me";
import { RemovalDialog } from "../removal-dialog";
import { archiveCustodyCategory, custodyItemsQuery, refreshCustodyCategories } from "./custody-data";
import { useCustodianText } from "./custody-parts";

const CustodyCategoryDialog = lazyDialog(() => import("./category-dialog"), "CustodyCategoryDialog");

/** What sorts the items, and who keeps the items of each. */
export function CustodyCategoriesSection({ me, categories }: { me: Me; categories: CustodyCategory[] }) {
  const t = useT();
  const nameOf = useLocalizedName();
  const { number } = useFormat();
  const custodianText = useCustodianText(me);
  const { data: items } = useQuery(custodyItemsQuery);
  const [edited, setEdited] = useState<CustodyCategory | "new" | null>(null);
  const [archived, setArchived] = useState<CustodyCategory | null>(null);

  const countOf = ({ id }: CustodyCategory) =>
    items &&
    t("custody.categories.itemCount", { count: number(items.filter((item) => item.categoryId === id).length) });
  const add = (
    <Button variant="light" leftSection={<IconPlus size={18} />} onClick={() => setEdited("new")}>
      {t("custody.categories.add")}
    </Button>
  );
  return (
    <Stack>
      <Group justify="space-between">
        <Text size="sm" c="dimmed">
          {t("custody.categories.intro")}
        </Text>
        {categories.length > 0 && add}
      </Group>
      {categories.length === 0 ? (
        <EmptyState
          compact
          card
          title={t("custody.categories.none")}
          description={t("custody.categories.noneHint")}
          action={add}
        />
      ) : (
        <RowList label={t("custody.categories.title")}>
          {categories.map((category) => (
            <RowListItem
              key={category.id}
              leading={<IconCategory size={20} color="var(--zarnel-text-dim)" />}
              title={nameOf(category)}
              meta={factLine(custodianText(category), countOf(category))}
              actions={
                <RowActions
                  actions={[
                    {
                      label: t("employees.actions.edit"),
                      buttonName: t("employees.actions.edit"),
                      onClick: () => setEdited(category),
                    },
                    {
                      label: t("docSettings.archive"),
                      icon: <IconArchive size={18} />,
                      danger: true,
                      onClick: () => setArchived(category),
                    },
                  ]}
                />
              }
            />
          ))}
        </RowList>
      )}
      {edited && (
        <CustodyCategoryDialog category={edited === "new" ? null : edited} me={me} onClose={() => setEdited(null)} />
      )}
      {archived && (
        <RemovalDialog
          title={t("docSettings.archive")}
          question={t("docSettings.archiveConfirm", { name: nameOf(archived) })}
          send={() => archiveCustodyCategory(archived)}
          refresh={refreshCustodyCategories}
          onClose={() => setArchived(null)}
        />
      )}
    </Stack>
  );
}
