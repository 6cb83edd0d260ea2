import IconArchive from "@tabler/icons-react/icons/IconArchive";
import IconUpload from "@tabler/icons-react/icons/IconUpload";
import { useQuery } from "@tanstack/react-query";
import { useState } from "react";
import { documentTypesQuery } from "../../admin/paper-lists-data";
import { type RowAction, RowActions } from "../../client/kit/actions-menu";
import { DownloadError, useFileDownload } from "../../client/kit/file-download-button";
import { lazyDialog, usePreload } from "../../client/kit/lazy-dialog";
import { RowListItem } from "../../client/kit/row-list";
import { StatusBadge } from "../../client/kit/status-badge";
import { localIsoDate } from "../../client/prefs/days";
import { factLine, useFormat, useLocalizedName } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { EmployeeDocument } from "../../contracts/documents";
import { refreshEmployeeFile } from "../employees-data";
import { ListSection } from "../list-section";
import { PartButton } from "../part-button";
import { ExpiryBadge } from "./expiry-badge";
import { archiveEmployeeDocument, employeeDocumentsQuery } from "./papers-data";

const AddDocumentDialog = lazyDialog(() => import("./add-document-dialog"), "AddDocumentDialog");
const RemovalDialog = lazyDialog(() => import("../removal-dialog"), "RemovalDialog");

type EmployeeDocumentsSectionProps = {
  employeeId: string;
  /** How long before a document's end the company warns, where its type says nothing else. */
  companyDays: number;
  canManage: boolean;
};

/** The identity card, certificates and other papers of an employee. */
export function EmployeeDocumentsSection({ employeeId, companyDays, canManage }: EmployeeDocumentsSectionProps) {
  const t = useT();
  const documents = useQuery(employeeDocumentsQuery(employeeId));
  const { data: types = [] } = useQuery(documentTypesQuery);
  const [isAdding, setAdding] = useState(false);
  const [archived, setArchived] = useState<EmployeeDocument | null>(null);
  usePreload(AddDocumentDialog, canManage);
  const nameOf = useLocalizedName();
  const typeOf = ({ documentTypeId }: EmployeeDocument) => types.find(({ id }) => id === documentTypeId);
  const typeNameOf = (document: EmployeeDocument) => {
    const type = typeOf(document);
    return type ? nameOf(type) || type.code : t("employees.documents.unknownType");
  };
  return (
    <>
      <ListSection
        title={t("employees.documents.title")}
        hideTitle
        query={documents}
        empty={{ title: t("employees.documents.none"), description: t("employees.documents.noneHint") }}
        action={
          canManage && (
            <PartButton Icon={IconUpload} onClick={() => setAdding(true)}>
              {t("employees.documents.add")}
            </PartButton>
          )
        }
      >
        {(list) =>
          list.map((document) => (
            <EmployeeDocumentRow
              key={document.id}
              document={document}
              name={typeNameOf(document)}
              warningDays={typeOf(document)?.expiryWarningDays ?? companyDays}
              onArchive={canManage && (() => setArchived(document))}
            />
          ))
        }
      </ListSection>
      {isAdding && (
        <AddDocumentDialog
          employeeId={employeeId}
          types={types.filter(({ archivedAt }) => !archivedAt)}
          onClose={() => setAdding(false)}
        />
      )}
      {archived && (
        <RemovalDialog
          title={t("employees.documents.archive")}
          confirmLabel={t("employees.documents.archiveYes")}
          question={t("employees.documents.archiveConfirm", { name: typeNameOf(archived) })}
          send={() => archiveEmployeeDocument(archived)}
          refresh={refreshEmployeeFile(employeeId)}
          onClose={() => setArchived(null)}
        />
      )}
    </>
  );
}

type EmployeeDocumentRowProps = {
  document: EmployeeDocument;
  /** Of its type. */
  name: string;
  warningDays: number;
  onArchive: false | (() => void);
};

function EmployeeDocumentRow({ document, name, warningDays, onArchive }: EmployeeDocumentRowProps) {
  const t = useT();
  const { date } = useFormat();
  const { status, title, issuedOn, expiresOn, fileId } = document;
  const download = useFileDownload();
  const open = t("employees.documents.open");
  const actions: (RowAction | false)[] = [
    { label: open, buttonName: open, pending: download.pending, onClick: () => download.run(fileId) },
    onArchive && {
      label: t("employees.documents.archive"),
      icon: <IconArchive size={18} />,
      danger: true,
      onClick: onArchive,
    },
  ];
  const hasExpired = expiresOn !== null && expiresOn < localIsoDate();
  return (
    <RowListItem
      title={factLine(name, title)}
      badges={
        status === "active" ? (
          <ExpiryBadge expiresOn={expiresOn} warningDays={warningDays} />
        ) : (
          <StatusBadge tone={status === "rejected" ? "danger" : "warning"}>
            {t(`employees.documents.status.${status}`)}
          </StatusBadge>
        )
      }
      meta={factLine(
        issuedOn && t("employees.documents.issued", { date: date(issuedOn) }),
        expiresOn && t(`employees.documents.${hasExpired ? "expired" : "expires"}`, { date: date(expiresOn) }),
      )}
      actions={<RowActions actions={actions.filter((action) => action !== false)} />}
    >
      {download.error && <DownloadError download={download} />}
    </RowListItem>
  );
}
