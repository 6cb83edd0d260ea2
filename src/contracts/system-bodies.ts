import * as v from "valibot";
import { boolean, email, pageQuery, trimmed, wholeFrom } from "./body";
import { InstallVersion, systemOperationKinds } from "./system";
import { id, matching, oneOf, record } from "./values";

export const SystemOperationQuery = record({ ...pageQuery, kind: v.optional(oneOf(systemOperationKinds)) });
export type SystemOperationQuery = v.InferInput<typeof SystemOperationQuery>;

/** At once, or the next time that the clock shows this. */
export const updateTime = matching(/^(now|([01]\d|2[0-3]):[0-5]\d)$/);

export const ApplyUpdate = record({ version: InstallVersion, at: v.optional(updateTime, "now") });
export type ApplyUpdate = v.InferInput<typeof ApplyUpdate>;

export const SwitchHeartbeat = record({ enabled: boolean });
export type SwitchHeartbeat = v.InferInput<typeof SwitchHeartbeat>;

export const GrantSupportAccess = record({
  email,
  roleId: id,
  hours: v.optional(wholeFrom(1, 100_000), 72),
  payrollAccess: v.optional(boolean, false),
  reason: trimmed(1000),
});
export type GrantSupportAccess = v.InferInput<typeof GrantSupportAccess>;

/** Whether the hours are too many is the machine's to say. */
export const OpenSupportTunnel = record({
  hours: v.optional(wholeFrom(1, 100_000), 4),
  reason: trimmed(1000),
});
export type OpenSupportTunnel = v.InferInput<typeof OpenSupportTunnel>;
