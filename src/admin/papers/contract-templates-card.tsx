/*
 * Fills the shared catalogue card for contract templates: their query, their texts, the archive
 * command with its refresh, and the dialog that edits them. The facts under each name are the
 * contract type and the version of the text.
 */
import { useQuery } from "@tanstack/react-query";
import { lazyDialog } from "../../client/kit/lazy-dialog";
import { isolateLtr, useFormat } from "../../client/prefs/format";
import { useT } from "../../client/prefs/translate";
import { archiveContractTemplate, contractTemplatesQuery, refreshContractTemplates } from "../paper-lists-data";
import { CatalogueCard } from "./catalogue-card";

/**
 * The dialog's code is loaded by its own import, apart from the card's.
 */
const ContractTemplateDialog = lazyDialog(() => import("./contract-template-dialog"), "ContractTemplateDialog");

/** The texts from which employment contracts are printed. */
export function ContractTemplatesCard() {
  const t = useT();
  // Formats `templateVersion`, the number shown to the user; the entry's `version` is another
  // field, which goes along with changes.
  const { number } = useFormat();
  return (
    <CatalogueCard
      title={t("docSettings.templates.title")}
      intro={t("docSettings.templates.intro", { example: isolateLtr("{{employee.nameAr}}") })}
      addLabel={t("docSettings.templates.add")}
      none={t("docSettings.templates.none")}
      query={useQuery(contractTemplatesQuery)}
      facts={({ contractType, templateVersion }) => [
        t(`employees.contracts.types.${contractType}`),
        t("docSettings.templates.version", { version: number(templateVersion) }),
      ]}
      archive={{ send: archiveContractTemplate, refresh: refreshContractTemplates }}
      dialog={(template, close) => <ContractTemplateDialog template={template} onClose={close} />}
    />
  );
}
