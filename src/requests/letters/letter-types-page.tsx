import { Button, Text } from "@mantine/core";
import IconArchive from "@tabler/icons-react/icons/IconArchive";
import IconPencil from "@tabler/icons-react/icons/IconPencil";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { PageShell } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { StatusBadge } from "../../client/kit/status-badge";
import { type Column, DataTable } from "../../client/kit/table";
import { isolate, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { hasPermission, useMe } from "../../client/session/session-data";
import type { LetterType } from "../../contracts/letters";
import { archiveLetterType, refreshLetters, useLetterTypes } from "./letters-data";

const LetterTypeDialog = lazyDialog(() => import("./letter-type-dialog"), "LetterTypeDialog");

const columns: Column<LetterType>[] = [
  {
    key: "name",
    header: "letters.types.nameColumn",
    cell: (type, { nameOf }) => nameOf(type) || type.code,
    phone: "title",
  },
  {
    key: "salary",
    header: "letters.types.salaryMode",
    cell: ({ salaryMode }, { t }) => t(`letters.types.salaryModes.${salaryMode}`),
  },
  { key: "flags", header: "letters.types.flagsColumn", cell: (type) => <TypeBadges {...type} />, phone: "badge" },
];

function TypeBadges({ isSystem, employeeCanRequest }: LetterType) {
  const t = useT();
  if (!isSystem && employeeCanRequest)
    return (
      <Text span visibleFrom="sm">
        —
      </Text>
    );
  return (
    <>
      {isSystem && <StatusBadge tone="neutral">{t("letters.types.system")}</StatusBadge>}{" "}
      {!employeeCanRequest && <StatusBadge tone="info">{t("letters.types.hrOnly")}</StatusBadge>}
    </>
  );
}

/** The letters that can be asked for, with the text of each. */
export function LetterTypesPage() {
  const t = useT();
  const me = useMe();
  const types = useLetterTypes();
  const [edited, edit] = useState<LetterType | "new" | null>(null);
  const [archived, archive] = useState<LetterType | null>(null);
  const canManage = hasPermission(me, "letterType.manage");
  usePreload(LetterTypeDialog, canManage && types.isFetched);
  if (!me) return null;
  return (
    <PageShell
      title={t("letters.types.title")}
      description={t("letters.types.intro")}
      breadcrumbs={[
        { to: "/letters", label: t("nav.items.actions") },
        { to: "/letters", label: t("actionsHub.tabs.letters") },
        { label: t("letters.types.title") },
      ]}
      primaryAction={
        canManage && (
          <Button leftSection={<IconPlus size={18} />} onClick={() => edit("new")}>
            {t("letters.types.add")}
          </Button>
        )
      }
    >
      <QueryView
        query={types}
        isKept
        isEmpty={(list) => list.length === 0}
        empty={<EmptyState compact card title={t("letters.types.none")} description={t("letters.types.noneHint")} />}
      >
        {(list) => (
          <DataTable
            label={t("letters.types.title")}
            rows={list}
            rowKey={({ id }) => id}
            columns={columns}
            onRowClick={canManage && edit}
            actions={
              canManage &&
              ((type) => [
                { label: t("letters.types.edit"), icon: <IconPencil size={18} />, onClick: () => edit(type) },
                !type.isSystem && {
                  label: t("letters.types.archive"),
                  icon: <IconArchive size={18} />,
                  danger: true,
                  onClick: () => archive(type),
                },
              ])
            }
          />
        )}
      </QueryView>
      {edited && <LetterTypeDialog type={edited === "new" ? null : edited} onClose={() => edit(null)} />}
      {archived && <ArchiveTypeDialog type={archived} onClose={() => archive(null)} />}
    </PageShell>
  );
}

function ArchiveTypeDialog({ type, onClose }: { type: LetterType; onClose: () => void }) {
  const t = useT();
  const name = useLocalizedName()(type) || type.code;
  const archive = useCommand({ send: () => archiveLetterType(type), refresh: refreshLetters, onDone: onClose });
  return (
    <ConfirmDialog
      title={t("letters.types.archive")}
      confirmLabel={t("letters.types.archive")}
      danger
      command={archive}
      onConfirm={archive.run}
      onClose={onClose}
    >
      {t("letters.types.archiveConfirm", { name: isolate(name) })}
    </ConfirmDialog>
  );
}
