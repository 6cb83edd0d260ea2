import * as v from "valibot";
import { code, id, instant, nullableId, nullableText, record } from "./values";

const changed = v.nullable(v.record(v.string(), v.unknown()));

const entry = {
  id,
  createdAt: instant,
  actorUserId: nullableId, // null: the system or the service maker's staff
  actorInternalUserId: nullableId,
  internalGrantId: nullableId,
  requestId: nullableId,
};

export const AuditEntry = record({
  ...entry,
  sessionId: nullableId,
  action: v.string(),
  entityType: v.string(),
  entityId: v.string(),
  before: changed,
  after: changed,
  reason: nullableText,
  approvedBy: nullableId,
});
export type AuditEntry = v.InferOutput<typeof AuditEntry>;

export const dataAccessOutcomes = ["allowed", "denied"] as const;

/** One read of protected data. */
export const DataAccessEntry = record({
  ...entry,
  resource: v.string(),
  subjectIds: v.array(id),
  fieldGroups: v.array(v.string()),
  outcome: code(dataAccessOutcomes),
  route: nullableText,
});
export type DataAccessEntry = v.InferOutput<typeof DataAccessEntry>;
