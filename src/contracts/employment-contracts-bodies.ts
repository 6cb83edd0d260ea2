import * as v from "valibot";
import { commaList, flag, pageQuery, printQuery, reasonFields, rule } from "./body";
import { probationDecisions, probationStatuses } from "./employment-contracts";
import { contractTypes } from "./shared-lists";
import { day, id, oneOf, record } from "./values";

export const CreateEmploymentContract = record({
  contractType: oneOf(contractTypes),
  startDate: day,
  endDate: v.nullish(day),
  probationEndDate: v.nullish(day),
  templateId: v.nullish(id),
});
export type CreateEmploymentContract = v.InferInput<typeof CreateEmploymentContract>;

export const SignEmploymentContract = record({ signedOn: day, signedFileId: id });
export type SignEmploymentContract = v.InferInput<typeof SignEmploymentContract>;

export const EmploymentContractListQuery = record({ ...pageQuery, includeVoided: v.optional(flag) });
export type EmploymentContractListQuery = v.InferInput<typeof EmploymentContractListQuery>;

export const RenderEmploymentContractQuery = record(printQuery);
export type RenderEmploymentContractQuery = v.InferInput<typeof RenderEmploymentContractQuery>;

export const DecideProbationReview = v.pipe(
  record({ decision: oneOf(probationDecisions), extendedTo: v.optional(day), ...reasonFields }),
  rule(
    "extendedTo",
    "INVALID_VALUE",
    ({ decision, extendedTo }) => (decision === "extended") === (extendedTo !== undefined),
  ),
);
export type DecideProbationReview = v.InferInput<typeof DecideProbationReview>;

export const ProbationReviewListQuery = record({
  ...pageQuery,
  employeeId: v.optional(id),
  status: v.optional(commaList(probationStatuses)),
  dueFrom: v.optional(day),
  dueTo: v.optional(day),
});
export type ProbationReviewListQuery = v.InferInput<typeof ProbationReviewListQuery>;
