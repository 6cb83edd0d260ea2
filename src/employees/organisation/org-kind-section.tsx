import { Alert, Button } from "@mantine/core";
import IconPlus from "@tabler/icons-react/icons/IconPlus";
import type { UseQueryResult } from "@tanstack/react-query";
import { useCallback, useState } from "react";
import { useCommand } from "../../client/api/command";
import { isApiError } from "../../client/api/errors";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { usePreload } from "../../client/kit/lazy-dialog";
import { Section } from "../../client/kit/page";
import { EmptyState, QueryView } from "../../client/kit/query-view";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { Me } from "../../contracts/me";
import { canManageOrgKind, type OrgKind } from "../access";
import { JobDescriptionDialog, OrgItemDialog } from "./lazy-dialogs";
import { isMultiEntity, type OrgUnits, orgFields } from "./org-fields";
import { type OrgAction, OrgRows } from "./org-rows";
import { archiveCatalogItem, type OrgItem, refreshOrgKind } from "./structure-data";

type OrgKindSectionProps = {
  kind: OrgKind;
  query: UseQueryResult<OrgItem[]>;
  units: OrgUnits;
  me: Me;
};

/** One kind of units: its list and what can be done with it. */
export function OrgKindSection({ kind, query, units, me }: OrgKindSectionProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const [doing, setDoing] = useState<{ action: OrgAction | "add"; item: OrgItem | null } | null>(null);
  const [notice, setNotice] = useState("");
  const canManage = canManageOrgKind(me, kind);
  usePreload(OrgItemDialog, canManage);

  const start = useCallback((action: OrgAction | "add", item: OrgItem | null) => {
    setNotice("");
    setDoing({ action, item });
  }, []);
  const close = () => setDoing(null);
  const finish = (message: "org.saved" | "org.archive.done") => (item: OrgItem) => {
    close();
    setNotice(t(message, { name: nameOf(item) }));
  };

  const add = canManage && (
    <Button variant="light" leftSection={<IconPlus size={18} />} onClick={() => start("add", null)}>
      {t(`org.add.${kind}`)}
    </Button>
  );
  const { action, item = null } = doing ?? {};
  const [entity] = units["legal-entities"];
  return (
    <>
      <Section title={t(`org.tabs.${kind}`)} action={query.data?.length ? add : undefined}>
        {notice && (
          <Alert color="success" role="status">
            {notice}
          </Alert>
        )}
        <QueryView
          query={query}
          isEmpty={(items) => items.length === 0}
          empty={
            <EmptyState
              compact
              card
              title={t(`org.empty.${kind}`)}
              description={t(`org.emptyText.${kind}`)}
              action={add}
            />
          }
        >
          {() => <OrgRows kind={kind} {...units} canManage={canManage} onAct={start} />}
        </QueryView>
      </Section>

      {(action === "add" || action === "edit") && (
        <OrgItemDialog
          kind={kind}
          item={item}
          fields={orgFields(kind, units, { me, nameOf, item })}
          // The form does not ask which company a branch belongs to while there is one.
          defaults={kind === "branches" && entity && !isMultiEntity(units) ? { legalEntityId: entity.id } : undefined}
          onClose={close}
          onSaved={finish("org.saved")}
        />
      )}
      {action === "archive" && item && (
        <ArchiveDialog kind={kind} item={item} onClose={close} onArchived={finish("org.archive.done")} />
      )}
      {action === "describe" && item && <JobDescriptionDialog jobTitle={item} canPublish={canManage} onClose={close} />}
    </>
  );
}

type ArchiveDialogProps = {
  kind: OrgKind;
  item: OrgItem;
  onClose: () => void;
  onArchived: (item: OrgItem) => void;
};

function ArchiveDialog({ kind, item, onClose, onArchived }: ArchiveDialogProps) {
  const t = useT();
  const name = useLocalizedName()(item);
  const archive = useCommand({
    send: () => archiveCatalogItem(kind, item),
    refresh: refreshOrgKind(kind),
    onDone: onArchived,
  });
  const close = () => {
    if (isApiError(archive.error, "VERSION_MISMATCH")) archive.refresh();
    onClose();
  };
  return (
    <ConfirmDialog
      title={t("org.archive.title", { name })}
      confirmLabel={t("org.actions.archive")}
      danger
      command={archive}
      onConfirm={archive.run}
      onClose={close}
    >
      {t("org.archive.confirm", { name })}
    </ConfirmDialog>
  );
}
