import { TextInput } from "@mantine/core";
import { useState } from "react";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { LongSelect } from "../../client/kit/long-select";
import { useForm } from "../../client/kit/use-form";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { OrgKind } from "../access";
import type { OrgField } from "./org-fields";
import { checkOrgItem, initialOrgItemValues, type OrgItemForm, orgItemChanges } from "./org-item-form";
import { createCatalogItem, type OrgItem, type OrgItemBody, refreshOrgKind, updateCatalogItem } from "./structure-data";

type OrgItemDialogProps = {
  kind: OrgKind;
  /** Null for a new one. */
  item: OrgItem | null;
  fields: OrgField[];
  /** What a new one has though the form may not ask for it. */
  defaults?: OrgItemForm;
  onClose: () => void;
  onSaved: (item: OrgItem) => void;
};

export function OrgItemDialog({ kind, item, fields, defaults = {}, onClose, onSaved }: OrgItemDialogProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const [initial] = useState(() => initialOrgItemValues(item, fields, defaults));
  const save = useCommand({
    send: (body: OrgItemBody) => (item ? updateCatalogItem(kind, item, body) : createCatalogItem(kind, body)),
    refresh: refreshOrgKind(kind),
    onDone: onSaved,
  });
  const form = useForm(initial, checkOrgItem(fields), save.error);
  const submit = form.submit((values) => {
    const body = orgItemChanges(values, initial, item === null, defaults);
    if (Object.keys(body).length > 0) save.run(body);
    else onClose();
  });
  return (
    <FormDialog
      title={item ? t("org.editTitle", { name: nameOf(item) }) : t(`org.add.${kind}`)}
      columns={2}
      command={save}
      onSubmit={submit}
      onClose={onClose}
    >
      {fields.map(({ key, label, description, required, ltr, maxLength, options, noneLabel }) => {
        const shown = { label: t(label), description: description && t(description), withAsterisk: Boolean(required) };
        return options ? (
          <LongSelect
            key={key}
            {...shown}
            data={options}
            searchable={options.length > 7}
            allowDeselect={Boolean(noneLabel)}
            clearable={Boolean(noneLabel)}
            placeholder={noneLabel && t(noneLabel)}
            {...form.choice(key)}
          />
        ) : (
          <TextInput key={key} {...shown} dir={ltr ? "ltr" : undefined} maxLength={maxLength} {...form.field(key)} />
        );
      })}
    </FormDialog>
  );
}
