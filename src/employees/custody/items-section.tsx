import { Button, Stack } from "@mantine/core";
import IconArchive from "@tabler/icons-react/icons/IconArchive";
import IconPencil from "@tabler/icons-react/icons/IconPencil";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import type { RowAction } from "../../client/kit/actions-menu";
import { useKept } from "../../client/kit/kept";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { Several } from "../../client/kit/several";
import { DataTable } from "../../client/kit/table";
import { Toolbar, ToolbarFilter } from "../../client/kit/toolbar";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { CustodyCategory, CustodyItem } from "../../contracts/custody";
import type { Me } from "../../contracts/me";
import { managesAnyCustody, managesCustodyOf } from "../access";
import { useOrgNames } from "../org-data";
import { RemovalDialog } from "../removal-dialog";
import { archiveCustodyItem, custodyItemsQuery, refreshCustodyItems } from "./custody-data";
import { columns } from "./item-columns";

type CustodyItemsSectionProps = {
  me: Me;
  categories: CustodyCategory[];
  /** Only for who may. */
  onAdd: false | (() => void);
  onEdit: (item: CustodyItem) => void;
  onIssue: (item: CustodyItem) => void;
};

/** All that the company hands out, and who has it. */
export function CustodyItemsSection({ me, categories, onAdd, onEdit, onIssue }: CustodyItemsSectionProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  useOrgNames(me); // of the holders
  const items = useQuery(custodyItemsQuery);
  const [search, setSearch] = useKept("search", "");
  const [categoryId, setCategoryId] = useKept("category", "");
  const [archived, setArchived] = useState<CustodyItem | null>(null);

  const actionsOf = (item: CustodyItem): (RowAction | false)[] => {
    const label = t("custody.issue.button");
    if (!managesCustodyOf(me, item.categoryId)) return [];
    return [
      item.quantityAvailable > 0 && { label, buttonName: label, variant: "light", onClick: () => onIssue(item) },
      { label: t("employees.actions.edit"), icon: <IconPencil size={18} />, onClick: () => onEdit(item) },
      {
        label: t("docSettings.archive"),
        icon: <IconArchive size={18} />,
        danger: true,
        onClick: () => setArchived(item),
      },
    ];
  };

  const wanted = search.trim().toLowerCase();
  const found = items.data?.filter(
    (item) =>
      (!categoryId || item.categoryId === categoryId) &&
      [item.nameAr, item.nameEn, item.serialNumber].some((text) => text?.toLowerCase().includes(wanted)),
  );
  const nothing = items.data?.length
    ? { title: t("custody.items.noMatch"), description: t("custody.items.noMatchHint") }
    : {
        title: t("custody.items.none"),
        description: t("custody.items.noneHint"),
        action: onAdd && <Button onClick={onAdd}>{t("custody.items.add")}</Button>,
      };
  return (
    <Stack>
      {items.data && items.data.length > 0 && (
        <Toolbar
          search={{ value: search, onChange: setSearch, placeholder: t("custody.items.search") }}
          filters={
            <ToolbarFilter
              label={t("custody.category")}
              allLabel={t("custody.items.allCategories")}
              options={categories.map((category) => ({ value: category.id, label: nameOf(category) }))}
              value={categoryId}
              onChange={setCategoryId}
            />
          }
          count={found?.length}
        />
      )}
      <QueryView
        query={{ ...items, data: found }}
        isKept
        isEmpty={(rows) => rows.length === 0}
        empty={<EmptyState compact card {...nothing} />}
      >
        {(rows) => (
          <Several of={rows}>
            {(shown) => (
              <DataTable
                label={t("custody.items.title")}
                rows={shown}
                rowKey={({ id }) => id}
                rowLabel={nameOf}
                columns={columns}
                actions={managesAnyCustody(me) && actionsOf}
              />
            )}
          </Several>
        )}
      </QueryView>
      {archived && (
        <RemovalDialog
          title={t("docSettings.archive")}
          question={t("custody.items.archiveConfirm", { name: nameOf(archived) })}
          send={() => archiveCustodyItem(archived)}
          refresh={refreshCustodyItems}
          onClose={() => setArchived(null)}
        />
      )}
    </Stack>
  );
}
