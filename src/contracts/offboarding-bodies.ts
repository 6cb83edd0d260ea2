import * as v from "valibot";
import { boolean, employeeFilters, pageQuery, reasonFields, trimmed } from "./body";
import { noticeWaiver } from "./decision-fields";
import { employerTerminationTypes, resignationReasons, terminationStatuses } from "./offboarding";
import { day, id, oneOf, record } from "./values";

const leaving = {
  leavingReasonCode: v.optional(oneOf(resignationReasons)),
  note: v.optional(trimmed(1000)),
};

/** The `data` of a resignation's request. */
export const ResignationInput = record({ lastWorkingDayProposed: day, ...leaving });
export type ResignationInput = v.InferInput<typeof ResignationInput>;

export const CreateTermination = record({
  employeeId: id,
  noticeDate: day,
  lastWorkingDay: day,
  ...noticeWaiver,
  ...leaving,
  approveNow: v.optional(boolean),
  ...reasonFields,
  reasonCode: oneOf(employerTerminationTypes), // becomes the case's own reason
});
export type CreateTermination = v.InferInput<typeof CreateTermination>;

export const TerminationListQuery = record({
  ...pageQuery,
  ...employeeFilters,
  status: v.optional(oneOf(terminationStatuses)),
});
export type TerminationListQuery = v.InferInput<typeof TerminationListQuery>;

export const ChangeLastWorkingDay = record({ lastWorkingDay: day, ...reasonFields });
export type ChangeLastWorkingDay = v.InferInput<typeof ChangeLastWorkingDay>;

export const DecideClearanceItem = record({
  action: oneOf(["clear", "waive"]),
  note: v.optional(trimmed(500)),
  ...reasonFields, // of a waiver
});
export type DecideClearanceItem = v.InferInput<typeof DecideClearanceItem>;

export const RecordInsuranceDeregistration = record({ deregisteredOn: day, fileId: v.optional(id) });
export type RecordInsuranceDeregistration = v.InferInput<typeof RecordInsuranceDeregistration>;
