import { useQuery } from "@tanstack/react-query";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { StatusBadge } from "../../client/kit/status-badge";
import { useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import type { DocumentType } from "../../contracts/documents";
import { archiveDocumentType, documentTypesQuery, refreshDocumentTypes } from "../paper-lists-data";
import { CatalogueCard } from "./catalogue-card";

const DocumentTypeDialog = lazyDialog(() => import("./document-type-dialog"), "DocumentTypeDialog");

/** The papers that are kept of employees, and when somebody hears that one runs out. */
export function DocumentTypesCard() {
  const t = useT();
  const { counted } = useFormat();
  const warning = ({ hasExpiry, expiryWarningDays }: DocumentType) => {
    if (!hasExpiry) return t("docSettings.types.noExpiry");
    if (expiryWarningDays === null) return t("docSettings.types.warnCompany");
    return counted("docSettings.types.warnDays", expiryWarningDays);
  };
  return (
    <CatalogueCard
      title={t("docSettings.types.title")}
      intro={t("docSettings.types.intro")}
      addLabel={t("docSettings.types.add")}
      none={t("docSettings.types.none")}
      query={useQuery(documentTypesQuery)}
      facts={(type) => [warning(type), type.fieldGroup ? t(`docSettings.types.groups.${type.fieldGroup}`) : ""]}
      badges={({ required }) => required && <StatusBadge>{t("docSettings.types.requiredBadge")}</StatusBadge>}
      archive={{ send: archiveDocumentType, refresh: refreshDocumentTypes }}
      dialog={(type, close) => <DocumentTypeDialog type={type} onClose={close} />}
    />
  );
}
