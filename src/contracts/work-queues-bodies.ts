import * as v from "valibot";
import { trimmed, typeCode } from "./body";
import { permissionName } from "./step-resolver-bodies";
import { id, record } from "./values";

const names = { nameAr: v.optional(trimmed(100)), nameEn: v.optional(trimmed(100)) };

export const CreateWorkQueue = record({
  code: typeCode,
  ...names,
  permission: v.optional(permissionName),
  departmentId: v.optional(id),
});
export type CreateWorkQueue = v.InferInput<typeof CreateWorkQueue>;
export const ChangeWorkQueue = record({ ...names, permission: v.nullish(permissionName), departmentId: v.nullish(id) });
export type ChangeWorkQueue = v.InferInput<typeof ChangeWorkQueue>;

export const AddQueueMember = record({ userId: id });
export type AddQueueMember = v.InferInput<typeof AddQueueMember>;
