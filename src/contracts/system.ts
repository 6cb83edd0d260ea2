import * as v from "valibot";
import { code, id, instant, listOf, matching, nullableId, nullableInstant, nullableText, record } from "./values";

// The company's own machine, where the service runs there and not in the cloud.

/** Year, month, patch. */
export const InstallVersion = matching(/^\d{4}\.\d{1,2}\.\d{1,3}$/);

export const systemOperationKinds = [
  "update",
  "backup",
  "backup_export",
  "backup_verify",
  "diagnostics",
  "tunnel",
] as const;
export type SystemOperationKind = (typeof systemOperationKinds)[number];
export const systemOperationStates = ["queued", "running", "succeeded", "failed", "rolled_back", "cancelled"] as const;
export const systemOperationSteps = [
  "verify",
  "files",
  "version",
  "disk",
  "load",
  "stop",
  "backup",
  "switch",
  "health",
  "rollback",
  "export",
  "build",
  "open",
  "close",
  "done",
] as const;
export const systemErrorCodes = [
  "UPDATE_PACKAGE_INVALID",
  "UPDATE_SIGNATURE_INVALID",
  "UPDATE_KEY_UNKNOWN",
  "UPDATE_KEY_REVOKED",
  "UPDATE_KEY_RETIRED",
  "UPDATE_NOT_NEWER",
  "UPDATE_FROM_VERSION_UNSUPPORTED",
  "UPDATE_DISK_SPACE_LOW",
  "UPDATE_BACKUP_FAILED",
  "UPDATE_MIGRATION_FAILED",
  "UPDATE_HEALTH_TIMEOUT",
  "UPDATE_ROLLBACK_FAILED",
  "BACKUP_TARGET_NOT_FOUND",
  "BACKUP_TARGET_AMBIGUOUS",
  "BACKUP_TARGET_FULL",
  "BACKUP_FAILED",
  "OPERATION_FAILED",
] as const;
export const systemAlerts = [
  "backup_overdue",
  "backup_failed",
  "wal_archive_failing",
  "backup_same_disk",
  "backup_disk_low",
  "export_old",
  "data_disk_low",
  "status_stale",
] as const;
export const tlsModes = ["acme", "files", "internal"] as const;
export const supportAccessStates = ["active", "expired", "revoked"] as const;

const nullableBoolean = v.nullable(v.boolean());
const nullableNumber = v.nullable(v.number());
/** null: never run. */
export const systemResult = v.nullable(code(["ok", "failed"]));

/** What the machine itself reports. */
export const machineStatus = {
  backup: record({
    dbLastAt: nullableInstant,
    dbLastOkAt: nullableInstant,
    dbLastResult: systemResult,
    filesLastAt: nullableInstant,
    filesLastOkAt: nullableInstant,
    filesLastResult: systemResult,
    verifyLastAt: nullableInstant,
    verifyLastResult: systemResult,
    lastExportAt: nullableInstant,
    sameDisk: nullableBoolean, // the backups lie on the disk that they should save
    sizeGb: nullableNumber,
  }),
  disk: record({ dataFreePercent: nullableNumber, backupFreePercent: nullableNumber }),
  update: record({
    available: v.nullable(InstallVersion),
    availableReleasedAt: nullableInstant,
    availableSecurity: nullableBoolean,
    availableNotes: v.nullable(record({ ar: v.string(), en: v.string() })),
  }),
  tunnel: record({ open: v.boolean(), expiresAt: nullableInstant }),
};

export const SystemStatus = record({
  appVersion: v.string(),
  ...machineStatus,
  heartbeat: record({ enabled: v.boolean(), lastSentAt: nullableInstant }),
  recoverySheetConfirmedAt: nullableInstant,
  tlsMode: v.nullable(code(tlsModes)),
  statusWrittenAt: nullableInstant,
  alerts: v.array(code(systemAlerts)),
});
export type SystemStatus = v.InferOutput<typeof SystemStatus>;

export const SystemOperation = record({
  id,
  kind: code(systemOperationKinds),
  state: code(systemOperationStates),
  step: v.nullable(code(systemOperationSteps)),
  fromVersion: nullableText,
  toVersion: nullableText,
  scheduledFor: nullableInstant,
  startedAt: nullableInstant,
  finishedAt: nullableInstant,
  errorCode: nullableText, // of `systemErrorCodes`, or newer
  expiresAt: nullableInstant, // until then a file that it made can be fetched
  fileReady: v.boolean(),
  requestedBy: nullableId,
  createdAt: instant,
});
export type SystemOperation = v.InferOutput<typeof SystemOperation>;

export const SystemOperationStarted = record({ systemOperationId: id });
export type SystemOperationStarted = v.InferOutput<typeof SystemOperationStarted>;

export const UpdatePackageInfo = record({ version: InstallVersion, size: v.number() });
export type UpdatePackageInfo = v.InferOutput<typeof UpdatePackageInfo>;

/** `lastBody` is shown word for word, so it is taken as it comes. */
export const HeartbeatSettings = record({ enabled: v.boolean(), lastSentAt: nullableInstant, lastBody: v.unknown() });
export type HeartbeatSettings = v.InferOutput<typeof HeartbeatSettings>;

export const RecoverySheetConfirmation = record({ confirmedAt: instant });
export type RecoverySheetConfirmation = v.InferOutput<typeof RecoverySheetConfirmation>;

/** The service maker's support on this machine, for a while. */
export const SupportAccessGrant = record({
  id,
  userId: id,
  email: nullableText,
  roleId: nullableId,
  reason: v.string(),
  startsAt: instant,
  expiresAt: instant,
  revokedAt: nullableInstant,
  payrollAccess: v.boolean(),
  status: code(supportAccessStates),
  grantedBy: id,
});
export type SupportAccessGrant = v.InferOutput<typeof SupportAccessGrant>;
export const SupportAccessGrants = listOf(SupportAccessGrant);
