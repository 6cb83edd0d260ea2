import * as v from "valibot";
import { id, names, nullableId, nullableInstant, nullableText, record, stored } from "./values";

/** People who share the work that comes to them. */
export const WorkQueue = record({
  ...stored,
  code: v.string(),
  ...names,
  permission: nullableText,
  departmentId: nullableId,
  isSystem: v.boolean(),
  archivedAt: nullableInstant,
  memberUserIds: v.array(id),
});
export type WorkQueue = v.InferOutput<typeof WorkQueue>;
