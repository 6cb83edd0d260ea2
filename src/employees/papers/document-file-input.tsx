import { FileField } from "../../client/kit/file-field";
import type { FormErrors } from "../../client/kit/use-form";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { fileMaxBytes } from "../../contracts/files";

const mostMegabytes = fileMaxBytes / 1024 / 1024;

type DocumentFileInputProps = {
  value: File | null;
  onChange: (file: File | null) => void;
  error?: string;
  required?: boolean;
  /** In place of which files are taken. */
  description?: string;
};

/** The scan or photo of a paper: `<DocumentFileInput {...field("file")} />`. */
export function DocumentFileInput({ required = true, ...field }: DocumentFileInputProps) {
  const t = useT();
  const { number } = useFormat();
  return (
    <FileField
      label={t("employees.documents.file")}
      description={t("employees.documents.fileHint", { mb: number(mostMegabytes) })}
      accept="application/pdf,image/jpeg,image/png,image/webp"
      withAsterisk={required}
      {...field}
    />
  );
}

/** For a form's check: what is wrong with the chosen file. Its type is the server's to judge. */
export function useDocumentFileCheck({ required = true } = {}) {
  const { number } = useFormat();
  return (file: File | null): FormErrors<{ file: File | null }>["file"] => {
    if (!file) return required && "employees.form.required";
    return file.size > fileMaxBytes && ["employees.documents.fileTooLarge", { mb: number(mostMegabytes) }];
  };
}
