import * as v from "valibot";
import { dataAccessOutcomes } from "./audit-log";
import { pageQuery } from "./body";
import { id, instant, oneOf, record } from "./values";

const text = (longest: number) => v.optional(v.pipe(v.string(), v.minLength(1), v.maxLength(longest)));

export const AuditLogQuery = record({
  ...pageQuery,
  entityType: text(100),
  entityId: text(200),
  actorUserId: v.optional(id),
  createdAtFrom: v.optional(instant),
  createdAtTo: v.optional(instant),
});
export type AuditLogQuery = v.InferInput<typeof AuditLogQuery>;

export const DataAccessLogQuery = record({
  ...pageQuery,
  subjectId: v.optional(id),
  actorUserId: v.optional(id),
  outcome: v.optional(oneOf(dataAccessOutcomes)),
});
export type DataAccessLogQuery = v.InferInput<typeof DataAccessLogQuery>;
