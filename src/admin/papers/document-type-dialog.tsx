/*
 * Adds a document type or edits one, depending on whether it is given a type. The days of warning
 * are kept as typed text in the form and become a number, or null, only when the body is built.
 * Their field is shown only while the type has an expiry, and it is brought within 1 to 365 both
 * on leaving it and on saving. After a save the list of types is refreshed and the dialog closes.
 */
import { Checkbox, NativeSelect } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { bodyOf } from "../../client/kit/body";
import { DecimalField } from "../../client/kit/decimal-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import { type DocumentType, documentFieldGroups } from "../../contracts/documents";
import { createDocumentType, refreshDocumentTypes, updateDocumentType } from "../paper-lists-data";
import { CodeAndNamesFields, checkCodeAndNames, codeAndNamesOf } from "./code-and-names";

/**
 * Days that are null become an empty text, not "null", because the fallback is applied before
 * `String`.
 */
const formOf = (type: DocumentType | null) => ({
  ...codeAndNamesOf(type),
  fieldGroup: (type?.fieldGroup ?? "") as NonNullable<DocumentType["fieldGroup"]> | "",
  hasExpiry: type?.hasExpiry ?? false,
  expiryWarningDays: String(type?.expiryWarningDays ?? ""),
  required: type?.required ?? false,
});

/** A number out of bounds becomes the nearer one when its field is left. */
const withinYear = (typed: string) =>
  /\d/.test(typed) ? String(Math.min(365, Math.max(1, Math.round(Number(typed) || 1)))) : "";

export function DocumentTypeDialog({ type, onClose }: { type: DocumentType | null; onClose: () => void }) {
  const t = useT();
  const save = useCommand({
    send: (form: ReturnType<typeof formOf>) => {
      // The code is taken out so that an update does not carry it; creating puts it back from the
      // form.
      const { code, ...typed } = bodyOf(form, null);
      // Brought within bounds once more, as a form can be sent while the field still has the
      // focus. "400" gives 365, "0" gives 1, "12.6" gives 13, and a text without digits gives an
      // empty one. Without an expiry the days are dropped, though the form may still hold them.
      const days = form.hasExpiry ? withinYear(form.expiryWarningDays) : "";
      // Stands after the spread, so the number or null replaces the typed text of the same name.
      const body = { ...typed, expiryWarningDays: days ? Number(days) : null };
      return type ? updateDocumentType(type, body) : createDocumentType({ code: form.code, ...body });
    },
    refresh: refreshDocumentTypes,
    onDone: onClose,
  });
  // `values` is needed beside the inputs' own bindings: it decides whether the days are shown, and
  // it is what the blur corrects.
  const { values, set, field, box, submit } = useForm(formOf(type), checkCodeAndNames, save.error);
  return (
    <FormDialog
      title={t(type ? "docSettings.types.editTitle" : "docSettings.types.add")}
      columns={2}
      command={save}
      onSubmit={submit(save.run)}
      onClose={onClose}
    >
      <CodeAndNamesFields isNew={!type} field={field} />
      <FullRow>
        <NativeSelect
          label={t("docSettings.types.fieldGroup")}
          description={t("docSettings.types.fieldGroupHint")}
          data={[
            { value: "", label: t("docSettings.types.groups.none") },
            ...documentFieldGroups.map((value) => ({ value, label: t(`docSettings.types.groups.${value}`) })),
          ]}
          {...field("fieldGroup")}
        />
      </FullRow>
      <FullRow>
        <Checkbox label={t("docSettings.types.hasExpiry")} {...box("hasExpiry")} />
      </FullRow>
      {values.hasExpiry && (
        <FullRow>
          <DecimalField
            label={t("docSettings.types.warningDays")}
            description={t("docSettings.types.warningDaysHint")}
            inputMode="numeric"
            {...field("expiryWarningDays")}
            onBlur={() => set({ expiryWarningDays: withinYear(values.expiryWarningDays) })}
          />
        </FullRow>
      )}
      <FullRow>
        <Checkbox
          label={t("docSettings.types.required")}
          description={t("docSettings.types.requiredHint")}
          {...box("required")}
        />
      </FullRow>
    </FormDialog>
  );
}
