/*
 * Reads and changes the two lists behind employees' papers, document types and contract templates,
 * in the same way for both. Each list has one query, and each change has a function that sends it.
 * The change functions leave the cache alone, so a caller has to run the matching refresh
 * afterwards for the list to show the change.
 */
import { type QueryClient, queryOptions } from "@tanstack/react-query";
import { fetchAllPages } from "../client/api/pages";
import { path } from "../client/api/path";
import { api } from "../client/api/request";
import { ContractTemplate } from "../contracts/contract-templates";
import type { ChangeContractTemplate, CreateContractTemplate } from "../contracts/contract-templates-bodies";
import { DocumentType } from "../contracts/documents";
import type { ChangeDocumentType, CreateDocumentType } from "../contracts/documents-bodies";

// The lists that employees' papers draw on, archived entries included: an old paper still names its type.

export const listDocumentTypes = () => fetchAllPages(path`/document-types`, DocumentType);
/**
 * The list is kept whole under one key, and readers that want only current entries filter out the
 * archived ones themselves.
 */
export const documentTypesQuery = queryOptions({ queryKey: ["document-types"], queryFn: listDocumentTypes });

export const listContractTemplates = () => fetchAllPages(path`/contract-templates`, ContractTemplate);
export const contractTemplatesQuery = queryOptions({
  queryKey: ["contract-templates"],
  queryFn: listContractTemplates,
});

/**
 * What a change needs of the entry it is for. The version read with the entry goes along as
 * `ifMatch`, so a change is tied to the state the user saw.
 */
type Given = { id: string; version: number };
export const createDocumentType = (body: CreateDocumentType) => api.post(path`/document-types`, DocumentType, { body });
export const updateDocumentType = ({ id, version }: Given, body: ChangeDocumentType) =>
  api.patch(path`/document-types/${id}`, DocumentType, { body, ifMatch: version });
/**
 * Archiving is a post of its own, not a delete or a patch, and it carries the version like an
 * update.
 */
export const archiveDocumentType = ({ id, version }: Given) =>
  api.post(path`/document-types/${id}/archive`, DocumentType, { body: {}, ifMatch: version });
/**
 * Hands back the promise of the invalidation, so a caller can wait for it.
 */
export const refreshDocumentTypes = (cache: QueryClient) =>
  cache.invalidateQueries({ queryKey: documentTypesQuery.queryKey });

export const createContractTemplate = (body: CreateContractTemplate) =>
  api.post(path`/contract-templates`, ContractTemplate, { body });
export const updateContractTemplate = ({ id, version }: Given, body: ChangeContractTemplate) =>
  api.patch(path`/contract-templates/${id}`, ContractTemplate, { body, ifMatch: version });
export const archiveContractTemplate = ({ id, version }: Given) =>
  api.post(path`/contract-templates/${id}/archive`, ContractTemplate, { body: {}, ifMatch: version });
export const refreshContractTemplates = (cache: QueryClient) =>
  cache.invalidateQueries({ queryKey: contractTemplatesQuery.queryKey });
