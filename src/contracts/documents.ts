import * as v from "valibot";
import { code, id, names, nullableDay, nullableInstant, nullableText, record, stored, whole } from "./values";

export const documentFieldGroups = ["identity", "health"] as const;

export const DocumentType = record({
  ...stored,
  code: v.string(),
  ...names,
  fieldGroup: v.nullable(code(documentFieldGroups)), // the protected group that its documents belong to
  hasExpiry: v.boolean(),
  expiryWarningDays: v.nullable(whole),
  required: v.boolean(), // every employee should have one
  archivedAt: nullableInstant,
});
export type DocumentType = v.InferOutput<typeof DocumentType>;

export const EmployeeDocument = record({
  ...stored,
  employeeId: id,
  documentTypeId: id,
  status: code(["active", "pending_review", "rejected"]),
  title: nullableText,
  issuedOn: nullableDay,
  expiresOn: nullableDay,
  fileId: id,
  archivedAt: nullableInstant,
});
export type EmployeeDocument = v.InferOutput<typeof EmployeeDocument>;
