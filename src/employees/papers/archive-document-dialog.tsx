import { useCommand } from "../../client/api/command";
import { ConfirmDialog } from "../../client/kit/dialogs";
import { useT } from "../../client/prefs/translate";
import type { EmployeeDocument } from "../../contracts/documents";
import { refreshEmployeeFile } from "../employees-data";
import { archiveEmployeeDocument } from "./papers-data";

type ArchiveDocumentDialogProps = {
  document: EmployeeDocument;
  /** Of its type. */
  name: string;
  onClose: () => void;
};

export function ArchiveDocumentDialog({ document, name, onClose }: ArchiveDocumentDialogProps) {
  const t = useT();
  const archive = useCommand({
    send: () => archiveEmployeeDocument(document),
    refresh: refreshEmployeeFile(document.employeeId),
    onDone: onClose,
  });
  return (
    <ConfirmDialog
      title={t("employees.documents.archive")}
      confirmLabel={t("employees.documents.archiveYes")}
      cancelLabel={t("org.archive.no")}
      danger
      command={archive}
      onConfirm={archive.run}
      onClose={onClose}
    >
      {t("employees.documents.archiveConfirm", { name })}
    </ConfirmDialog>
  );
}
