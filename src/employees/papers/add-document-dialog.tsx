import { NativeSelect, TextInput } from "@mantine/core";
import { useCommand } from "../../client/api/command";
import { uploadFile } from "../../client/api/files";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { FullRow } from "../../client/kit/full-row";
import { useForm } from "../../client/kit/use-form";
import { useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { DocumentType } from "../../contracts/documents";
import { refreshEmployeeFile } from "../employees-data";
import { DocumentFileInput, useDocumentFileCheck } from "./document-file-input";
import { addEmployeeDocument } from "./papers-data";

type AddDocumentDialogProps = { employeeId: string; types: DocumentType[]; onClose: () => void };

const emptyForm = { documentTypeId: "", title: "", issuedOn: "", expiresOn: "", file: null as File | null };

export function AddDocumentDialog({ employeeId, types, onClose }: AddDocumentDialogProps) {
  const t = useT();
  const nameOf = useLocalizedName();
  const checkFile = useDocumentFileCheck();
  const expires = (typeId: string) => types.some(({ id, hasExpiry }) => id === typeId && hasExpiry);
  const add = useCommand({
    send: async ({ documentTypeId, title, issuedOn, expiresOn, file }: typeof emptyForm & { file: File }) =>
      addEmployeeDocument(employeeId, {
        documentTypeId,
        fileId: (await uploadFile(file, file.name, "employee_document")).id,
        title: title.trim() || null,
        issuedOn: issuedOn || null,
        expiresOn: expiresOn || null,
      }),
    refresh: refreshEmployeeFile(employeeId),
    onDone: onClose,
  });
  const { values, field, submit } = useForm(
    emptyForm,
    ({ documentTypeId, expiresOn, file }) => ({
      documentTypeId: !documentTypeId && "employees.form.required",
      expiresOn: !expiresOn && expires(documentTypeId) && "employees.form.required",
      file: checkFile(file),
    }),
    add.error,
  );
  return (
    <FormDialog
      title={t("employees.documents.add")}
      columns={2}
      submitLabel={t("employees.documents.upload")}
      command={add}
      onSubmit={submit(({ file, ...rest }) => file && add.run({ ...rest, file }))}
      onClose={onClose}
    >
      <NativeSelect
        label={t("employees.documents.type")}
        withAsterisk
        data={[
          { value: "", label: t("employees.form.pick") },
          ...types.map((type) => ({ value: type.id, label: nameOf(type) || type.code })),
        ]}
        {...field("documentTypeId")}
      />
      <TextInput
        label={t("employees.documents.docTitle")}
        description={t("employees.reason.textHint")}
        maxLength={200}
        {...field("title")}
      />
      <DateField label={t("employees.documents.issuedOn")} {...field("issuedOn")} />
      <DateField
        label={t("employees.documents.expiresOn")}
        withAsterisk={expires(values.documentTypeId)}
        {...field("expiresOn")}
      />
      <FullRow>
        <DocumentFileInput {...field("file")} />
      </FullRow>
    </FormDialog>
  );
}
