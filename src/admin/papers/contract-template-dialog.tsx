/*
 * Adds a contract template or edits one, depending on whether it is given a template. The entry is
 * turned into a form of plain strings, checked, and turned back into a body where blank texts are
 * null. Placeholders that are not known are looked for in both texts, once as a check of the form
 * and once in each render while the user types. After a save the list of templates is refreshed
 * and the dialog closes.
 */
import { NativeSelect, Text, Textarea } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { type FormErrors, useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";
import {
  type ContractTemplate,
  templatePlaceholderKeys,
  unknownTemplatePlaceholders,
} from "../../contracts/contract-templates";
import { contractTypes } from "../../contracts/shared-lists";
import { createContractTemplate, refreshContractTemplates, updateContractTemplate } from "../paper-lists-data";
import { CodeAndNamesFields, checkCodeAndNames, codeAndNamesOf } from "./code-and-names";

/**
 * A new template starts with no contract type, so that the user has to pick one; the cast adds
 * that empty choice to the known types.
 */
const formOf = (template: ContractTemplate | null) => ({
  ...codeAndNamesOf(template),
  contractType: (template?.contractType ?? "") as ContractTemplate["contractType"] | "",
  bodyAr: template?.bodyAr ?? "",
  bodyEn: template?.bodyEn ?? "",
});
type Form = ReturnType<typeof formOf>;

/**
 * Both texts are searched as one. The line break keeps the end of the first from running into the
 * start of the second.
 */
const unknownIn = ({ bodyAr, bodyEn }: Form) => unknownTemplatePlaceholders(`${bodyAr}\n${bodyEn}`);

/**
 * One language is enough for the body, and only when both are blank is it asked for. An unknown
 * placeholder is reported at the Arabic text even if it stands in the English one, so both errors
 * of the body appear in one place.
 */
function check(form: Form): FormErrors<Form> {
  const unknown = unknownIn(form);
  return {
    ...checkCodeAndNames(form),
    contractType: !form.contractType && "employees.form.required",
    bodyAr:
      (!form.bodyAr.trim() && !form.bodyEn.trim() && "docSettings.templates.bodyRequired") ||
      (unknown.length > 0 && ["docSettings.templates.unknown", { names: unknown.join("، ") }]),
  };
}

/** As it was typed, with its blank lines; nothing when there is nothing in it. */
const textIn = (typed: string) => (typed.trim() ? typed : null);

/**
 * The list of types is reversed after `map`, which made a new array, so the shared `contractTypes`
 * keeps its order.
 */
export function ContractTemplateDialog({
  template,
  onClose,
}: {
  template: ContractTemplate | null;
  onClose: () => void;
}) {
  const t = useT();
  const save = useCommand({
    send: ({ code, nameAr, nameEn, contractType, bodyAr, bodyEn }: Form) => {
      // The code is left out here since an update must not carry it. `check` has already marked an
      // empty contract type as an error, and the fallback takes the empty string out of the type.
      const body = {
        nameAr: nameAr.trim() || null,
        nameEn: nameEn.trim() || null,
        contractType: contractType || "indefinite",
        bodyAr: textIn(bodyAr),
        bodyEn: textIn(bodyEn),
      };
      // The template itself is passed on, as it brings the id and the version that the update
      // needs.
      return template ? updateContractTemplate(template, body) : createContractTemplate({ code, ...body });
    },
    refresh: refreshContractTemplates,
    onDone: onClose,
  });
  const { values, field, submit } = useForm(formOf(template), check, save.error);
  // Worked out from the values as they are now, not from the last check.
  const unknown = unknownIn(values);
  // Taken apart from the input so that its own error can go first, with the live hint about
  // placeholders shown only when there is none.
  const arabic = field("bodyAr");
  return (
    <FormDialog
      title={t(template ? "docSettings.templates.editTitle" : "docSettings.templates.add")}
      columns={2}
      command={save}
      onSubmit={submit(save.run)}
      onClose={onClose}
    >
      <CodeAndNamesFields isNew={!template} field={field} />
      <FullRow>
        <NativeSelect
          label={t("employees.contracts.type")}
          withAsterisk
          data={[
            { value: "", label: t("employees.form.pick") },
            ...contractTypes.map((value) => ({ value, label: t(`employees.contracts.types.${value}`) })).reverse(),
          ]}
          {...field("contractType")}
        />
      </FullRow>
      <FullRow>
        <Textarea
          label={t("docSettings.templates.bodyAr")}
          rows={8}
          {...arabic}
          // Said while it is typed: the misspelt name is still under the eye.
          error={
            arabic.error ?? (unknown.length > 0 && t("docSettings.templates.unknown", { names: unknown.join("، ") }))
          }
        />
      </FullRow>
      <FullRow>
        <Textarea label={t("docSettings.templates.bodyEn")} rows={4} dir="ltr" {...field("bodyEn")} />
      </FullRow>
      <FullRow>
        <Text size="sm">{t("docSettings.templates.placeholders")}</Text>
        <Text size="xs" c="dimmed" dir="ltr" style={{ overflowWrap: "anywhere" }}>
          {templatePlaceholderKeys.map((name) => `{{${name}}}`).join("  ")}
        </Text>
      </FullRow>
    </FormDialog>
  );
}
