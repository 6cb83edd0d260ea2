import * as v from "valibot";
import { rawText, wholeFrom } from "./body";
import { InstallVersion, machineStatus, systemOperationStates, systemOperationSteps, systemResult } from "./system";
import { updateTime } from "./system-bodies";
import { id, instant, matching, nullableId, nullableInstant, nullableText, oneOf, record, whole } from "./values";

// What the server and the agent beside it on the company's own machine hand each other.

const count = v.pipe(whole, v.minValue(0));
const packVersion = v.nullable(v.pipe(whole, v.minValue(1)));
const notes = v.pipe(v.string(), v.maxLength(5000));
const format = v.literal(1);

/** A file of updates: its payload is an `UpdateManifest` as text. */
export const UpdatePackage = record({
  type: v.literal("zarnel.update"),
  envelope: v.literal(1),
  keyId: rawText(64),
  payload: v.string(),
  signature: v.string(),
});
export type UpdatePackage = v.InferOutput<typeof UpdatePackage>;

export const UpdateManifest = record({
  format,
  version: InstallVersion,
  minFromVersion: InstallVersion,
  releasedAt: instant,
  security: v.boolean(),
  engineVersion: matching(/^\d+\.\d+\.\d+$/),
  bundledRulePackVersion: packVersion,
  lastMigration: matching(/^\d{4}_[a-z0-9_]{1,60}$/),
  files: v.pipe(
    v.array(
      record({
        path: matching(/^(?!\/)(?!.*(^|\/)\.\.(\/|$))[\w.\-/]{1,200}$/), // stays inside the folder
        sha256: matching(/^[\da-f]{64}$/),
        size: count,
      }),
    ),
    v.minLength(1),
  ),
  images: v.record(matching(/^[a-z][a-z0-9-]{0,30}$/), rawText(200)),
  notes: record({ ar: notes, en: notes }),
});
export type UpdateManifest = v.InferOutput<typeof UpdateManifest>;

export const systemCommandKinds = [
  "update.apply",
  "update.cancel",
  "backup.run",
  "backup.export",
  "diagnostics.build",
  "tunnel.open",
  "tunnel.close",
  "backup.verify",
  "support.command",
] as const;

const command = <const Kind extends (typeof systemCommandKinds)[number], const Params extends v.ObjectEntries>(
  kind: Kind,
  params: Params,
) => record({ id, kind: v.literal(kind), requestedAt: instant, requestedBy: nullableId, params: record(params) });

export const SystemCommand = v.variant("kind", [
  command("update.apply", { version: InstallVersion, at: updateTime }),
  command("update.cancel", { systemOperationId: id }),
  command("tunnel.open", { hours: wholeFrom(1, 24) }),
  command("backup.run", {}),
  command("backup.export", {}),
  command("diagnostics.build", {}),
  command("tunnel.close", {}),
]);
export type SystemCommand = v.InferOutput<typeof SystemCommand>;

export const supportCommands = [
  "status",
  "logs",
  "diagnose",
  "restart",
  "update.apply",
  "backup.run",
  "backup.verify",
] as const;

export const SystemCommandStatus = record({
  id,
  kind: oneOf(systemCommandKinds),
  state: oneOf(systemOperationStates),
  step: v.nullable(oneOf(systemOperationSteps)),
  scheduledFor: v.nullish(instant),
  startedAt: nullableInstant,
  finishedAt: nullableInstant,
  errorCode: nullableText,
  appVersion: v.nullable(InstallVersion),
  expiresAt: v.nullish(instant),
  command: v.optional(oneOf(supportCommands)),
});
export type SystemCommandStatus = v.InferOutput<typeof SystemCommandStatus>;

export const StatusFile = record({
  format,
  writtenAt: instant,
  appVersion: v.string(),
  uptimeHours: v.nullable(whole),
  ...machineStatus,
});
export type StatusFile = v.InferOutput<typeof StatusFile>;

/** Sent to the service's maker once a day where the company wants it. */
export const HeartbeatBody = record({
  format,
  installId: id,
  sentAt: instant,
  appVersion: InstallVersion,
  rulePackVersion: packVersion,
  rulePackIntegrity: oneOf(["ok", "failed"]),
  backup: record({
    dbLastOkAt: nullableInstant,
    dbLastResult: systemResult,
    filesLastOkAt: nullableInstant,
    walArchiveOk: v.nullable(v.boolean()),
    sameDisk: v.nullable(v.boolean()),
    lastExportAt: nullableInstant,
  }),
  disk: machineStatus.disk,
  update: record({
    lastVersion: nullableText,
    lastResult: v.nullable(oneOf(["succeeded", "failed", "rolled_back"])),
    lastAt: nullableInstant,
    available: nullableText,
  }),
  uptimeHours: v.nullable(count),
  dbSizeGb: v.nullable(count),
  errors24h: v.record(v.string(), count),
  tunnelOpen: v.boolean(),
});
export type HeartbeatBody = v.InferOutput<typeof HeartbeatBody>;
