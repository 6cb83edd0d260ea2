import { queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../client/api/pages";
import { path } from "../client/api/path";
import { ContractTemplate } from "../contracts/contract-templates";
import { DocumentType } from "../contracts/documents";

// The lists that employees' papers draw on, archived entries included: an old paper still names its type.

export const listDocumentTypes = () => fetchAllPages(path`/document-types`, DocumentType);
export const documentTypesQuery = queryOptions({ queryKey: ["document-types"], queryFn: listDocumentTypes });

export const listContractTemplates = () => fetchAllPages(path`/contract-templates`, ContractTemplate);
export const contractTemplatesQuery = queryOptions({
  queryKey: ["contract-templates"],
  queryFn: listContractTemplates,
});
