import * as v from "valibot";
import { dataAccessOutcomes } from "./audit-log";
import { pageQuery, rawText } from "./body";
import { id, instant, oneOf, record } from "./values";

export const AuditLogQuery = record({
  ...pageQuery,
  entityType: v.optional(rawText(100)),
  entityId: v.optional(rawText(200)),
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
