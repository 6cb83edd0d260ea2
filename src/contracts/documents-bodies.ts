import * as v from "valibot";
import { boolean, changeOf, flag, nameChange, named, optionalText, ownCode, pageQuery, wholeFrom } from "./body";
import { documentFieldGroups } from "./documents";
import { day, id, oneOf, record } from "./values";

const documentType = {
  fieldGroup: v.nullish(oneOf(documentFieldGroups)),
  hasExpiry: v.optional(boolean),
  expiryWarningDays: v.nullish(wholeFrom(1, 365)),
  required: v.optional(boolean),
};

export const CreateDocumentType = named({ code: ownCode, ...documentType });
export type CreateDocumentType = v.InferInput<typeof CreateDocumentType>;
export const ChangeDocumentType = changeOf({ ...nameChange, ...documentType });
export type ChangeDocumentType = v.InferInput<typeof ChangeDocumentType>;

export const AddEmployeeDocument = record({
  documentTypeId: id,
  fileId: id,
  title: optionalText(200),
  issuedOn: v.nullish(day),
  expiresOn: v.nullish(day),
});
export type AddEmployeeDocument = v.InferInput<typeof AddEmployeeDocument>;

export const EmployeeDocumentListQuery = record({
  ...pageQuery,
  documentTypeId: v.optional(id),
  includeArchived: v.optional(flag),
});
export type EmployeeDocumentListQuery = v.InferInput<typeof EmployeeDocumentListQuery>;
