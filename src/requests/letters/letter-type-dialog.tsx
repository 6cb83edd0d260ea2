import { Checkbox, NativeSelect, Text, Textarea, TextInput } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { FormDialog } from "../../client/kit/dialogs";
import { FieldGrid } from "../../client/kit/form";
import { FullRow } from "../../client/kit/full-row";
import { useForm } from "../../client/kit/use-form";
import { isolateLtr } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import {
  type LetterType,
  letterAvailabilities,
  letterPlaceholders,
  letterSalaryModes,
  letterTypeCodePattern,
  salaryBases,
} from "../../contracts/letters";
import { createLetterType, refreshLetters, updateLetterType } from "./letters-data";

const formOf = (type: LetterType | null) => ({
  code: type?.code ?? "",
  nameAr: type?.nameAr ?? "",
  nameEn: type?.nameEn ?? "",
  bodyAr: type?.bodyAr ?? "",
  bodyEn: type?.bodyEn ?? "",
  salaryMode: type?.salaryMode ?? "none",
  defaultSalaryBasis: type?.defaultSalaryBasis ?? "none",
  availability: type?.availability ?? "in_service",
  needsLeave: type?.needsLeave ?? false,
  employeeCanRequest: type?.employeeCanRequest ?? true,
});
type TypeForm = ReturnType<typeof formOf>;

/** A text that was left blank is not sent: a type always keeps one name and one text. */
function fieldsOf({ code, nameAr, nameEn, bodyAr, bodyEn, ...choices }: TypeForm) {
  const texts = Object.entries({ nameAr, nameEn, bodyAr, bodyEn }).map(([name, text]) => [name, text.trim()]);
  return { ...Object.fromEntries(texts.filter(([, text]) => text)), ...choices };
}

/** Writes a new letter type, or changes one. */
export function LetterTypeDialog({ type, onClose }: { type: LetterType | null; onClose: () => void }) {
  const t = useT();
  const save = useCommand({
    send: (form: TypeForm) =>
      type ? updateLetterType(type, fieldsOf(form)) : createLetterType({ code: form.code, ...fieldsOf(form) }),
    refresh: refreshLetters,
    onDone: onClose,
  });
  const { field, box, submit } = useForm(
    formOf(type),
    ({ code, nameAr, nameEn, bodyAr, bodyEn }) => ({
      code: !type && !letterTypeCodePattern.test(code) && "letters.types.codeInvalid",
      nameAr: !nameAr.trim() && !nameEn.trim() && "letters.types.nameRequired",
      bodyAr: !bodyAr.trim() && !bodyEn.trim() && "letters.types.bodyRequired",
    }),
    save.error,
  );
  const placeholders = letterPlaceholders.map((name) => isolateLtr(`{{${name}}}`)).join("، ");
  return (
    <FormDialog
      title={t(type ? "letters.types.edit" : "letters.types.add")}
      columns={2}
      command={save}
      onSubmit={submit(save.run)}
      onClose={onClose}
    >
      {!type && (
        <FullRow>
          <TextInput
            label={t("letters.types.code")}
            description={t("letters.types.codeHint")}
            withAsterisk
            dir="ltr"
            autoCapitalize="none"
            autoCorrect="off"
            spellCheck={false}
            {...field("code")}
          />
        </FullRow>
      )}
      <TextInput label={t("letters.types.nameAr")} maxLength={100} {...field("nameAr")} />
      <TextInput label={t("letters.types.nameEn")} dir="ltr" maxLength={100} {...field("nameEn")} />
      <FullRow>
        <Textarea label={t("letters.types.bodyAr")} rows={6} maxLength={20_000} {...field("bodyAr")} />
      </FullRow>
      <FullRow>
        <Textarea label={t("letters.types.bodyEn")} dir="ltr" rows={6} maxLength={20_000} {...field("bodyEn")} />
      </FullRow>
      <FullRow>
        <Text size="sm" c="dimmed" style={{ overflowWrap: "anywhere" }}>
          {t("letters.types.variables", { list: placeholders })}
        </Text>
      </FullRow>
      <FullRow>
        <FieldGrid columns={3}>
          <NativeSelect
            label={t("letters.types.salaryMode")}
            data={letterSalaryModes.map((value) => ({ value, label: t(`letters.types.salaryModes.${value}`) }))}
            {...field("salaryMode")}
          />
          <NativeSelect
            label={t("letters.types.salaryBasis")}
            data={salaryBases.map((value) => ({ value, label: t(`letters.types.salaryBases.${value}`) }))}
            {...field("defaultSalaryBasis")}
          />
          <NativeSelect
            label={t("letters.types.availability")}
            data={letterAvailabilities.map((value) => ({ value, label: t(`letters.types.availabilities.${value}`) }))}
            {...field("availability")}
          />
        </FieldGrid>
      </FullRow>
      <FullRow>
        <Checkbox label={t("letters.types.employeeCanRequest")} {...box("employeeCanRequest")} />
      </FullRow>
      <FullRow>
        <Checkbox label={t("letters.types.needsLeave")} {...box("needsLeave")} />
      </FullRow>
    </FormDialog>
  );
}
