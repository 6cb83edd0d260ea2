import * as v from "valibot";
import { code, nullableInstant, nullableText, record, stored, whole } from "./values";

export const customFieldTypes = ["text", "number", "date", "boolean", "select", "multi_select"] as const;
export const customFieldGroups = ["identity", "bank", "health", "payroll"] as const;

/** A field that the company has added to its employees' files. */
export const CustomField = record({
  ...stored,
  key: v.string(), // names the value in an employee's `customFields`
  labelAr: nullableText,
  labelEn: nullableText,
  type: code(customFieldTypes),
  options: v.nullable(v.array(record({ value: v.string(), labelAr: nullableText, labelEn: nullableText }))),
  required: v.boolean(),
  fieldGroup: v.nullable(code(customFieldGroups)), // who may not read the group does not see the field
  selfVisible: v.boolean(), // the employee sees it on their own file
  sortOrder: whole,
  archivedAt: nullableInstant,
});
export type CustomField = v.InferOutput<typeof CustomField>;
