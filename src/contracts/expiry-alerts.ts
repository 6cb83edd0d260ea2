import * as v from "valibot";
import { code, day, id, listOf, nullableDay, nullableId, nullableInstant, record, stored } from "./values";

export const expiryAlertKinds = ["document", "contract", "probation", "insurance"] as const;
export const expiryAlertStatuses = ["upcoming", "near", "expired", "resolved"] as const;
/** The reminders on the way, in order. */
export const expiryAlertTouches = ["start", "mid", "due", "escalation"] as const;
export const expiryAlertResolutions = [
  "renewed",
  "decided",
  "registered",
  "not_needed",
  "employee_left",
  "source_removed",
] as const;

/** Something of an employee's runs out and wants a decision before. */
export const ExpiryAlert = record({
  id,
  kind: code(expiryAlertKinds),
  sourceId: id, // the document, contract, probation or insurance
  employeeId: id,
  dueOn: day,
  windowStartsOn: day, // since when it is looked at
  status: code(expiryAlertStatuses),
  lastTouch: v.nullable(code(expiryAlertTouches)),
  lastTouchedOn: nullableDay,
  resolution: v.nullable(code(expiryAlertResolutions)),
  resolvedAt: nullableInstant,
  resolvedBy: nullableId,
  updatedAt: stored.updatedAt,
  version: stored.version,
});
export type ExpiryAlert = v.InferOutput<typeof ExpiryAlert>;
export const ExpiryAlertList = listOf(ExpiryAlert);
