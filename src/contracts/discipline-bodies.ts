import * as v from "valibot";
import {
  boolean,
  employeeFilters,
  flag,
  listFrom,
  optionalShortNames,
  pageQuery,
  positiveDecimal,
  reasonFields,
  shortNames,
  trimmed,
  typeCode,
  wholeFrom,
} from "./body";
import { disciplineDays, penaltyValue } from "./decision-fields";
import {
  acknowledgementModes,
  attendanceRules,
  disciplinaryActionStatuses,
  penaltyKinds,
  penaltyValueModes,
  violationStatuses,
} from "./discipline";
import { currency, day, id, instant, month, oneOf, record } from "./values";

const attachmentFileIds = v.optional(listFrom(0, 5, id));

export const CreatePenalty = record({
  code: typeCode,
  ...shortNames,
  kind: oneOf(["notice", "warning", "deduction"]),
  rank: wholeFrom(1, 50),
  valueMode: oneOf(penaltyValueModes),
  requiresInvestigation: v.optional(boolean),
});
export type CreatePenalty = v.InferInput<typeof CreatePenalty>;

export const ChangePenalty = record({
  ...optionalShortNames,
  kind: v.optional(oneOf(penaltyKinds)),
  rank: v.optional(wholeFrom(1, 50)),
  valueMode: v.optional(oneOf(penaltyValueModes)),
  requiresInvestigation: v.optional(boolean),
  active: v.optional(boolean),
});
export type ChangePenalty = v.InferInput<typeof ChangePenalty>;

const LadderStep = record({
  occurrence: wholeFrom(1, 20),
  penaltyId: id,
  days: v.optional(disciplineDays),
  amount: v.optional(record({ value: positiveDecimal, currency })),
});
export const ChangeViolationType = record({
  ...optionalShortNames,
  ladder: v.optional(listFrom(0, 20, LadderStep)),
  repeatWindowMonths: v.optional(wholeFrom(1, 60)),
  attendanceRule: v.nullish(oneOf(attendanceRules)),
  attendanceThreshold: v.nullish(wholeFrom(1, 31)),
  active: v.optional(boolean),
});
export type ChangeViolationType = v.InferInput<typeof ChangeViolationType>;

export const PenaltyQuery = record({ includeArchived: v.optional(flag) });
export type PenaltyQuery = v.InferInput<typeof PenaltyQuery>;

export const ReportViolation = record({
  employeeId: id,
  violationTypeId: id,
  occurredOn: day,
  description: trimmed(2000),
  attachmentFileIds,
  sourceRef: v.optional(record({ rule: oneOf(attendanceRules), month })),
});
export type ReportViolation = v.InferInput<typeof ReportViolation>;

export const ViolationListQuery = record({
  ...pageQuery,
  ...employeeFilters,
  status: v.optional(oneOf(violationStatuses)),
});
export type ViolationListQuery = v.InferInput<typeof ViolationListQuery>;

export const ScheduleInvestigation = record({ scheduledAt: instant, investigatorUserId: id });
export type ScheduleInvestigation = v.InferInput<typeof ScheduleInvestigation>;

export const RecordInvestigation = record({
  heldAt: instant,
  employeeAttended: boolean,
  employeeStatement: v.optional(trimmed(4000)),
  findings: trimmed(4000),
  minutesFileId: v.optional(id),
});
export type RecordInvestigation = v.InferInput<typeof RecordInvestigation>;

export const PenaltySuggestionQuery = record({ violationId: id });
export type PenaltySuggestionQuery = v.InferInput<typeof PenaltySuggestionQuery>;

export const ProposeDisciplinaryAction = record({
  violationId: id,
  penaltyId: id,
  ...penaltyValue,
  deviationReason: v.optional(trimmed(1000)),
  approveNow: v.optional(boolean), // with a reason
  ...reasonFields,
});
export type ProposeDisciplinaryAction = v.InferInput<typeof ProposeDisciplinaryAction>;

export const DisciplinaryActionListQuery = record({
  ...pageQuery,
  employeeId: v.optional(id),
  status: v.optional(oneOf(disciplinaryActionStatuses)),
});
export type DisciplinaryActionListQuery = v.InferInput<typeof DisciplinaryActionListQuery>;

/** That an employee knows of a decision, as HR records it. */
export const RecordAcknowledgement = record({
  mode: oneOf(acknowledgementModes),
  fileId: v.optional(id),
  witnessName: v.optional(trimmed(200)),
  ...reasonFields,
});
export type RecordAcknowledgement = v.InferInput<typeof RecordAcknowledgement>;

/** The `data` of an appeal's request. */
export const AppealInput = record({
  disciplinaryActionId: id,
  grounds: trimmed(4000),
  attachmentFileIds,
});
export type AppealInput = v.InferInput<typeof AppealInput>;
