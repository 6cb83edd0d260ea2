import { useCommand } from "../../client/api/command";
import { uploadFile } from "../../client/api/files";
import { DateField } from "../../client/kit/date-field";
import { FormDialog } from "../../client/kit/dialogs";
import { useForm } from "../../client/kit/use-form";
import { localIsoDate } from "../../client/prefs/days";
import { useT } from "../../client/prefs/translate";
import type { EmploymentContract } from "../../contracts/employment-contracts";
import { refreshEmployeeFile } from "../employees-data";
import { DocumentFileInput, useDocumentFileCheck } from "./document-file-input";
import { signEmploymentContract } from "./papers-data";

type SignContractDialogProps = { contract: EmploymentContract; onClose: () => void };

export function SignContractDialog({ contract, onClose }: SignContractDialogProps) {
  const t = useT();
  const checkFile = useDocumentFileCheck();
  const sign = useCommand({
    send: async ({ signedOn, file }: { signedOn: string; file: File }) => {
      const { id: signedFileId } = await uploadFile(file, file.name, "employment_contract");
      return signEmploymentContract(contract, { signedOn, signedFileId });
    },
    refresh: refreshEmployeeFile(contract.employeeId),
    onDone: onClose,
  });
  const { field, submit } = useForm(
    { signedOn: localIsoDate(), file: null as File | null },
    ({ signedOn, file }) => ({ signedOn: !signedOn && "employees.form.required", file: checkFile(file) }),
    sign.error,
  );
  return (
    <FormDialog
      title={t("employees.contracts.signTitle")}
      intro={t("employees.contracts.signHint")}
      submitLabel={t("employees.contracts.sign")}
      command={sign}
      onSubmit={submit(({ signedOn, file }) => file && sign.run({ signedOn, file }))}
      onClose={onClose}
    >
      <DateField label={t("employees.contracts.signedOn")} withAsterisk {...field("signedOn")} />
      <DocumentFileInput {...field("file")} />
    </FormDialog>
  );
}
