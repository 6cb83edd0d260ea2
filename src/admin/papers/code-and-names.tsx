/*
 * Holds the part that the document type and contract template dialogs share: a code and two names,
 * with their start values, checks and inputs.
 */
import { TextInput } from "@mantine/core";
import { FullRow } from "../../client/kit/full-row";
import type { useForm } from "../../client/kit/use-form";
import { useT } from "../../client/prefs/translate";

export type CodeAndNames = { code: string; nameAr: string; nameEn: string };

/**
 * Null names become empty strings for the inputs; the dialogs turn them back when they save.
 */
export const codeAndNamesOf = (entry: { code: string; nameAr: string | null; nameEn: string | null } | null) => ({
  code: entry?.code ?? "",
  nameAr: entry?.nameAr ?? "",
  nameEn: entry?.nameEn ?? "",
});

/**
 * A code has 1 to 40 characters and starts with a small Latin letter: "id_card" passes, "2nd" and
 * "Id" do not. False means no error.
 */
export const checkCodeAndNames = ({ code, nameAr, nameEn }: CodeAndNames) => {
  // One name is enough. With both blank, both fields are marked.
  const isNameless = !nameAr.trim() && !nameEn.trim() && "org.fields.nameRequired";
  return {
    code: !/^[a-z][a-z0-9_]{0,39}$/.test(code) && "docSettings.codeInvalid",
    nameAr: isNameless,
    nameEn: isNameless,
  } as const;
};

/**
 * For an entry that exists the code input is left out, yet the code stays in the form and is
 * checked with the rest.
 */
type CodeAndNamesFieldsProps = { isNew: boolean; field: ReturnType<typeof useForm<CodeAndNames>>["field"] };

/** The code is given once: what refers to it must find it for ever. */
export function CodeAndNamesFields({ isNew, field }: CodeAndNamesFieldsProps) {
  const t = useT();
  return (
    <>
      {isNew && (
        <FullRow>
          <TextInput
            label={t("docSettings.code")}
            description={t("docSettings.codeHint")}
            withAsterisk
            maxLength={40}
            dir="ltr"
            autoComplete="off"
            {...field("code")}
          />
        </FullRow>
      )}
      <TextInput label={t("employees.fields.nameAr")} maxLength={200} {...field("nameAr")} />
      <TextInput label={t("employees.fields.nameEn")} maxLength={200} dir="ltr" {...field("nameEn")} />
    </>
  );
}
