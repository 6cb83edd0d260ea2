import * as v from "valibot";
import { contractTypes } from "./shared-lists";
import { code, day, id, nullableDay, nullableId, nullableInstant, record, stored, whole } from "./values";

export const EmploymentContract = record({
  ...stored,
  employeeId: id,
  contractType: code(contractTypes),
  startDate: day,
  endDate: nullableDay,
  probationEndDate: nullableDay,
  templateId: nullableId,
  templateVersion: v.nullable(whole), // the template's text at the time
  signedOn: nullableDay,
  signedFileId: nullableId,
  voidedAt: nullableInstant,
});
export type EmploymentContract = v.InferOutput<typeof EmploymentContract>;

export const probationDecisions = ["confirmed", "extended", "not_confirmed"] as const;
export const probationStatuses = ["pending", ...probationDecisions] as const;

export const ProbationReview = record({
  ...stored,
  employeeId: id,
  employmentContractId: id,
  probationEndDate: day,
  dueOn: day,
  status: code(probationStatuses),
  extendedTo: nullableDay,
  decidedOn: nullableDay,
  decidedBy: nullableId,
});
export type ProbationReview = v.InferOutput<typeof ProbationReview>;
