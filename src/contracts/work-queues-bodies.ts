import * as v from "valibot";
import { optionalShortNames, typeCode } from "./body";
import { permissionName } from "./step-resolver-bodies";
import { id, record } from "./values";

export const CreateWorkQueue = record({
  code: typeCode,
  ...optionalShortNames,
  permission: v.optional(permissionName),
  departmentId: v.optional(id),
});
export type CreateWorkQueue = v.InferInput<typeof CreateWorkQueue>;
export const ChangeWorkQueue = record({
  ...optionalShortNames,
  permission: v.nullish(permissionName),
  departmentId: v.nullish(id),
});
export type ChangeWorkQueue = v.InferInput<typeof ChangeWorkQueue>;

export const AddQueueMember = record({ userId: id });
export type AddQueueMember = v.InferInput<typeof AddQueueMember>;
