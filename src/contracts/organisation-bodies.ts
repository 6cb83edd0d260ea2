import * as v from "valibot";
import { changeOf, decimalWhere, nameChange, named, optionalText, pageQuery, rule, trimmed, wholeFrom } from "./body";
import { id, record } from "./values";

const optionalId = v.nullish(id);
const addresses = { addressAr: optionalText(500), addressEn: optionalText(500) };

const coordinate = (most: number) =>
  v.nullish(decimalWhere((text) => Math.abs(Number(text)) <= most, "INVALID_VALUE", /^-?\d{1,3}(\.\d{1,6})?$/));

const legalEntity = {
  code: optionalText(50),
  commercialRegisterNumber: optionalText(50),
  insuranceEmployerNumber: optionalText(50),
  taxNumber: optionalText(50),
};
const branch = { legalEntityId: id, code: optionalText(50), ...addresses, insuranceEmployerNumber: optionalText(50) };
const department = {
  parentId: optionalId,
  branchId: optionalId,
  code: optionalText(50),
  headEmployeeId: optionalId,
  defaultCostCenterId: optionalId,
};
const jobTitle = { code: optionalText(50) };
const costCenter = { code: trimmed(50) };
const location = {
  branchId: id,
  ...addresses,
  latitude: coordinate(90),
  longitude: coordinate(180),
  geofenceRadiusM: v.nullish(wholeFrom(10, 5000)),
};

export const CreateLegalEntity = named(legalEntity);
export type CreateLegalEntity = v.InferInput<typeof CreateLegalEntity>;
export const ChangeLegalEntity = changeOf({ ...nameChange, ...legalEntity });
export type ChangeLegalEntity = v.InferInput<typeof ChangeLegalEntity>;

export const CreateBranch = named(branch);
export type CreateBranch = v.InferInput<typeof CreateBranch>;
export const ChangeBranch = changeOf({ ...nameChange, ...branch });
export type ChangeBranch = v.InferInput<typeof ChangeBranch>;

export const CreateDepartment = named(department);
export type CreateDepartment = v.InferInput<typeof CreateDepartment>;
export const ChangeDepartment = changeOf({ ...nameChange, ...department });
export type ChangeDepartment = v.InferInput<typeof ChangeDepartment>;

export const CreateJobTitle = named(jobTitle);
export type CreateJobTitle = v.InferInput<typeof CreateJobTitle>;
export const ChangeJobTitle = changeOf({ ...nameChange, ...jobTitle });
export type ChangeJobTitle = v.InferInput<typeof ChangeJobTitle>;

export const CreateCostCenter = named(costCenter);
export type CreateCostCenter = v.InferInput<typeof CreateCostCenter>;
export const ChangeCostCenter = changeOf({ ...nameChange, ...costCenter });
export type ChangeCostCenter = v.InferInput<typeof ChangeCostCenter>;

export const CreateLocation = named(location);
export type CreateLocation = v.InferInput<typeof CreateLocation>;
export const ChangeLocation = changeOf({ ...nameChange, ...location });
export type ChangeLocation = v.InferInput<typeof ChangeLocation>;

/** Plain text: a markup tag is refused. */
const plainText = v.nullish(
  v.pipe(
    trimmed(20_000),
    v.check((text) => !/<[a-z/!?]/i.test(text), "INVALID_FORMAT"),
  ),
);
export const PublishJobDescription = v.pipe(
  record({ contentAr: plainText, contentEn: plainText }),
  rule("contentAr", "REQUIRED", ({ contentAr, contentEn }) => contentAr != null || contentEn != null),
);
export type PublishJobDescription = v.InferInput<typeof PublishJobDescription>;

export const BranchListQuery = record({ ...pageQuery, legalEntityId: v.optional(id) });
export type BranchListQuery = v.InferInput<typeof BranchListQuery>;
export const DepartmentListQuery = record({ ...pageQuery, parentId: v.optional(id), branchId: v.optional(id) });
export type DepartmentListQuery = v.InferInput<typeof DepartmentListQuery>;
