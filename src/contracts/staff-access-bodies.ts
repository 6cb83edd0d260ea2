import * as v from "valibot";
import { boolean, optionalText, pageQuery, reasonFields } from "./body";
import { internalAccessRequestStatuses } from "./staff-access";
import { id, instant, oneOf, record } from "./values";

export const GrantInternalAccess = record({
  internalUserId: id,
  roleId: id,
  payrollAccess: v.optional(boolean, false),
  startsAt: v.optional(instant),
  expiresAt: instant,
  internalAccessRequestId: v.optional(id),
  ...reasonFields,
});
export type GrantInternalAccess = v.InferInput<typeof GrantInternalAccess>;

export const InternalAccessRequestQuery = record({
  ...pageQuery,
  status: v.optional(oneOf(internalAccessRequestStatuses)),
});
export type InternalAccessRequestQuery = v.InferInput<typeof InternalAccessRequestQuery>;

export const RejectInternalAccess = record({ note: optionalText(500) });
export type RejectInternalAccess = v.InferInput<typeof RejectInternalAccess>;
