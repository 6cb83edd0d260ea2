import * as v from "valibot";
import { boolean, reasonFields } from "./body";
import { screeningResults } from "./job-applications";
import { pipelineStages } from "./pipeline";
import { id, oneOf, record, wrong } from "./values";

/** A recruiter adds somebody from the candidate bank. */
export const AddApplication = record({
  candidateId: id,
  source: oneOf(["manual"]),
  cvFileId: v.optional(id),
  override: v.optional(boolean),
  ...reasonFields,
});
export type AddApplication = v.InferInput<typeof AddApplication>;

export const ScreenApplication = record({ result: oneOf(screeningResults), ...reasonFields });
export type ScreenApplication = v.InferInput<typeof ScreenApplication>;

const stage = oneOf(pipelineStages);
export const MoveApplication = record({ stage, ...reasonFields });
export type MoveApplication = v.InferInput<typeof MoveApplication>;

export const BulkMoveApplications = record({
  applicationIds: v.pipe(v.array(id, wrong("INVALID_VALUE")), v.minLength(1, "REQUIRED")),
  stage,
});
export type BulkMoveApplications = v.InferInput<typeof BulkMoveApplications>;

export const RejectApplication = record({ sendRegret: v.optional(boolean), ...reasonFields });
export type RejectApplication = v.InferInput<typeof RejectApplication>;
