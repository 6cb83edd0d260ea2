import type * as v from "valibot";
import { DocumentType, EmployeeDocument } from "../../src/contracts/documents";
import {
  AddEmployeeDocument,
  ChangeDocumentType,
  CreateDocumentType,
  EmployeeDocumentListQuery,
} from "../../src/contracts/documents-bodies";
import { pageOf } from "../../src/contracts/values";
import type { Ground } from "../company";
import type { Asker } from "../core/access";
import { catalogueRoutes } from "../core/catalogue";
import { PageQuery, takePage } from "../core/paging";
import { protectedGroups } from "../core/protected-groups";
import { Refusal, wrongField } from "../core/refusal";
import type { Route } from "../core/server";
import { changeableEmployee, readableEmployee } from "./records";

/** Papers about somebody's identity or health are for those who may read that of them. */
export function mayReadDocument(
  { documentTypes }: Ground,
  asker: Asker,
  { employeeId, documentTypeId }: EmployeeDocument,
) {
  const group = documentTypes.get(documentTypeId).fieldGroup;
  return (
    asker.may("employeeDocument.read", employeeId) &&
    (!group || asker.may(protectedGroups[group].permission, employeeId))
  );
}

export function addDocument(
  company: Ground,
  asker: Asker,
  employeeId: string,
  {
    documentTypeId,
    fileId,
    title = null,
    issuedOn = null,
    expiresOn = null,
  }: v.InferOutput<typeof AddEmployeeDocument>,
) {
  const { documentTypes, employeeDocuments, files, audit } = company;
  changeableEmployee(company, asker, "employeeDocument.manage", employeeId);
  const type = documentTypes.peek(documentTypeId);
  if (!type || type.archivedAt) throw wrongField("documentTypeId", "INVALID_VALUE");
  if (type.hasExpiry && !expiresOn) throw wrongField("expiresOn", "REQUIRED");
  if (issuedOn && expiresOn && expiresOn < issuedOn) throw wrongField("expiresOn", "TOO_SMALL");
  const fields = { employeeId, documentTypeId, fileId, title, issuedOn, expiresOn };
  return audit("documents.employeeDocument.added", {
    by: asker,
    beside: { documentTypeNameAr: type.nameAr, documentTypeNameEn: type.nameEn },
    change: () => {
      const document = employeeDocuments.add({ ...fields, status: "active", archivedAt: null });
      files.attach([fileId], "employee_document", document.id, asker.user.id);
      return document;
    },
  });
}

export function documentRoutes(route: Route, company: Ground) {
  const { documentTypes, employeeDocuments, files, audit, clock } = company;

  files.letRead("employee_document", (asker, { attachedTo }) => {
    const document = employeeDocuments.peek(attachedTo);
    return document !== undefined && mayReadDocument(company, asker, document);
  });

  catalogueRoutes(route, company, {
    path: "/document-types",
    table: documentTypes,
    record: DocumentType,
    query: PageQuery,
    create: CreateDocumentType,
    change: ChangeDocumentType,
    blank: { nameAr: null, nameEn: null, fieldGroup: null, hasExpiry: false, expiryWarningDays: null, required: false },
    read: ["employeeDocument.read"],
    manage: "documentType.manage",
    action: "documents.documentType",
    listsArchived: true,
    check: (body) => {
      if ("code" in body && documentTypes.find(({ code }) => code === body.code)) throw new Refusal("CONFLICT");
    },
  });

  route("GET /employees/:id/documents", {
    needs: "employeeDocument.read",
    query: EmployeeDocumentListQuery,
    answer: pageOf(EmployeeDocument),
    handle: ({ asker, params, query: { includeArchived, documentTypeId, ...page } }) => {
      const { id } = readableEmployee(company, asker, params.id);
      const found = employeeDocuments.where(
        (document) =>
          document.employeeId === id &&
          (includeArchived || !document.archivedAt) &&
          (!documentTypeId || document.documentTypeId === documentTypeId) &&
          mayReadDocument(company, asker, document),
      );
      return takePage(found, page);
    },
  });

  route("POST /employees/:id/documents", {
    needs: "employeeDocument.manage",
    body: AddEmployeeDocument,
    answer: EmployeeDocument,
    handle: ({ asker, params, body }) => addDocument(company, asker, params.id, body),
  });

  route("POST /employee-documents/:id/archive", {
    needs: "employeeDocument.manage",
    answer: EmployeeDocument,
    handle: ({ asker, params, ifMatch }) => {
      const before = employeeDocuments.get(params.id);
      if (!mayReadDocument(company, asker, before)) throw new Refusal("NOT_FOUND");
      changeableEmployee(company, asker, "employeeDocument.manage", before.employeeId);
      employeeDocuments.expect(before.id, ifMatch);
      if (before.archivedAt) throw new Refusal("CONFLICT");
      const { nameAr, nameEn } = documentTypes.get(before.documentTypeId);
      return audit("documents.employeeDocument.archived", {
        by: asker,
        before,
        beside: { documentTypeNameAr: nameAr, documentTypeNameEn: nameEn },
        change: () => employeeDocuments.set(before.id, { archivedAt: clock.now() }),
      });
    },
  });
}
