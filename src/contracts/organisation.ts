import * as v from "valibot";
import {
  decimal,
  id,
  instant,
  names,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

/** The first fields of every unit. */
const unit = { ...stored, ...names, archivedAt: nullableInstant };

export const LegalEntity = record({
  ...unit,
  code: nullableText,
  commercialRegisterNumber: nullableText,
  insuranceEmployerNumber: nullableText,
  taxNumber: nullableText,
});
export type LegalEntity = v.InferOutput<typeof LegalEntity>;

export const Branch = record({
  ...unit,
  legalEntityId: id,
  code: nullableText,
  addressAr: nullableText,
  addressEn: nullableText,
  insuranceEmployerNumber: nullableText,
});
export type Branch = v.InferOutput<typeof Branch>;

export const Department = record({
  ...unit,
  parentId: nullableId,
  branchId: nullableId, // null: it serves all branches
  code: nullableText,
  headEmployeeId: nullableId,
  defaultCostCenterId: nullableId,
});
export type Department = v.InferOutput<typeof Department>;

export const JobTitle = record({ ...unit, code: nullableText });
export type JobTitle = v.InferOutput<typeof JobTitle>;

export const CostCenter = record({ ...unit, code: v.string() });
export type CostCenter = v.InferOutput<typeof CostCenter>;

export const Location = record({
  ...unit,
  branchId: id,
  addressAr: nullableText,
  addressEn: nullableText,
  latitude: v.nullable(decimal),
  longitude: v.nullable(decimal),
  geofenceRadiusM: v.nullable(whole),
});
export type Location = v.InferOutput<typeof Location>;

/** A published version: never edited, only followed by the next. */
export const JobDescription = record({
  id,
  jobTitleId: id,
  versionNo: v.pipe(whole, v.minValue(1)),
  contentAr: nullableText,
  contentEn: nullableText,
  createdBy: nullableId,
  createdAt: instant,
});
export type JobDescription = v.InferOutput<typeof JobDescription>;
