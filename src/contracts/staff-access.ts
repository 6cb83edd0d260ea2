import * as v from "valibot";
import {
  bothNames,
  code,
  id,
  instant,
  listOf,
  matching,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

// The service maker's own staff inside this company: they ask, the company grants for a while and sees who is in.

export const InternalAccessGrant = record({
  ...stored,
  internalUserId: id,
  roleId: id,
  payrollAccess: v.boolean(),
  reason: v.string(),
  startsAt: instant,
  expiresAt: instant,
  grantedBy: id,
  revokedBy: nullableId,
  revokedAt: nullableInstant,
});
export type InternalAccessGrant = v.InferOutput<typeof InternalAccessGrant>;

/** A role that a grant may use. */
export const RoleOption = record({ id, key: nullableText, ...bothNames });
export type RoleOption = v.InferOutput<typeof RoleOption>;

export const internalAccessReasons = [
  "support_ticket",
  "onboarding",
  "managed_payroll",
  "data_import",
  "investigation",
  "other",
] as const;
export const internalAccessRequestStatuses = ["pending", "approved", "rejected", "withdrawn", "expired"] as const;
export const internalAccessRoleKeys = ["zarnel_support", "zarnel_payroll_service"] as const;

export const InternalAccessRequest = record({
  id,
  tenantId: id,
  internalUserId: id,
  reasonCode: code(internalAccessReasons),
  reasonNote: v.string(),
  supportTicketNumber: v.nullable(matching(/^SUP-\d{6}$/)),
  requestedDays: whole,
  wantsPayroll: v.boolean(),
  suggestedRoleKey: v.nullable(code(internalAccessRoleKeys)),
  status: code(internalAccessRequestStatuses),
  decidedAt: nullableInstant,
  decisionNote: nullableText,
  internalAccessGrantId: nullableId,
  createdAt: instant,
  version: whole,
});
export type InternalAccessRequest = v.InferOutput<typeof InternalAccessRequest>;

export const InternalSessions = listOf(
  record({
    id,
    internalUserId: id,
    ...bothNames,
    grantId: id,
    startedAt: instant,
    lastSeenAt: nullableInstant,
    expiresAt: instant,
    revokedAt: nullableInstant,
  }),
);
export type InternalSession = v.InferOutput<typeof InternalSessions>[number];

/** The staff who may be granted access. */
export const InternalAccessMembers = listOf(record({ id, ...bothNames }));
export type InternalAccessMember = v.InferOutput<typeof InternalAccessMembers>[number];
