import * as v from "valibot";
import {
  bothNames,
  code,
  currency,
  day,
  decimal,
  id,
  instant,
  month,
  nullableDay,
  nullableId,
  nullableInstant,
  nullableText,
  record,
  stored,
  whole,
} from "./values";

export const penaltyKinds = ["notice", "warning", "deduction", "deferral", "dismissal"] as const;
export const penaltyValueModes = ["none", "days", "amount", "days_or_amount"] as const;
export const attendanceRules = ["lateness", "absence"] as const;
export const violationStatuses = ["open", "investigating", "awaiting_decision", "actioned", "dismissed"] as const;
export const violationSources = ["manual", "attendance_rule"] as const;
export const disciplinaryActionStatuses = [
  "pending_approval",
  "rejected",
  "withdrawn",
  "issued",
  "appealed",
  "final",
  "cancelled",
] as const;
export const acknowledgementStatuses = ["none", "pending", "acknowledged", "paper", "refused"] as const;
export const acknowledgementModes = ["paper", "refused"] as const;
export const appealStatuses = ["pending", "upheld", "modified", "overturned", "withdrawn"] as const;

const catalogued = {
  ...stored,
  code: v.string(),
  ...bothNames,
  isSystem: v.boolean(),
  active: v.boolean(),
  archivedAt: nullableInstant,
};

export const Penalty = record({
  ...catalogued,
  kind: code(penaltyKinds),
  rank: whole, // the heavier, the higher
  valueMode: code(penaltyValueModes),
  requiresInvestigation: v.boolean(), // a hearing comes first
});
export type Penalty = v.InferOutput<typeof Penalty>;

const proposed = {
  penaltyId: id,
  days: v.optional(decimal),
  amount: v.optional(record({ value: decimal, currency })),
};

export const ViolationType = record({
  ...catalogued,
  ladder: v.array(record({ occurrence: whole, ...proposed })),
  repeatWindowMonths: whole, // how far back earlier ones count
  attendanceRule: v.nullable(code(attendanceRules)), // raised by attendance itself
  attendanceThreshold: v.nullable(whole),
});
export type ViolationType = v.InferOutput<typeof ViolationType>;

/** A hearing. It is never edited: a correction is a new one. */
export const Investigation = record({
  id,
  violationId: id,
  scheduledAt: nullableInstant,
  heldAt: nullableInstant,
  investigatorUserId: id,
  employeeStatement: v.optional(nullableText),
  findings: v.optional(nullableText),
  employeeAttended: v.nullable(v.boolean()),
  minutesFileId: nullableId,
  correctsId: nullableId,
  createdAt: instant,
});
export type Investigation = v.InferOutput<typeof Investigation>;

export const Violation = record({
  ...stored,
  employeeId: id,
  violationTypeId: id,
  occurredOn: day,
  description: v.optional(v.string()), // left out for those who may not read it
  attachmentFileIds: v.optional(v.array(id)),
  source: code(violationSources),
  sourceRef: v.nullable(record({ rule: code(attendanceRules), month })),
  reportedBy: id,
  status: code(violationStatuses),
  dismissedReasonCode: nullableText,
  employeeNotifiedAt: nullableInstant,
  investigations: v.array(Investigation),
});
export type Violation = v.InferOutput<typeof Violation>;

/** What the ladder advises for one violation. */
export const PenaltySuggestion = record({
  violationId: id,
  priorCount: whole,
  occurrence: whole,
  suggestion: v.nullable(record(proposed)),
  investigationDone: v.boolean(),
  capDays: decimal, // that may be deducted in a month
  remainingDays: v.record(v.string(), decimal), // by month
});
export type PenaltySuggestion = v.InferOutput<typeof PenaltySuggestion>;

export const Appeal = record({
  id,
  requestId: id,
  status: code(appealStatuses),
  grounds: v.optional(v.string()),
  decidedPenaltyId: nullableId,
  createdAt: instant,
});
export type Appeal = v.InferOutput<typeof Appeal>;

/** A penalty, from its proposal on. */
export const DisciplinaryAction = record({
  ...stored,
  employeeId: id,
  violationId: id,
  violationTypeId: id,
  occurredOn: day,
  requestId: id,
  penaltyId: id,
  suggestedPenaltyId: nullableId,
  deviationReason: nullableText, // why it is not the suggested one
  valueDays: v.nullable(decimal),
  valueAmount: v.nullish(record({ amount: decimal, currency })),
  executionPlan: v.nullable(v.array(record({ month, days: v.optional(decimal), amount: v.optional(decimal) }))),
  deferralUntil: nullableDay,
  status: code(disciplinaryActionStatuses),
  issuedAt: nullableInstant,
  referenceNo: nullableText,
  hasFile: v.boolean(),
  ackStatus: code(acknowledgementStatuses),
  ackAt: nullableInstant,
  appealDeadline: nullableDay,
  finalizedAt: nullableInstant,
  terminationId: nullableId, // of a dismissal
  cancelledAt: nullableInstant,
  cancelReasonCode: nullableText,
  appeal: v.nullable(Appeal),
});
export type DisciplinaryAction = v.InferOutput<typeof DisciplinaryAction>;
