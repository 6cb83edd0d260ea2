import * as v from "valibot";
import { code, id, instant, nullableDay, nullableId, nullableText, pageOf, record } from "./values";

export const timelineKinds = [
  "hire",
  "exit",
  "return",
  "correction",
  "position",
  "salary",
  "insurance",
  "contract",
  "probation",
  "document",
  "custody",
  "schedule",
  "leave",
  "discipline",
] as const;
export type TimelineKind = (typeof timelineKinds)[number];

const values = v.nullish(v.record(v.string(), v.unknown()));
const entry = {
  id,
  createdAt: instant,
  actorUserId: v.optional(nullableId),
  // Set when the maker's staff acted under a timed grant.
  actorInternalUserId: v.optional(nullableId),
  internalGrantId: v.optional(nullableId),
  requestId: nullableId,
  action: v.string(),
  entityType: v.string(),
  entityId: v.string(),
  subjectEmployeeId: nullableId,
  effectiveOn: nullableDay,
  before: values,
  after: values,
  reason: v.optional(nullableText),
  reasonCode: v.optional(nullableText),
  approvedBy: v.optional(nullableId),
  approvalId: v.optional(nullableId),
  attachmentIds: v.optional(v.array(id)),
  fieldGroups: v.array(v.string()), // the protected groups that the change touched
  correctsId: nullableId, // the entry that this one corrects
  restricted: v.boolean(), // the reader may not see the values
};

export const ActivityEntry = record(entry);
export type ActivityEntry = v.InferOutput<typeof ActivityEntry>;
export const ActivityEntries = pageOf(ActivityEntry);

export const TimelineEntry = record({ ...entry, kind: code(timelineKinds) });
export type TimelineEntry = v.InferOutput<typeof TimelineEntry>;
export const TimelineEntries = pageOf(TimelineEntry);

type TimelineEvent = { kind: TimelineKind; selfVisible: boolean };
/** The changes that tell the story of an employment, and whether employees see them on their own timeline. */
export const timelineEvents: Record<string, TimelineEvent | undefined> = {
  "employees.employee.created": { kind: "hire", selfVisible: true },
  "employees.employee.archived": { kind: "exit", selfVisible: true },
  "employees.employee.restored": { kind: "return", selfVisible: true },
  "employees.employee.hireDateCorrected": { kind: "correction", selfVisible: true },
  "employees.assignment.changed": { kind: "position", selfVisible: true },
  "employees.assignment.voided": { kind: "correction", selfVisible: true },
  "employees.payComponentValue.changed": { kind: "salary", selfVisible: true },
  "employees.payComponentValue.ended": { kind: "salary", selfVisible: true },
  "employees.payComponentValue.voided": { kind: "correction", selfVisible: false },
  "employees.employeeInsurance.changed": { kind: "insurance", selfVisible: true },
  "employees.employeeTaxStatus.changed": { kind: "salary", selfVisible: true },
  "documents.employmentContract.created": { kind: "contract", selfVisible: true },
  "documents.employmentContract.signed": { kind: "contract", selfVisible: true },
  "documents.probationReview.decided": { kind: "probation", selfVisible: true },
  "org.jobDescription.acknowledged": { kind: "document", selfVisible: true },
  "custody.item.issued": { kind: "custody", selfVisible: true },
  "custody.item.acknowledged": { kind: "custody", selfVisible: true },
  "custody.item.transferred": { kind: "custody", selfVisible: true },
  "custody.item.returned": { kind: "custody", selfVisible: true },
  "custody.item.lost": { kind: "custody", selfVisible: true },
  "custody.item.settled": { kind: "custody", selfVisible: true },
  "attendance.employeeSchedule.changed": { kind: "schedule", selfVisible: true },
  "leave.leaveRequest.approved": { kind: "leave", selfVisible: true },
  "leave.leaveRequest.cancelled": { kind: "leave", selfVisible: true },
  "leave.leaveRequest.shortened": { kind: "leave", selfVisible: true },
  "discipline.disciplinaryAction.issued": { kind: "discipline", selfVisible: true },
  "discipline.disciplinaryAction.cancelled": { kind: "discipline", selfVisible: true },
  "offboarding.termination.approved": { kind: "exit", selfVisible: true },
  "offboarding.termination.cancelled": { kind: "exit", selfVisible: true },
  "offboarding.termination.closed": { kind: "exit", selfVisible: true },
  "recruitment.application.hired": { kind: "hire", selfVisible: false },
};

/** Entries of the activity feed have no kind of their own. */
export const timelineKindOf = ({ action, kind }: { action: string; kind?: TimelineKind }) =>
  kind ?? timelineEvents[action]?.kind;
