import { reasonRule } from "../../src/contracts/action-reasons";
import type { ActivityEntry } from "../../src/contracts/activity";
import { type AuditedAction, auditedActions } from "../../src/contracts/audited-actions";
import type { ReasonInput } from "../../src/contracts/body";
import { permissionCatalogue } from "../../src/contracts/permission-catalogue";
import type { Asker } from "./access";
import type { Events } from "./events";
import { groupNames, isIn, type ProtectedGroup, protectedGroups } from "./protected-groups";
import { Refusal, wrongField } from "./refusal";
import type { MakeTable, Stored } from "./table";

/** What the server records by itself, when the last approval lets something happen. */
type OwnAction = "discipline.disciplinaryAction.issued" | "offboarding.termination.approved";

type Values = Record<string, unknown>;
export type AuditRow = Stored &
  Omit<Required<ActivityEntry>, "action" | "fieldGroups"> & {
    action: AuditedAction | OwnAction;
    fieldGroups: ProtectedGroup[];
    sessionId: string | null;
  };

type Change<Row> = {
  /** null: the server itself. */
  by: Pick<Asker, "user" | "session"> | null;
  /** The command's body, for its reason. */
  body?: ReasonInput;
  /** The record as it was, or the dated row that the new one follows; absent when something begins. */
  before?: object;
  /** Makes the change. It does not run when the reason is missing, and nothing is recorded when it refuses. */
  change: () => Row;
  /** Whom it concerns, when the record has no `employeeId`. */
  about?: string;
  /** The record's name in the audit log, when it is not the middle of the action's: `custodyItem`. */
  entityType?: string;
  /** To be read beside the changed fields: `{ itemNameAr, itemNameEn }`, `{ closed: { assignment: [id] } }`. */
  beside?: Values;
} & Partial<
  Pick<AuditRow, "effectiveOn" | "requestId" | "approvedBy" | "approvalId" | "attachmentIds" | "fieldGroups">
>;

/** What the log calls a record whose name is short in the action. */
const fullNames: { [middle: string]: string | undefined } = {
  correction: "attendanceCorrection",
  leaveBalance: "leaveLedgerEntry",
  leaveSetting: "tenantSetting",
  month: "attendanceMonth",
  overtime: "overtimeEntry",
  policy: "tenantSetting",
  retroItem: "payrollRetroItem",
  roster: "rosterPeriod",
};

/**
 * Every change goes through `audit`, and every history that the screens show is read from `auditLog`. Open clients hear
 * of it at once.
 */
export function makeAudit(table: MakeTable, { publish }: Pick<Events, "publish">) {
  const auditLog = table<AuditRow>("audit-log", "NOT_FOUND");
  const watchers: ((employeeId: string | null, entityType: string) => void)[] = [];

  function audit<Row extends { id: string; employeeId?: string | null }>(
    action: AuditRow["action"],
    { by, body = {}, before, change, about, entityType, beside, fieldGroups = [], ...links }: Change<Row>,
  ): Row {
    if (isCatalogued(action)) checkReason(action, body);
    const middle = action.split(".")[1] ?? "";
    const entity = entityType ?? fullNames[middle] ?? middle;
    const { id = null, employeeId = null }: { id?: string | null; employeeId?: string | null } = before ?? {};
    for (const look of watchers) look(about ?? (entity === "employee" ? id : employeeId), entity);
    const row = table.atomically(change);
    const { subject, permission } = isCatalogued(action) ? auditedActions[action] : { subject: "employee" };
    const subjectEmployeeId = subject && (about ?? row.employeeId ?? (entity === "employee" ? row.id : null));
    const changed = changedFields(before, row);
    const touched = groupNames.filter((group) => changed.some((name) => isIn(group, name)));
    const isPay = subject && permission && permissionCatalogue[permission].group === "payroll";
    const grant = by?.session.internalAccess?.grantId ?? null;
    const userId = by?.user.id ?? null;

    publish(action);
    auditLog.add({
      actorUserId: grant ? null : userId,
      actorInternalUserId: grant && userId,
      internalGrantId: grant,
      sessionId: by?.session.sessionId ?? null,
      requestId: null,
      action,
      entityType: entity,
      entityId: row.id,
      subjectEmployeeId,
      effectiveOn: null,
      before: before ? valuesOf(before, changed, "set") : null,
      after: { ...valuesOf(row, changed, before ? "changed" : "set"), ...beside },
      reason: body.reason ?? null,
      reasonCode: body.reasonCode ?? null,
      approvedBy: null,
      approvalId: null,
      attachmentIds: [],
      fieldGroups: [...new Set([...touched, ...fieldGroups, ...(isPay ? (["payroll"] as const) : [])])],
      correctsId: (action.endsWith(".voided") && auditLog.find(({ entityId }) => entityId === row.id)?.id) || null,
      restricted: false,
      ...links,
    });
    return row;
  }
  return {
    audit,
    auditLog,
    /** Lets an area keep what was, before it changes; with the employee whom it concerns, where that is known. */
    beforeChanges: (look: (typeof watchers)[number]) => void watchers.push(look),
  };
}

/** An entry as this reader may see it. Of the employee's own record only the fields of a closed group are left out. */
export function entryFor(asker: Asker, entry: AuditRow) {
  const closed = entry.fieldGroups.filter(
    (group) => !asker.may(protectedGroups[group].permission, entry.subjectEmployeeId ?? ""),
  );
  if (!closed.length) return entry;
  const open = (values: Values = {}) =>
    Object.fromEntries(Object.entries(values).filter(([name]) => !closed.some((group) => isIn(group, name))));
  const after = entry.entityType === "employee" ? open(entry.after ?? {}) : {};
  return Object.keys(after).length
    ? { ...entry, before: entry.before && open(entry.before), after }
    : { ...entry, before: null, after: null, reason: null, restricted: true };
}

const isCatalogued = (action: string): action is AuditedAction => Object.hasOwn(auditedActions, action);

function checkReason(action: AuditedAction, { reasonCode, reason }: ReasonInput) {
  const { reason: need, reasonCodes } = reasonRule(action);
  if (reasonCode && !reasonCodes.includes(reasonCode)) throw wrongField("reasonCode", "INVALID_VALUE");
  const isMissing = reasonCodes.length ? !reasonCode || (reasonCode === "other" && !reason) : !reason;
  if (need === "required" && isMissing) throw new Refusal("REASON_REQUIRED");
}

const ownFields = new Set(["id", "version", "createdAt", "updatedAt", "employeeId"]);

const changedFields = (before: object | undefined, after: object) =>
  Object.entries(after)
    .filter(([name, value]) => !ownFields.has(name) && !isSame((before as Values | undefined)?.[name], value))
    .map(([name]) => name);
const isSame = (one: unknown, other: unknown) =>
  (one ?? null) === (other ?? null) || (Boolean(one && other) && JSON.stringify(one) === JSON.stringify(other));

/** What concerns identity, health and accounts stays out of the log: it tells only that it is there, or has changed. */
const valuesOf = (row: object, names: string[], mask: "set" | "changed") =>
  Object.fromEntries(
    names.map((name) => {
      const value = (row as Values)[name] ?? null;
      return [name, isSecret(name) && value !== null ? mask : value];
    }),
  );
const isSecret = (name: string) =>
  name === "customFields" || (["identity", "health", "bank"] as const).some((group) => isIn(group, name));
